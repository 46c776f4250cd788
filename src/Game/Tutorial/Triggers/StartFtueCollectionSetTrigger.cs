/*
 * Fires on StartFtueCollectionSetEvent, with all handling inherited from FtuePromptTrigger.
 */
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

public sealed class StartFtueCollectionSetTrigger : FtuePromptTrigger<StartFtueCollectionSetEvent>;
