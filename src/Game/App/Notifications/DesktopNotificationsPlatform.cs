/*
 * Holds scheduled notifications in memory and gives them to the tray when their time comes. Each
 * tick moves what is due out of _scheduled; Deliver adds to _displayed what the tray has really
 * shown, and then raises NotificationReceived. A press is looked up in _displayed and waits in
 * _pressed until GetLastNotification takes it.
 */
namespace Velmora.Game.App;

/// <summary>A desktop shows notifications but keeps none for later: here they wait, as long as the program runs.</summary>
public sealed class DesktopNotificationsPlatform : IGameNotificationsPlatform, IDisposable
{
    readonly INotificationTray _tray;
    readonly NotificationPermission _permission;
    readonly TimeProvider _clock;
    readonly IDisposable _ticking;
    readonly Dictionary<string, GameNotificationChannel> _channels = [];
    readonly List<GameNotification> _scheduled = [], _displayed = [];
    GameNotification? _pressed;

    public DesktopNotificationsPlatform(GameOptions options, NotificationPermission permission, Frames frames)
    {
        (_tray, _permission, _clock) = (options.Tray, permission, frames.Clock);
        _tray.Pressed += OnPressed;
        _ticking = frames.OnTick(DeliverWhatIsDue);
    }

    public event Action<GameNotification>? NotificationReceived;

    public void RegisterChannel(GameNotificationChannel channel) => _channels[channel.Id] = channel;

    public Task RequestNotificationPermission() => _permission.Request();

    public void ScheduleNotification(GameNotification notification)
    {
        // Id and Scheduled are set on the caller's own object, so that it can match the later
        // delivery by id; the list gets a copy.
        notification.Id ??= Random.Shared.Next();
        notification.Scheduled = true;
        _scheduled.RemoveAll(other => other.Id == notification.Id);
        _scheduled.Add(notification with { });
    }

    public void CancelAllScheduledNotifications() => _scheduled.Clear();

    public void DismissNotification(int id)
    {
        if (_displayed.RemoveAll(shown => shown.Id == id) > 0) _tray.Dismiss(id);
    }

    /// <summary>
    /// Copied first, since DismissNotification removes from _displayed during the walk.
    /// </summary>
    public void DismissAllDisplayedNotifications() => _displayed.ToList().ForEach(shown => DismissNotification(shown.Id!.Value));

    public GameNotification? GetLastNotification() => Interlocked.Exchange(ref _pressed, null);

    public void Dispose()
    {
        _ticking.Dispose();
        _tray.Pressed -= OnPressed;
    }

    void OnPressed(int id) => _pressed = _displayed.Find(shown => shown.Id == id);

    /// <summary>By the calendar and not by a timer, which stands still while the machine sleeps.</summary>
    void DeliverWhatIsDue()
    {
        if (_scheduled.Count == 0) return;
        var now = _clock.GetLocalNow().DateTime;
        // A comparison with null is false, so one without a time counts as due and sorts first. At
        // 12:00:00 one for 11:59:58 goes out and one for 12:00:05 stays.
        foreach (var due in _scheduled.Where(one => !(one.DeliveryTime > now)).OrderBy(one => one.DeliveryTime).ToList())
        {
            _scheduled.Remove(due);
            // Without permission at this moment it is dropped, not kept for later.
            if (_permission.IsGranted) Detached.Run(() => Deliver(due));
        }
    }

    async Task Deliver(GameNotification notification)
    {
        // An unknown group gives the struct's default, whose style is None and not Popup.
        if (!await _tray.Show(notification, _channels.GetValueOrDefault(notification.Group ?? ""))) return;
        _displayed.Add(notification);
        NotificationReceived?.Invoke(notification);
    }
}
