using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Tells the player what he lacks, and offers what can be had at once.</summary>
public sealed class MissingResources(PlayerManager player, NativeDialog dialog, ToastNotificationService toasts)
{
    public void Tell(CurrencyType currency) =>
        toasts.ShowNotification(new(ToastNotificationType.Warning, "MarketMenu/GetMore/Title", Data: NameOf(currency)));

    /// <summary>Offers the missing amount for gems. True when the player agrees and has them; whoever asks then pays.</summary>
    public async Task<bool> OfferForGems(CurrencyType currency, int missing, int gems)
    {
        var answer = await dialog.AskAsync(
            Terms.Get("MarketMenu/GetMore/Title", ("PARAM_VALUE", NameOf(currency))),
            $"{Terms.Get("MarketMenu/GetMore/Description", ("PARAM_VALUE", DataUtil.ToAmountText(missing)))}\n{Terms.Get($"MarketMenu/GetMore/SubDescription_{currency}")}",
            $"{Terms.Get($"MarketMenu/GetMore/Buy_{currency}")} · {gems} {NameOf(CurrencyType.GEMS)}",
            Terms.Get("Common/Close"));
        if (answer != 0) return false;
        if (player.GetUserUserCurrency(CurrencyType.GEMS) >= gems) return true;
        Tell(CurrencyType.GEMS);
        return false;
    }

    static string NameOf(CurrencyType currency) => Terms.Get($"MarketMenu/GetMore/Currency_{currency}");
}
