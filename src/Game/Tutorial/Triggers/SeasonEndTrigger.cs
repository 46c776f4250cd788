using Velmora.Game.Seasons;

namespace Velmora.Game.Tutorial;

/// <summary>A season that reaches a prestige reward doesn't prompt it.</summary>
public sealed class SeasonEndTrigger : FtuePromptTrigger<SeasonEndFtuePromptEvent>;
