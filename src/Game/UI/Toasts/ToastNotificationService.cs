using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>Shows toasts one after the other and never many at once. Those asked for early wait until the game can show them.</summary>
public sealed class ToastNotificationService(Frames frames) : ITickableService
{
    readonly List<ToastNotificationData> _waiting = [];
    ToastNotificationView? _view;
    int _active;
    double _nextStart;

    public void ShowNotification(ToastNotificationData notification) => _waiting.Add(notification);

    /// <summary>Only a daily deal can be taken back, also one whose turn hasn't come.</summary>
    public void RemoveNotification(ToastNotificationType type)
    {
        if (type == ToastNotificationType.DailyDealAlert) _waiting.RemoveAll(notification => notification.Type == type);
        _view?.RemoveToast(type);
    }

    public void SetEnable(ToastNotificationView view) => _view = view;

    public void SetDisable() => _view = null;

    public void Tick()
    {
        if (_view == null || frames.UnscaledTime < _nextStart || _active >= GameConstants.ToastNotifications.MAX_ACTIVE_NOTIFICATION) return;
        if (_waiting is not [var notification, ..]) return;
        _waiting.RemoveAt(0);
        _nextStart = frames.UnscaledTime + GameConstants.ToastNotifications.DELAY_BETWEEN_NOTIFICATION;
        Detached.Run(() => Show(_view, notification));
    }

    async Task Show(ToastNotificationView view, ToastNotificationData notification)
    {
        _active++;
        try
        {
            await view.ShowToast(notification);
        }
        finally
        {
            _active--;
        }
    }
}
