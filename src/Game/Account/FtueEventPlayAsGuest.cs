using Velmora.Game.Home;

namespace Velmora.Game.Account;

/// <summary>The player has confirmed that he begins as a guest.</summary>
public sealed record FtueEventPlayAsGuest() : AnalyticsEvent("ftue-pennant-playAsGuest");
