using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Cards;

/// <summary>How tired or hurt a footballer is, and what helps him at once.</summary>
public partial class CarePanel : UserControl
{
    [Inject] readonly StaminaService _stamina = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    Func<Task<bool>>? _help;

    public CarePanel()
    {
        InitializeComponent();
        Pay.Click += (_, _) => Detached.Run(Help);
    }

    /// <summary>The footballer was helped.</summary>
    public event Action? Helped;

    public void ShowStamina(UserFootballer footballer)
    {
        var isInjured = footballer.HasInjury(_time.GetServerTime());
        var isTired = footballer.Stamina < 100;
        var band = StaminaThresholds.FromColor(footballer.StaminaUiColor);
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.StaminaRefill);
        Title.SetTerm("Popups/Card_Inspector/Stamina");
        Left.Text = $"{footballer.Stamina:0}%";
        ShowGauge(footballer.StaminaPercentage, isSpent: band == StaminaThreshold.Low, isTired: band is StaminaThreshold.MidHigh or StaminaThreshold.MidLow);
        Advice.SetTerm(isInjured ? "SquadsMenu/SquadBuildingStopper" : isTired ? "MarketMenu/GetMore/SubDescription_StaminaRefill" : "FTUE/Stories/Stamina1");
        Pay.Text = Terms.Get(isTired ? "Boosters/BTN/Refill" : "Popups/Card_Inspector/Fresh");
        Offer(isTired && !isInjured ? footballer.StaminaRefillPrices : [], price => _stamina.ProcessRefillIndividualStamina(footballer, price));
    }

    public void ShowInjury(UserFootballer footballer)
    {
        var now = _time.GetServerTime();
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.InjuryHeal);
        Title.SetTerm("Popups/Card_Inspector/InjuredFor");
        Left.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(footballer.TimeUntilInjuryExpires(now)));
        ShowGauge(footballer.InjuryTimeLeftPercentage(now), isSpent: true);
        Advice.SetTerm("MarketMenu/GetMore/SubDescription_InjuryHeal");
        Pay.Text = Terms.Get("Boosters/BTN/Heal");
        Offer(footballer.Statuses?.Injury?.HealPrices ?? [], price => _stamina.ProcessHealInjury(footballer, price));
    }

    void ShowGauge(double value, bool isSpent, bool isTired = false)
    {
        Gauge.Value = value;
        Gauge.Classes.Set("spent", isSpent);
        Gauge.Classes.Set("tired", isTired);
    }

    void Offer<T>(IEnumerable<T> prices, Func<T, Task<bool>> help) where T : CurrencyPrice
    {
        var price = _stamina.ChoosePrice(prices);
        _help = price == null ? null : () => help(price);
        if (price == null)
        {
            Pay.HidePrice();
            return;
        }
        Pay.IsEnabled = true;
        Pay.SetCurrency(DataUtil.CurrencyFilterToCurrencyType(price.Currency));
        Pay.SetAmount(price.Price, _stamina.CanPay(price));
    }

    async Task Help()
    {
        if (_help is not { } help) return;
        Pay.IsEnabled = false;
        if (await help())
        {
            _sounds.Post("AUE_CARD_REFILL_STAMINA");
            Helped?.Invoke();
        }
        else if (_help == help) Pay.IsEnabled = true;
    }
}
