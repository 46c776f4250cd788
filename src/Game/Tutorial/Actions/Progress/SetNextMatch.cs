/*
 * Moves the tutorial service on to its next match and completes at once.
 */
namespace Velmora.Game.Tutorial;

public sealed class SetNextMatch : BaseFtueAction
{
    [Inject] readonly FtueService _tutorial = null!;

    protected override void StartInternal()
    {
        _tutorial.SetNextMatch();
        Complete();
    }
}
