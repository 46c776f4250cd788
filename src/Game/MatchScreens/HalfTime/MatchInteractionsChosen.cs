using Velmora.Game.Home;

namespace Velmora.Game.MatchScreens;

/// <param name="Action">"attack", "defend" or "neutral".</param>
public sealed record MatchInteractionsChosen(string Action) : AnalyticsEvent("match-interaction-defendOrAttack-choose");
