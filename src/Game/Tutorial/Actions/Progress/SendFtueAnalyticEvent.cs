using Velmora.Game.Analytics;

namespace Velmora.Game.Tutorial;

public sealed class SendFtueAnalyticEvent : BaseFtueAction
{
    /// <summary>In the script: its name in <see cref="AnalyticsEvents"/>, and the words that it takes.</summary>
    public required AnalyticsEvent Event { get; init; }

    public bool SendToProductAnalytics { get; init; } = true;
    public bool SendToAttribution { get; init; }

    protected override void StartInternal()
    {
        Bus.Publish(new SendFtueAnalyticEventAnalyticEvent(Event, SendToProductAnalytics, SendToAttribution));
        Complete();
    }
}
