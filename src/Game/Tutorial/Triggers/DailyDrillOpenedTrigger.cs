/*
 * Keeps listening, so a later prompt can start a step refused earlier.
 */
using Velmora.Game.Daily;

namespace Velmora.Game.Tutorial;

public sealed class DailyDrillOpenedTrigger : FtuePromptTrigger<OnOpenDailyDrillsEvent>;
