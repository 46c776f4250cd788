namespace Velmora.Game.Analytics;

/// <summary>What a build decides. The three names are those under which the player's answers are kept, in lower case.</summary>
/// <param name="TesterEmailSuffix">Marks the accounts of those who make the game.</param>
/// <param name="IsConsentBannerRequired">False opens every sink for a player who has given no answer: not for a build that players get.</param>
public sealed record AnalyticsSettings(string ProductAnalyticsName, string CrashReportingName, string AttributionName, string TesterEmailSuffix, bool IsConsentBannerRequired);
