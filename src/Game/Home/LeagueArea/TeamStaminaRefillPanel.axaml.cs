/*
 * Shows how rested a squad is over home and runs its paid refill. Show has to come before any
 * click, since it sets the squad that the price, the button and the click handler all read. It
 * also borrows the state of the bars, held in one bag until Dispose. A click asks the stamina
 * service for the refill, then either closes the panel or redraws the button.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>Tells how fresh a league's squad is, and refills it for boosters. It lies over home, and is made anew each time.</summary>
public partial class TeamStaminaRefillPanel : UserControl, IDisposable
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly StaminaService _stamina = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _borrowedBars = new();

    UserSquad _squad = null!;

    public TeamStaminaRefillPanel()
    {
        InitializeComponent();
        Refill.Click += (_, _) => Detached.Run(OnAcceptClick);
        CloseStamina.Click += (_, _) => Close();
    }

    /// <summary>
    /// Chosen anew at each read, so the button and a click each go by the prices of that moment.
    /// None when no price fits.
    /// </summary>
    StaminaRefillPrice? Price => _stamina.ChoosePrice(_squad.StaminaRefillPrices);

    public void Show(UserSquad squad)
    {
        _squad = squad;
        _bars.TabBarVisibility.Borrow(false).AddTo(_borrowedBars);
        _bars.TopBarState.Borrow(BarsState.Currency).AddTo(_borrowedBars);
        _bars.TopBarWalletContentState.Borrow(new(TopBarWalletState.FillStamina)).AddTo(_borrowedBars);
        Gauge.SetValueAndThreshold(squad.TeamStaminaPercentage, squad.TeamStaminaThreshold);
        Description.SetTerm(squad.TeamStaminaThreshold switch
        {
            StaminaThreshold.High => "Popups/Stamina_Description_Refill_01",
            StaminaThreshold.Low => "Popups/Stamina_Description_Refill_03",
            _ => "Popups/Stamina_Description_Refill_02",
        });
        RefreshAcceptButton();
    }

    public void Dispose() => _borrowedBars.Dispose();

    void Close()
    {
        // A press on close does nothing while a refill runs; OnAcceptClick closes only after its
        // wait is over.
        if (!Refill.IsBusy()) this.Destroy();
    }

    void RefreshAcceptButton()
    {
        // 1 is full: at 0.99 the refill is still offered.
        var isRested = _squad.TeamStaminaPercentage >= 1;
        Refill.Text = Terms.Get(isRested ? "Popups/Card_Inspector/Fresh" : "SquadsMenu/BTN/RefillAll");
        if (Price == null) TinyLog.Error("No team stamina refill price found.");
        if (Price is not { } price || isRested)
        {
            Refill.HidePrice();
            return;
        }
        Refill.SetCost(DataUtil.CurrencyFilterToCurrencyType(price.Currency), price.Price, _stamina.CanPay(price));
        Refill.IsEnabled = price.Price > 0;
        // Enter uses what he has, and buys nothing
        Refill.IsDefault = _stamina.CanPay(price);
        // Gray only in look: IsEnabled ignores injuries, so the press still reaches OnAcceptClick,
        // which answers with a toast.
        Refill.SetGray(_player.SquadContainsInjuredPlayer(_squad.Id));
    }

    async Task OnAcceptClick()
    {
        if (_player.SquadContainsInjuredPlayer(_squad.Id))
        {
            _toasts.ShowNotification(new(ToastNotificationType.DisclaimerAlert, "SquadsMenu/SquadBuildingStopper", ToastContentType.Disclaimer, Delay: 4));
            return;
        }
        if (Price is not { } price) return;
        // Read before the refill, which can change what he owns. Who couldn't pay at the press
        // causes no event, even if he buys boosters on the way and the refill succeeds.
        var canPay = _stamina.CanPay(price);
        var isRefilled = await Refill.WhileBusy(() => _stamina.ProcessRefillTeamStamina(_squad, price, onBought: RefreshAcceptButton));
        if (canPay) _bus.Publish(new StaminaRefilledEvent(isRefilled));
        if (isRefilled) Close();
        else RefreshAcceptButton();
    }
}
