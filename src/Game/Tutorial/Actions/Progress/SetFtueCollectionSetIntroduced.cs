/*
 * Sets the flag in the client game state. The update runs detached, so the step completes without
 * knowing its result.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Tutorial;

public sealed class SetFtueCollectionSetIntroduced : BaseFtueAction
{
    [Inject] readonly ClientGameStateService _clientState = null!;

    protected override void StartInternal()
    {
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.FtueCollectionSetIntroduced = true));
        Complete();
    }
}
