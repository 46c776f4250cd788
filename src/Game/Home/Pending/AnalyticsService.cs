namespace Velmora.Game.Home;

/// <summary>A record for product analytics; its own members are its properties.</summary>
public abstract record AnalyticsEvent(string Name);

public interface IAnalyticsService
{
    void SendProductAnalyticsEvent(AnalyticsEvent record);

    void SendAttributionEvent(AnalyticsEvent record);
}

/// <summary>No record leaves the game yet: whoever wants one hears it on the bus.</summary>
public sealed class AnalyticsService(Bus bus) : IAnalyticsService
{
    public void SendProductAnalyticsEvent(AnalyticsEvent record) => bus.Publish(record);

    public void SendAttributionEvent(AnalyticsEvent record) => bus.Publish(record);
}
