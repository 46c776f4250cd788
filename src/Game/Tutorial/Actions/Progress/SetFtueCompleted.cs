namespace Velmora.Game.Tutorial;

/// <summary>Ends the first-time tutorial. The classic runner stops with it: there it is the last action.</summary>
public sealed class SetFtueCompleted : BaseFtueAction
{
    [Inject] readonly FtueService _tutorial = null!;

    protected override void StartInternal() => CompleteAfter(_ => _tutorial.SetFtueCompleted());
}
