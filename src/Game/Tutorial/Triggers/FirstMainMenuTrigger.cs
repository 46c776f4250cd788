/*
 * One prompt uses up its hearing until Arm subscribes it again.
 */
using Velmora.Game.GameStates;

namespace Velmora.Game.Tutorial;

public sealed class FirstMainMenuTrigger : FtuePromptTrigger<FirstMainMenuPromptEvent>
{
    protected override bool HearsOnce => true;
}
