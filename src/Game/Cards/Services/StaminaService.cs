using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>The stamina of a whole squad was bought.</summary>
/// <param name="SquadStaminaLevel">Before.</param>
public readonly record struct AnalyticTeamRefillStaminaPurchasedAnalyticEvent(CurrencyPrice Price, int SquadStaminaLevel, int RefillPlayerNumber);

/// <summary>The stamina of one card was bought.</summary>
/// <param name="StaminaLevel">Before.</param>
public readonly record struct AnalyticRefillStaminaEvent(CurrencyPrice Price, CardData CardData, float StaminaLevel);

/// <summary>An injured footballer was healed.</summary>
public readonly record struct AnalyticInjuryHealedOrSwapEvent(CurrencyPrice Price, CardData CardData);

/// <summary>
/// Makes tired and injured footballers fit, for boosters or gems: <see cref="ChoosePrice"/>, then one of the others with that price.
/// They are true when the server has done it, and tell the player what is missing.
/// </summary>
public sealed class StaminaService(PlayerManager player, MissingResources missingResources, ToastNotificationService toasts, Bus bus)
{
    const int Full = 100;

    static readonly CurrencyType[] Boosters = [CurrencyType.StaminaRefill, CurrencyType.InjuryHeal];

    /// <summary>Boosters as long as the player has enough of them, then what else he can pay; without either the boosters' price.</summary>
    public T? ChoosePrice<T>(IEnumerable<T> prices) where T : CurrencyPrice
    {
        var byWorth = prices.OrderByDescending(price => Boosters.Contains(TypeOf(price))).ToList();
        return byWorth.Find(CanPay) ?? byWorth.FirstOrDefault();
    }

    public bool CanPay(CurrencyPrice price) => player.GetUserUserCurrency(TypeOf(price)) >= price.Price;

    public async Task<bool> ProcessRefillTeamStamina(UserSquad squad, StaminaRefillPrice price)
    {
        var tired = squad.Roster.Count(entry => entry.FootballerData?.Stamina < Full);
        var stamina = squad.TeamStamina;
        if (!await Pay(price, () => player.RefillStaminaServer(squad, price.Currency))) return false;
        squad.TeamStamina = Full;
        squad.TeamStaminaEffects = new() { UiColor = StaminaThreshold.High.GetEnumDescription() };
        player.FlagAllPlayerSquadsToRefresh();
        bus.Publish(new AnalyticTeamRefillStaminaPurchasedAnalyticEvent(price, stamina, tired));
        return true;
    }

    public async Task<bool> ProcessRefillIndividualStamina(UserFootballer footballer, StaminaRefillPrice price)
    {
        var stamina = footballer.Stamina;
        if (player.GetPlayerSquad() is not { } squad) return false;
        if (!await Pay(price, () => player.RefillStaminaServer(squad, price.Currency, [footballer.FootballerId]))) return false;
        MakeFit(footballer);
        bus.Publish(new AnalyticRefillStaminaEvent(price, footballer.CardData, stamina));
        return true;
    }

    /// <summary>A healed footballer is rested, too.</summary>
    public async Task<bool> ProcessHealInjury(UserFootballer footballer, HealPrice price)
    {
        if (!await Pay(price, () => player.HealInjuryServer(price.Currency, footballer.FootballerId))) return false;
        if (footballer.Statuses != null) footballer.Statuses.Injury = null;
        MakeFit(footballer);
        bus.Publish(new AnalyticInjuryHealedOrSwapEvent(price, footballer.CardData));
        return true;
    }

    static CurrencyType TypeOf(CurrencyPrice price) => DataUtil.CurrencyFilterToCurrencyType(price.Currency);

    async Task<bool> Pay(CurrencyPrice price, Func<Task<bool>> request)
    {
        if (!CanPay(price))
        {
            missingResources.Tell(TypeOf(price));
            return false;
        }
        if (!await request())
        {
            toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            return false;
        }
        if (Boosters.Contains(TypeOf(price))) player.RefreshBoostersLocally(price.Currency, -price.Price);
        else Detached.Run(() => player.RefreshPlayerWallet(currencyType: TypeOf(price)));
        return true;
    }

    void MakeFit(UserFootballer footballer)
    {
        footballer.Stamina = Full;
        footballer.StaminaUiColor = StaminaThreshold.High.GetEnumDescription();
        player.FlagPlayerSquadsToRefresh(footballer.FootballerId);
    }
}
