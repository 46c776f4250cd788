/*
 * Compares what the player owns with what boosters cost and passes his choice to the opener.
 * OnInitializeAsync stores the info and fills in the texts; each button goes through Leave, which
 * hides the view before it calls the matching callback. The popup neither pays nor opens the shop
 * itself.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Says that boosters are short, and offers to pay in another currency. What the player owns of both leads to the shop.</summary>
public partial class NotEnoughBoosterPopup : VelmoraBaseView<NotEnoughBoosterInfo>
{
    [Inject] readonly IViewService _views = null!;

    NotEnoughBoosterInfo _info = null!;

    public NotEnoughBoosterPopup()
    {
        InitializeComponent();
        BoosterShop.Click += (_, _) => Leave(() => _info.ShopCallback?.Invoke(_info.BoosterCurrencyType));
        SecondaryShop.Click += (_, _) => Leave(() => _info.ShopCallback?.Invoke(_info.SecondaryCurrencyType));
        // The callback is called even when the player can't pay; its last argument tells it so.
        Pay.Click += (_, _) => Leave(() => _info.ActionCallback?.Invoke(_info.SecondaryCurrencyType, _info.SecondaryCost, CanPay));
        Close.Click += (_, _) => Leave(() => _info.CloseCallback?.Invoke());
    }

    /// <summary>
    /// Uses the amounts given when the popup was opened, not the live wallet. Owning exactly the
    /// cost is enough.
    /// </summary>
    bool CanPay => _info.SecondaryUserWalletAmount >= _info.SecondaryCost;

    protected override Task OnInitializeAsync(NotEnoughBoosterInfo info, CancellationToken token)
    {
        _info = info;
        // Owning 2 of 5 makes 3 missing. A team operation speaks of the 3; otherwise the text is
        // "2/5".
        var missing = info.BoosterCost - info.BoosterUserWalletAmount;
        Booster.Source = Boosters.Icon = RewardUtils.GetCurrencySprite(info.BoosterCurrencyType);
        Boosters.Text = $"{DataUtil.ToAmountText(info.BoosterUserWalletAmount)} +";
        (Secondary.Icon, Secondary.Text) = (RewardUtils.GetCurrencySprite(info.SecondaryCurrencyType), $"{DataUtil.ToAmountText(info.SecondaryUserWalletAmount)} +");
        Amount.Text = info.IsTeamOperation ? Terms.Get("Boosters/NotEnough_Desc", ("PARAM_VALUE", missing)) : $"{info.BoosterUserWalletAmount}/{info.BoosterCost}";
        Pay.Text = info.IsTeamOperation ? Terms.Get("Boosters/BTN/BuyMissing", ("PARAM_VALUE", missing)) : Terms.Get("Boosters/BTN/RefillWithGems");
        Pay.SetCost(info.SecondaryCurrencyType, info.SecondaryCost, CanPay);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The answer waits until the view is hidden, so whatever the callback opens does not meet this
    /// popup.
    /// </summary>
    void Leave(Action answer) => Detached.Run(async () =>
    {
        await _views.HideViewAsync(this);
        answer();
    });
}
