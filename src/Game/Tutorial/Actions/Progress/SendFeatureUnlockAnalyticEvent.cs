/*
 * Builds the feature-unlock event from the script's description, publishes it with its two
 * destination flags and completes at once. Unless the script says otherwise, only the product
 * analytics flag is set.
 */
using Velmora.Game.Analytics;

namespace Velmora.Game.Tutorial;

/// <summary>Records that the guide presents a feature.</summary>
public sealed class SendFeatureUnlockAnalyticEvent : BaseFtueAction
{
    public required string TutorialDesc { get; init; }
    public bool SendToProductAnalytics { get; init; } = true;
    public bool SendToAttribution { get; init; }

    protected override void StartInternal()
    {
        Bus.Publish(new SendFtueAnalyticEventAnalyticEvent(AnalyticsEvents.FtueFeatureUnlock(TutorialDesc), SendToProductAnalytics, SendToAttribution));
        Complete();
    }
}
