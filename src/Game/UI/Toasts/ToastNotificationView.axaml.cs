/*
 * Puts each toast into one of three panels and returns the task of its Play. While the view is
 * open it is registered with ToastNotificationService, whose Tick leads to ShowToast. The service
 * counts a toast as active until that task ends, so a toast control must end its Play to free the
 * place.
 */
using Velmora.Game.Framework;
using Velmora.Game.Shop;
using Velmora.Game.Social;

namespace Velmora.Game.UI;

/// <summary>The place of all toasts, open for the whole run.</summary>
public partial class ToastNotificationView : VelmoraBaseView
{
    [Inject] readonly ToastNotificationService _service = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    DailyDealToastNotifComponent? _dailyDeal;

    public ToastNotificationView() => InitializeComponent();

    /// <summary>Ends when the toast has gone.</summary>
    public Task ShowToast(ToastNotificationData notification)
    {
        // Closes an earlier daily deal before the field below is overwritten; for other types it
        // does nothing, so those can stand side by side.
        RemoveToast(notification.Type);
        // The content type picks only the panel, the type picks the control: an Error with
        // Disclaimer content is an ordinary toast in the Disclaimer panel.
        var place = notification.ContentType switch
        {
            ToastContentType.DailyDeal => Bottom,
            ToastContentType.Disclaimer => Disclaimer,
            _ => Main,
        };
        if (notification.Type == ToastNotificationType.DailyDealAlert)
        {
            place.Children.Add(_dailyDeal = _instantiator.Instantiate<DailyDealToastNotifComponent>());
            return _dailyDeal.Play();
        }
        if (notification.Type == ToastNotificationType.LeaderboardEvent)
        {
            var tile = _instantiator.Instantiate<LeaderboardEventToastNotifComponent>();
            place.Children.Add(tile);
            return tile.Play();
        }
        var toast = _instantiator.Instantiate<ToastNotifComponent>();
        place.Children.Add(toast);
        return toast.Play(notification);
    }

    public void RemoveToast(ToastNotificationType type)
    {
        if (type == ToastNotificationType.DailyDealAlert) _dailyDeal?.Close();
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _service.SetEnable(this);
        return base.OnOpenAsync(token);
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _service.SetDisable();
        return base.OnCloseAsync(isInstant, token);
    }
}
