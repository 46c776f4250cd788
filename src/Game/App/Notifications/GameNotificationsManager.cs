using System.Globalization;

namespace Velmora.Game.App;

[Flags]
public enum OperatingMode
{
    NoQueue = 0,

    /// <summary>The platform gets notifications only when the game goes to the background.</summary>
    Queue = 1,

    ClearOnForegrounding = 2,
    QueueAndClear = Queue | ClearOnForegrounding,
    RescheduleAfterClearing = 4,
    QueueClearAndReschedule = QueueAndClear | RescheduleAfterClearing,
}

/// <summary>Holds notifications back while the player plays, hands them over when he minimises the game, and cancels them when he returns.</summary>
public sealed class GameNotificationsManager(IGameNotificationsPlatform platform, DataFolder folder, TimeProvider clock, Bus bus) : ITickableService, IDisposable
{
    public const string DefaultFilename = "notifications.bin";

    /// <summary>What is due sooner when the game goes to the background is dropped.</summary>
    static readonly TimeSpan MinimumNotificationTime = TimeSpan.FromSeconds(2);

    readonly DefaultSerializer _serializer = new(folder.File(DefaultFilename));
    List<PendingNotification> _pending = [];
    IDisposable? _pauses;
    bool _inForeground = true;

    public event Action<PendingNotification>? LocalNotificationDelivered;

    /// <summary>Its time has come while it was still queued.</summary>
    public event Action<PendingNotification>? LocalNotificationExpired;

    /// <summary>The last moment to queue something.</summary>
    public event Action? OnPreBackground;

    public OperatingMode Mode { get; init; } = OperatingMode.QueueClearAndReschedule;

    /// <summary>Numbers the badges by delivery time.</summary>
    public bool AutoBadging { get; init; } = true;

    public bool Initialized { get; private set; }

    public IReadOnlyList<PendingNotification> PendingNotifications => _pending;

    DateTime Now => clock.GetLocalNow().DateTime;

    IGameNotificationsPlatform Platform => Initialized ? platform : throw new InvalidOperationException("Must call Initialize() first.");

    /// <summary>Ends when the player has answered whether he allows notifications.</summary>
    public async Task Initialize(params GameNotificationChannel[] channels)
    {
        if (Initialized) throw new InvalidOperationException("NotificationsManager already initialized.");
        Initialized = true;
        foreach (var channel in channels) platform.RegisterChannel(channel);
        platform.NotificationReceived += OnNotificationReceived;
        _pauses = bus.Subscribe<ApplicationPause>(OnApplicationPause);
        await platform.RequestNotificationPermission();
        OnForegrounding();
    }

    public PendingNotification ScheduleNotification(GameNotification notification)
    {
        var ready = Platform;
        if (Mode.HasFlag(OperatingMode.Queue) && notification.DeliveryTime != null) notification.Id ??= NewId();
        else ready.ScheduleNotification(notification);
        _pending.Add(new(notification));
        return _pending[^1];
    }

    public void DismissNotification(int id) => Platform.DismissNotification(id);

    public void DismissAllNotifications() => Platform.DismissAllDisplayedNotifications();

    public GameNotification? GetLastNotification() => platform.GetLastNotification();

    /// <summary>In the background the frames go on, and what is due is the platform's to deliver.</summary>
    public void Tick()
    {
        if (_pending.Count == 0 || !_inForeground || !Mode.HasFlag(OperatingMode.Queue)) return;
        foreach (var expired in _pending.FindAll(one => one.Notification.DeliveryTime < Now))
        {
            _pending.Remove(expired);
            LocalNotificationExpired?.Invoke(expired);
        }
    }

    public void Dispose()
    {
        _pauses?.Dispose();
        platform.NotificationReceived -= OnNotificationReceived;
    }

    /// <summary>A window also tells that it isn't minimised when it only changes its size.</summary>
    void OnApplicationPause(ApplicationPause pause)
    {
        if (pause.IsPaused != _inForeground) return;
        if (pause.IsPaused) OnBackgrounding();
        else OnForegrounding();
    }

    void OnBackgrounding()
    {
        _inForeground = false;
        OnPreBackground?.Invoke();
        if (Mode.HasFlag(OperatingMode.Queue)) HandOver();
        _serializer.Serialize(_pending.Where(one => one.Notification.Scheduled
            && (!Mode.HasFlag(OperatingMode.ClearOnForegrounding) || Mode.HasFlag(OperatingMode.RescheduleAfterClearing) && one.Reschedule)));
    }

    void HandOver()
    {
        _pending.RemoveAll(one => !one.Notification.Scheduled && one.Notification.DeliveryTime < Now + MinimumNotificationTime);
        var numbersBadges = AutoBadging && _pending.Exists(one => one.Notification.BadgeNumber == null);
        if (numbersBadges) _pending = [.. _pending.OrderBy(one => one.Notification.DeliveryTime)];
        var queued = _pending.Select(one => one.Notification).Where(one => !one.Scheduled).ToList();
        for (var i = queued.Count - 1; i >= 0; i--)
        {
            if (numbersBadges) queued[i].BadgeNumber = i + 1;
            platform.ScheduleNotification(queued[i]);
        }
        if (!numbersBadges) return;
        foreach (var one in _pending.Where(one => one.Notification.DeliveryTime != null)) one.Notification.BadgeNumber = null;
    }

    void OnForegrounding()
    {
        _inForeground = true;
        _pending.Clear();
        var ahead = _serializer.Deserialize().Where(saved => saved.DeliveryTime > Now);
        if (!Mode.HasFlag(OperatingMode.ClearOnForegrounding))
        {
            _pending.AddRange(ahead.Select(saved => new PendingNotification(saved)));
            return;
        }
        platform.CancelAllScheduledNotifications();
        if (!Mode.HasFlag(OperatingMode.RescheduleAfterClearing)) return;
        foreach (var saved in ahead) ScheduleNotification(saved).Reschedule = true;
    }

    void OnNotificationReceived(GameNotification notification)
    {
        if (_pending.Find(one => one.Notification.Id == notification.Id) is not { } delivered) return;
        LocalNotificationDelivered?.Invoke(delivered);
        _pending.Remove(delivered);
    }

    /// <summary>Two that are made in the same moment must not take each other's place.</summary>
    int NewId()
    {
        var id = Now.ToString("yyMMddHHmmssffffff", CultureInfo.InvariantCulture).GetHashCode() & int.MaxValue;
        while (_pending.Exists(one => one.Notification.Id == id)) id = (id + 1) & int.MaxValue;
        return id;
    }
}
