/*
 * Offers a refill of the squad's stamina in an overlay, and explains stamina in a popup that
 * borrows the bars while it shows. The overlay opens and closes through SetOpen, except when the
 * screen itself closes. Refresh picks a price for the squad on Pitch and keeps it in _price, and
 * RefillTeamStamina later pays that one. Pitch has to be set before the overlay opens, and Toggled
 * lets the screen adapt its look and cards.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The overlay that tells how fresh the eleven is and refills it, and the popup that explains stamina.</summary>
public partial class SquadBuildingStaminaController : Panel
{
    /// <summary>In the preference store: the popup has come by itself once.</summary>
    const string ShownStaminaPopupKey = "shown_stamina_popup";

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SquadStateController _state = null!;
    [Inject] readonly StaminaService _stamina = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _borrowedBars = new();
    StaminaRefillPrice? _price;

    public SquadBuildingStaminaController()
    {
        InitializeComponent();
        StaminaInfo.Click += (_, _) => ShowStaminaTutorial();
        CloseTutorial.Click += (_, _) => HideStaminaTutorial();
        CloseStamina.Click += (_, _) => ToggleStaminaOverlay();
        Purchase.Click += (_, _) => _shop.OpenShop(Currency);
        Refill.Click += (_, _) => Detached.Run(RefillTeamStamina);
    }

    /// <summary>The overlay came or went.</summary>
    public event Action? Toggled;

    public SquadPitchPanel Pitch { get; set; } = null!;

    public bool IsStaminaOverlayOpen => Overlay.IsVisible;

    /// <summary>The popup is there.</summary>
    public bool IsExplaining => Tutorial.IsVisible;

    /// <summary>
    /// The screen's Down arrow leads here from a card while the overlay is open, so a disabled
    /// refill gives way to the close button.
    /// </summary>
    public Button MainButton => Refill.IsEnabled ? Refill : CloseStamina;

    bool IsAvailable => _player.Experiments.StaminaEnabled && !_state.IsPreGame;

    /// <summary>
    /// Until Refresh has found a price this falls back to StaminaRefill, so the shop and the
    /// balance still have a currency to show.
    /// </summary>
    CurrencyType Currency => _price == null ? CurrencyType.StaminaRefill : DataUtil.CurrencyFilterToCurrencyType(_price.Currency);

    /// <summary>The first time that somebody is worn out, the popup comes by itself.</summary>
    public void OnSquadBuildingViewOpen()
    {
        if (!IsAvailable || _preferences.GetText(ShownStaminaPopupKey) != "" || !_player.SquadContainsLowStaminaPlayer()) return;
        ShowStaminaTutorial();
        _preferences.Set(ShownStaminaPopupKey, "true");
    }

    public void OnSquadBuildingViewClose()
    {
        // Set directly and not through SetOpen, so Toggled isn't raised while the screen closes.
        Overlay.IsVisible = false;
        HideStaminaTutorial();
    }

    public void ToggleStaminaOverlay()
    {
        if (!IsAvailable) return;
        _sounds.Post("AUE_GENERIC_WHOOSH_SHORT");
        SetOpen(!IsStaminaOverlayOpen);
    }

    public void HideStaminaOverlay()
    {
        if (IsStaminaOverlayOpen) SetOpen(false);
    }

    /// <summary>An open overlay shows the squad and the player's means as they are now.</summary>
    public void Refresh()
    {
        // SetOpen makes the overlay visible before it calls this, or the first refresh would stop
        // here.
        if (!IsStaminaOverlayOpen || Pitch.UserSquad is not { } squad) return;
        StaminaInfo.SetThreshold(squad.TeamStaminaThreshold);
        _price = _stamina.ChoosePrice(squad.StaminaRefillPrices);
        Owned.Icon = RewardUtils.GetCurrencySprite(Currency);
        Owned.Text = DataUtil.ToAmountText(_player.GetUserUserCurrency(Currency));
        if (_price == null) TinyLog.Error("No team stamina refill price found.");
        // The percentage is a fraction: at 0.97 a refill is still offered, at 1 the button only
        // says that the team is fresh.
        var isRested = squad.TeamStaminaPercentage >= 1;
        Refill.Text = Terms.Get(isRested ? "Popups/Card_Inspector/Fresh" : "SquadsMenu/BTN/RefillAll");
        if (_price == null || isRested)
        {
            Refill.HidePrice();
            return;
        }
        Refill.SetCost(Currency, _price.Price, _stamina.CanPay(_price));
        // A price of 0 leaves the button disabled, and MainButton then turns to the close button.
        Refill.IsEnabled = _price.Price > 0;
        // Enter uses what he has, and buys nothing
        Refill.IsDefault = _stamina.CanPay(_price);
        Refill.SetGray(_player.SquadContainsInjuredPlayer());
    }

    public void ShowStaminaTutorial()
    {
        Tutorial.IsVisible = true;
        _bars.TopBarInteractivity.Borrow(false).AddTo(_borrowedBars);
        _bars.TabBarVisibility.Borrow(false).AddTo(_borrowedBars);
    }

    public void HideStaminaTutorial()
    {
        Tutorial.IsVisible = false;
        // Gives back both bars, however often the popup was shown since the last time; with
        // nothing borrowed there is nothing to give back.
        _borrowedBars.Dispose();
    }

    void SetOpen(bool isOpen)
    {
        // Comes first, because Refresh and the listeners of Toggled read IsStaminaOverlayOpen.
        Overlay.IsVisible = isOpen;
        HideStaminaTutorial();
        Refresh();
        Toggled?.Invoke();
    }

    async Task RefillTeamStamina()
    {
        if (_player.SquadContainsInjuredPlayer())
        {
            _toasts.ShowNotification(new(ToastNotificationType.DisclaimerAlert, "SquadsMenu/SquadBuildingStopper", ToastContentType.Disclaimer, Delay: 4));
            return;
        }
        // Price and squad are held in locals, since a wallet update during the wait can make
        // Refresh replace _price.
        if (_price is not { } price || Pitch.UserSquad is not { } squad) return;
        // Asked before the refill, which may change what the player owns. Without the means no
        // StaminaRefilledEvent goes out, whatever the result; with them it carries success or
        // failure.
        var canPay = _stamina.CanPay(price);
        var isRefilled = await Refill.WhileBusy(() => _stamina.ProcessRefillTeamStamina(squad, price));
        if (canPay) _bus.Publish(new StaminaRefilledEvent(isRefilled));
        if (isRefilled) HideStaminaOverlay();
        else Refresh();
    }
}
