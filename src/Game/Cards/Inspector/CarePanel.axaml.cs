using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>How tired or hurt a footballer is, and what helps him at once.</summary>
public partial class CarePanel : UserControl
{
    PlayerManager _player = null!;
    MissingResources _missing = null!;
    ToastNotificationService _toasts = null!;
    DateTimeUtil _time = null!;
    SoundPlayer _sounds = null!;
    Bus _bus = null!;

    UserFootballer _footballer = null!;
    CardInspectorMode _mode;
    CurrencyPrice? _price;

    public CarePanel()
    {
        InitializeComponent();
        Pay.Click += (_, _) => Detached.Run(OnPay);
    }

    /// <summary>The footballer was helped.</summary>
    public event Action? Helped;

    public void Inject(PlayerManager player, MissingResources missing, ToastNotificationService toasts, DateTimeUtil time, SoundPlayer sounds, Bus bus) =>
        (_player, _missing, _toasts, _time, _sounds, _bus) = (player, missing, toasts, time, sounds, bus);

    public void Show(UserFootballer footballer, CardInspectorMode mode)
    {
        (_footballer, _mode) = (footballer, mode);
        if (mode == CardInspectorMode.Injury) ShowInjury();
        else ShowStamina();
    }

    void ShowStamina()
    {
        var isInjured = _footballer.HasInjury(_time.GetServerTime());
        var isTired = _footballer.Stamina < 100;
        var band = StaminaThresholds.FromColor(_footballer.StaminaUiColor);
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.StaminaRefill);
        Title.SetTerm("Popups/Card_Inspector/Stamina");
        Left.Text = $"{_footballer.Stamina:0}%";
        ShowGauge(_footballer.StaminaPercentage, isSpent: band == StaminaThreshold.Low, isTired: band is StaminaThreshold.MidHigh or StaminaThreshold.MidLow);
        Advice.SetTerm(isInjured ? "SquadsMenu/SquadBuildingStopper" : isTired ? "MarketMenu/GetMore/SubDescription_StaminaRefill" : "FTUE/Stories/Stamina1");
        Pay.Text = Terms.Get(isTired ? "Boosters/BTN/Refill" : "Popups/Card_Inspector/Fresh");
        ShowPrice(isTired && !isInjured ? _footballer.StaminaRefillPrices : [], CurrencyType.StaminaRefill);
    }

    void ShowInjury()
    {
        var now = _time.GetServerTime();
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.InjuryHeal);
        Title.SetTerm("Popups/Card_Inspector/InjuredFor");
        Left.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(_footballer.TimeUntilInjuryExpires(now)));
        ShowGauge(_footballer.InjuryTimeLeftPercentage(now), isSpent: true);
        Advice.SetTerm("MarketMenu/GetMore/SubDescription_InjuryHeal");
        Pay.Text = Terms.Get("Boosters/BTN/Heal");
        ShowPrice(_footballer.Statuses?.Injury?.HealPrices ?? [], CurrencyType.InjuryHeal);
    }

    void ShowGauge(double value, bool isSpent, bool isTired = false)
    {
        Gauge.Value = value;
        Gauge.Classes.Set("spent", isSpent);
        Gauge.Classes.Set("tired", isTired);
    }

    /// <summary>The booster if the player has one, else what he can pay. When he can pay nothing, the booster shows what he lacks.</summary>
    void ShowPrice(IEnumerable<CurrencyPrice> prices, CurrencyType booster)
    {
        _price = prices.OrderByDescending(CanPay).ThenByDescending(price => TypeOf(price) == booster).FirstOrDefault();
        Pay.IsEnabled = true;
        if (_price == null)
        {
            Pay.HidePrice();
            return;
        }
        Pay.SetCurrency(TypeOf(_price));
        Pay.SetAmount(_price.Price, CanPay(_price));
    }

    async Task OnPay()
    {
        if (_price is not { } price) return;
        if (!CanPay(price))
        {
            _missing.Tell(TypeOf(price));
            return;
        }
        Pay.IsEnabled = false;
        if (await Help(price))
        {
            _player.FlagPlayerSquadsToRefresh(_footballer.FootballerId);
            Detached.Run(() => _player.RefreshPlayerWallet());
            Helped?.Invoke();
        }
        else
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            Show(_footballer, _mode);
        }
    }

    async Task<bool> Help(CurrencyPrice price)
    {
        var footballer = _footballer;
        if (_mode == CardInspectorMode.Stamina)
        {
            if (!await _player.RefillStaminaServer(_player.GetPlayerSquad()!, price.Currency, [footballer.FootballerId])) return false;
            _sounds.Post("AUE_CARD_REFILL_STAMINA");
            return true;
        }
        if (!await _player.HealInjuryServer(price.Currency, footballer.FootballerId)) return false;
        _sounds.Post("AUE_INJURY_HEAL_BUTTON");
        _bus.Publish(new AnalyticInjuryHealedOrSwapEvent(footballer.CardData, price));
        return true;
    }

    bool CanPay(CurrencyPrice price) => _player.GetUserUserCurrency(TypeOf(price)) >= price.Price;

    static CurrencyType TypeOf(CurrencyPrice price) => DataUtil.CurrencyFilterToCurrencyType(price.Currency);
}
