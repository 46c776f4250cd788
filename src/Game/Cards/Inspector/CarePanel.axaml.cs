/*
 * Shows one footballer's stamina or injury with a gauge and advice, and offers the remedy through
 * the Pay button. The displays that can offer one hand their prices to Offer, which settles on a
 * price and stores the matching action in _help; a press on Pay runs whatever is stored there.
 * Helped is raised only when that action returns true. OfferSwap reads whether Pay is visible, so
 * it has to follow the call that shows the condition.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>How tired or hurt a footballer is, and what helps him at once.</summary>
public partial class CarePanel : UserControl
{
    /// <summary>Of an injury that the server hasn't told of yet.</summary>
    static readonly TimeSpan FreshInjury = TimeSpan.FromMinutes(479);

    [Inject] readonly StaminaService _stamina = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    /// <summary>
    /// Null when no price above zero was found; a press on Pay then does nothing.
    /// </summary>
    Func<Task>? _help;

    public CarePanel()
    {
        InitializeComponent();
        Pay.Click += (_, _) => Detached.Run(() => _help?.Invoke() ?? Task.CompletedTask);
    }

    /// <summary>The player no longer looks at this footballer.</summary>
    public CancellationToken TurnedAway { get; set; }

    /// <summary>The footballer is fit again.</summary>
    public event Action? Helped;

    /// <summary>The player can't pay, and goes to the shop.</summary>
    public event Action? LeftForShop;

    public void ShowStamina(UserFootballer footballer)
    {
        var isInjured = footballer.HasInjury(_time.GetServerTime());
        var isTired = footballer.Stamina < 100;
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.StaminaRefill);
        Title.SetTerm("Popups/Card_Inspector/Stamina");
        Left.Text = $"{footballer.Stamina:0}{Terms.Spoken.PercentSign}";
        ShowGauge(footballer.StaminaPercentage, StaminaThresholds.FromColor(footballer.StaminaUiColor));
        Advice.SetTerm(isInjured ? "SquadsMenu/SquadBuildingStopper" : isTired ? "MarketMenu/GetMore/SubDescription_StaminaRefill" : "FTUE/Stories/Stamina1");
        Pay.Text = Terms.Get(isTired ? "Boosters/BTN/Refill" : "Popups/Card_Inspector/Fresh");
        if (isTired && footballer.StaminaRefillPrices.Count == 0) TinyLog.Error("No individual stamina refill price found.");
        // An injury outranks tiredness: with 60 stamina and an injury the price list is empty, so
        // no refill is offered.
        Offer(isTired && !isInjured ? footballer.StaminaRefillPrices : [], "AUE_CARD_REFILL_STAMINA",
            price => _stamina.ProcessRefillIndividualStamina(footballer, price, LeftForShop, TurnedAway));
    }

    /// <param name="entry">His place, when he stands on the pitch.</param>
    public void ShowInjury(UserFootballer footballer, SquadRosterEntry? entry)
    {
        ShowInjuryTime(footballer, "MarketMenu/GetMore/SubDescription_InjuryHeal");
        Pay.Text = Terms.Get("Boosters/BTN/Heal");
        var prices = footballer.Statuses?.Injury?.HealPrices ?? [];
        if (prices.Count == 0) TinyLog.Error("No individual injury heal price found.");
        // LeftForShop and TurnedAway are read when Pay is pressed, so a token set after this call
        // still counts.
        Offer(prices, "AUE_INJURY_HEAL_BUTTON", price => _stamina.ProcessHealInjury(footballer, price, entry, LeftForShop, TurnedAway));
    }

    /// <summary>No heal helps during a match.</summary>
    public void ShowInjuryInMatch(UserFootballer footballer)
    {
        ShowInjuryTime(footballer, "Popups/Card_Inspector/InjuredInMatch");
        Pay.IsVisible = false;
    }

    /// <summary>The way to another card stands beside the price, or alone.</summary>
    public void OfferSwap(CardSwap swap)
    {
        Replace.IsVisible = swap.IsOffered && !swap.IsFromCollection;
        Replace.IsEnabled = swap.IsAllowed;
        // Without a Pay button the swap becomes the main action; beside one it takes second rank.
        Classes.Set("swapOnly", !Pay.IsVisible);
        Replace.Classes.Set("primary", !Pay.IsVisible);
        Replace.Classes.Set("secondary", Pay.IsVisible);
    }

    void ShowInjuryTime(UserFootballer footballer, string advice)
    {
        var now = _time.GetServerTime();
        // When the footballer's record has no running injury, the text shows 479 minutes, which is
        // 7 hours 59, and the gauge stands full.
        var isKnown = footballer.HasInjury(now);
        Picture.Source = RewardUtils.GetCurrencySprite(CurrencyType.InjuryHeal);
        Title.SetTerm("Popups/Card_Inspector/InjuredFor");
        Left.SetTerm("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(isKnown ? footballer.TimeUntilInjuryExpires(now) : FreshInjury));
        ShowGauge(isKnown ? footballer.InjuryTimeLeftPercentage(now) : 1, StaminaThreshold.Low);
        Advice.SetTerm(advice);
    }

    void ShowGauge(double value, StaminaThreshold shown)
    {
        Gauge.Value = value;
        // Clears the other bands too, or the colour of an earlier display would linger.
        foreach (var band in Enum.GetValues<StaminaThreshold>()) Gauge.Classes.Set(band.ToString(), band == shown);
    }

    void Offer<T>(IEnumerable<T> prices, string sound, Func<T, Task<bool>> help) where T : CurrencyPrice
    {
        // Rejects a missing price as well as one of zero. The stored action is dropped so that Pay
        // can't repeat an earlier offer.
        if (_stamina.ChoosePrice(prices) is not { Price: > 0 } price)
        {
            _help = null;
            Pay.HidePrice();
            return;
        }
        // CanPay is asked again at the press, as the balance may have changed since the price was
        // shown. Without enough the action still runs, only without the sound.
        _help = () => Help(_stamina.CanPay(price) ? sound : null, () => help(price));
        Pay.IsEnabled = true;
        // Enter uses what he has, and buys nothing
        Pay.IsDefault = _stamina.CanPay(price);
        Pay.SetCost(DataUtil.CurrencyFilterToCurrencyType(price.Currency), price.Price, _stamina.CanPay(price));
    }

    async Task Help(string? sound, Func<Task<bool>> help)
    {
        var isHelped = await Pay.WhileBusy(() =>
        {
            if (sound != null) _sounds.Post(sound);
            return help();
        });
        if (isHelped) Helped?.Invoke();
    }
}
