/*
 * Has the player manager reset its initialization, and completes in the same call.
 */
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

public sealed class ResetPlayerManagerInitialization : BaseFtueAction
{
    [Inject] readonly PlayerManager _player = null!;

    protected override void StartInternal()
    {
        _player.ResetInitialisation();
        Complete();
    }
}
