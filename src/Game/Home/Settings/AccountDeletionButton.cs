using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>Leads to the server's page on which a player deletes his club. The page asks him once more.</summary>
public sealed class AccountDeletionButton : Button
{
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly DesktopService _desktop = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;

    protected override Type StyleKeyOverride => typeof(Button);

    protected override void OnClick()
    {
        base.OnClick();
        Detached.Run(() => this.WhileBusy(OpenUrl));
    }

    async Task OpenUrl()
    {
        var answer = await _queries.Send(new GetAccountDeletionUrlQuery());
        if (answer.Data is { } page) await _desktop.OpenExternalUrl(page);
        else _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
    }
}
