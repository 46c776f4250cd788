namespace Velmora.Game.Analytics;

/// <summary>The player's answer for one sink.</summary>
public sealed record ConsentEntry(string DataProcessor, bool IsGranted)
{
    public static List<ConsentEntry> All(AnalyticsSettings settings, bool isGranted) =>
        [new(settings.ProductAnalyticsName, isGranted), new(settings.CrashReportingName, isGranted), new(settings.AttributionName, isGranted)];

    public bool IsFor(string name) => DataProcessor.Equals(name, StringComparison.OrdinalIgnoreCase);
}

/// <summary>What is known of the player's consent at the start.</summary>
public sealed record ConsentStatus(bool IsBannerRequired, bool ShouldCollectConsent, IReadOnlyList<ConsentEntry> Consents);
