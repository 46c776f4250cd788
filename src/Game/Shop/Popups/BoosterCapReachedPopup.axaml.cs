/*
 * Fills a popup with a booster's title, icon and wallet count, and on Close hides it and then runs
 * the opener's callback.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

public sealed record BoosterCapReachedInfo(CurrencyType BoosterCurrencyType, int BoosterUserWalletAmount, int BoosterCapAmount, Action? CloseCallback = null);

/// <summary>Says that the player can't hold more boosters of a kind.</summary>
public partial class BoosterCapReachedPopup : VelmoraBaseView<BoosterCapReachedInfo>
{
    [Inject] readonly IViewService _views = null!;

    Action? _onClose;

    public BoosterCapReachedPopup()
    {
        InitializeComponent();
        Close.Click += (_, _) => Detached.Run(async () =>
        {
            await _views.HideViewAsync(this);
            // Waits for the hide to finish, so a callback that shows another view starts after
            // this one is gone.
            _onClose?.Invoke();
        });
    }

    protected override Task OnInitializeAsync(BoosterCapReachedInfo info, CancellationToken token)
    {
        // Only these two boosters have a title. Any other currency throws before the icon, amount
        // or callback is set, so a new booster needs its own arm.
        Popup.Header = Terms.Get(info.BoosterCurrencyType switch
        {
            CurrencyType.StaminaRefill => "Boosters/Titles/StaminaCapReached_Title",
            CurrencyType.InjuryHeal => "Boosters/InjuryCapReached_Title",
            _ => throw new ArgumentOutOfRangeException(nameof(info), info.BoosterCurrencyType, "This is no booster."),
        });
        Booster.Source = RewardUtils.GetCurrencySprite(info.BoosterCurrencyType);
        // A wallet of 5 with a cap of 5 reads "5/5".
        Amount.Text = $"{info.BoosterUserWalletAmount}/{info.BoosterCapAmount}";
        _onClose = info.CloseCallback;
        return Task.CompletedTask;
    }
}
