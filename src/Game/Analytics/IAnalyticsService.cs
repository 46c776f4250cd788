namespace Velmora.Game.Analytics;

/// <summary>The one place where records leave the game. Most features only publish a message, of which the service makes the record.</summary>
public interface IAnalyticsService
{
    /// <summary>Hands on, once a frame, what has waited for a sink that is open now. Ends with the token.</summary>
    Task FlushEventQueuesLoop(CancellationToken token);

    void SendProductAnalyticsEvent(AnalyticsEvent record);

    void SendAttributionEvent(AnalyticsEvent record);

    /// <summary>Opens every sink.</summary>
    void ActivateAnalytics();

    /// <summary>Opens or closes the sinks that the entries name.</summary>
    void ActivateAnalytics(IReadOnlyList<ConsentEntry> consents);

    void OnLogin(bool isSuccess, string authMethod, bool isFtue);

    /// <summary>The first one of a run stays.</summary>
    void SetUserId(string? userId);
}
