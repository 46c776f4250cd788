/*
 * Takes records from the features and passes them to product analytics, attribution and crash
 * reporting, each behind its own gate of consent and readiness. OnInjected subscribes to the bus,
 * and each message ends in Send, which calls an open sink at once or puts the item in that sink's
 * queue. ActivateAnalytics sets the gates and starts the sinks that need it. Tick, which runs only
 * while FlushEventQueuesLoop does, empties the queues whose gates have opened. Sinks are called
 * through Try, which logs what they throw.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Analytics;

/// <summary>
/// Hands records to the sinks that the player allows. What is meant for a closed sink waits in memory, and is lost with the run.
/// No failure in here reaches the feature that has told of a deed.
/// </summary>
/// <param name="stage">None where the services run without screens.</param>
public sealed partial class AnalyticsService(
    IProductAnalytics product,
    IAttribution attribution,
    ICrashReporter crashes,
    IPlatformAnalytics platform,
    AnalyticsSettings settings,
    PlayerManager playerManager,
    QueryManager queryManager,
    PerformanceMonitor performanceMonitor,
    RetentionCheck retention,
    PreferenceStore preferences,
    Frames frames,
    Bus bus,
    GameStage? stage = null) : IAnalyticsService, IInjected, IDisposable
{
    readonly Bag _subscriptions = new();
    readonly Queue<Exception> _crashReportQueue = [];
    readonly Queue<AnalyticsEvent> _attributionEventQueue = [];
    readonly Queue<AnalyticsEvent> _productAnalyticsEventQueue = [];
    bool _productAnalyticsActive, _attributionActive, _attributionInitialized;

    /// <summary>The log reads it on every thread.</summary>
    volatile bool _crashReportingActive;

    bool CanSendToProductAnalytics => _productAnalyticsActive;

    /// <summary>
    /// Consent and a finished start are both needed. A later refusal closes the gate by the first
    /// flag, though the second stays true.
    /// </summary>
    bool CanSendToAttribution => _attributionActive && _attributionInitialized;

    /// <summary>
    /// Consent comes before the reporter has started, so its own state is asked too; until both
    /// hold, exceptions wait in the queue.
    /// </summary>
    bool CanSendToCrashReporting => _crashReportingActive && crashes.IsCollectionEnabled;

    public void OnInjected()
    {
        HearAccount();
        HearProgram();
        HearTutorial();
        HearSquad();
        HearMatch();
        HearShop();
        HearLeagues();
        HearAlbum();
        HearDaily();
        HearEvents();
        HearSocial();
        // The event would keep calling this object after its end, so Dispose must take the handler
        // off again.
        EngineLog.Received += LogToCrashReport;
    }

    public async Task FlushEventQueuesLoop(CancellationToken token)
    {
        // a wait for each next frame would never let the game rest
        using var ticks = frames.OnTick(Tick);
        _subscriptions.Add(ticks);
        // Waits until the token is cancelled, while the tick does the work. The suppressed
        // exception lets the method end normally on cancellation, and leaving it removes the tick.
        await frames.DelayUnscaled(double.PositiveInfinity, token).ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
    }

    public void SendProductAnalyticsEvent(AnalyticsEvent record) => Send(record, CanSendToProductAnalytics, _productAnalyticsEventQueue, DoSendProductAnalyticsEvent);

    public void SendAttributionEvent(AnalyticsEvent record) => Send(record, CanSendToAttribution, _attributionEventQueue, DoSendAttributionEvent);

    public void ActivateAnalytics() => ActivateAnalytics(ConsentEntry.All(settings, isGranted: true));

    public void ActivateAnalytics(IReadOnlyList<ConsentEntry> consents)
    {
        // every answer holds at once: no start-up may keep a refusal waiting
        foreach (var entry in consents) Apply(entry);
        Detached.Run(async () =>
        {
            // One after the other, in the order of the list, so attribution may wait for the crash
            // reporter's start.
            foreach (var entry in consents.Where(entry => entry.IsGranted))
                if (entry.IsFor(settings.CrashReportingName)) await InitCrashReportingAsync();
                else if (entry.IsFor(settings.AttributionName)) await InitializeAttributionAsync();
        });
    }

    public void Dispose()
    {
        EngineLog.Received -= LogToCrashReport;
        _subscriptions.Dispose();
        _subButtonClickedSubscription?.Dispose();
    }

    void Apply(ConsentEntry entry)
    {
        EngineLog.Log($"{entry}");
        // An entry that fits none of the three names is logged and changes no gate.
        if (entry.IsFor(settings.ProductAnalyticsName)) _productAnalyticsActive = entry.IsGranted;
        else if (entry.IsFor(settings.CrashReportingName))
        {
            _crashReportingActive = entry.IsGranted;
            if (entry.IsGranted) performanceMonitor.AllowReports();
            else performanceMonitor.StopMonitoring();
        }
        else if (entry.IsFor(settings.AttributionName))
        {
            _attributionActive = entry.IsGranted;
            // A refusal stops the platform's collection at once; a grant turns it on only in
            // InitializeAttributionAsync.
            if (!entry.IsGranted) platform.IsCollectionEnabled = false;
        }
    }

    async Task InitCrashReportingAsync()
    {
        try
        {
            await crashes.StartAsync();
        }
        catch (Exception failure)
        {
            // Caught here so that the loop in ActivateAnalytics goes on to attribution.
            TinyLog.Error("Error initializing Crash Analytics: " + failure.Message);
        }
    }

    async Task InitializeAttributionAsync()
    {
        await frames.Next();
        // Consent may have been withdrawn during the frame's wait, so it is checked again before
        // anything starts.
        if (!_attributionActive) return;
        try
        {
            platform.IsCollectionEnabled = true;
            attribution.Start();
            // Set only after Start has returned; if that throws, the gate stays shut and the
            // records stay queued.
            _attributionInitialized = true;
        }
        catch (Exception failure)
        {
            TinyLog.Error("Attribution failed to initialize");
            EngineLog.Exception(failure);
        }
        // CheckRetention tests the gate itself, so after a failed start the check simply remains
        // due.
        if (_isRetentionCheckDue) CheckRetention();
    }

    void SendCrashReportException(Exception exception) => Send(exception, CanSendToCrashReporting, _crashReportQueue, crashes.LogException);

    void DoSendProductAnalyticsEvent(AnalyticsEvent record) => product.LogEvent(record.Name, record.Props);

    /// <summary>
    /// An event without attributes is sent with null, not with an empty collection.
    /// </summary>
    void DoSendAttributionEvent(AnalyticsEvent record) => attribution.Event(record.Name, record.GetAttributionProperties() is { Count: > 0 } attributes ? attributes : null);

    void LogToCrashReport(string message, string stackTrace, LogLevel level)
    {
        // Log lines aren't queued: what is logged while the gate is shut is dropped. Only the gate
        // is read here, no queue, since the call may come on any thread.
        if (!CanSendToCrashReporting) return;
        crashes.Log($"{level} :: {message}");
        crashes.Log($"{level} :: {stackTrace}");
    }

    /// <summary>
    /// Each gate is tested before every dequeue, so a sink that closes midway keeps the rest of its
    /// queue. An item that fails is already out and isn't tried again, so it can't block those
    /// behind it.
    /// </summary>
    void Tick()
    {
        while (CanSendToCrashReporting && _crashReportQueue.TryDequeue(out var exception)) Try(crashes.LogException, exception);
        while (CanSendToAttribution && _attributionEventQueue.TryDequeue(out var record)) Try(DoSendAttributionEvent, record);
        while (CanSendToProductAnalytics && _productAnalyticsEventQueue.TryDequeue(out var record)) Try(DoSendProductAnalyticsEvent, record);
    }

    static void Send<T>(T item, bool isOpen, Queue<T> queue, Action<T> sink)
    {
        if (isOpen) Try(sink, item);
        else queue.Enqueue(item);
    }

    static void Try<T>(Action<T> work, T item)
    {
        try
        {
            work(item);
        }
        catch (Exception failure)
        {
            EngineLog.Exception(failure);
        }
    }

    /// <summary>
    /// Returns the handle for a subscription that must end early, as the one for substitution
    /// clicks does; On puts it in the bag instead.
    /// </summary>
    IDisposable Subscribe<T>(Action<T> handler) => bus.Subscribe<T>(message => Try(handler, message));

    void On<T>(Action<T> handler) => Subscribe(handler).AddTo(_subscriptions);

    /// <summary>Each such message becomes a record for product analytics.</summary>
    void Product<T>(Func<T, AnalyticsEvent> record) => On<T>(message => SendProductAnalyticsEvent(record(message)));

    /// <summary>
    /// For builders that need nothing from the message; the message itself is dropped.
    /// </summary>
    void Product<T>(Func<AnalyticsEvent> record) => Product<T>(_ => record());

    /// <summary>Each such message becomes one record, for product analytics and for attribution.</summary>
    void Both<T>(Func<T, AnalyticsEvent> record) => On<T>(message => SendToBoth(record(message)));

    void SendToBoth(AnalyticsEvent record)
    {
        // The same record may go out here and wait in the queue for attribution, as each sink has
        // its own gate.
        SendProductAnalyticsEvent(record);
        SendAttributionEvent(record);
    }
}
