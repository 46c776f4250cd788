using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>
/// Makes tired and injured footballers fit, for boosters or gems: <see cref="ChoosePrice"/>, then one of the others with that price.
/// They are true when the footballer or the squad is fit, and lead a player who can't pay to what is missing.
/// </summary>
public sealed class StaminaService(
    PlayerManager player, QueryManager queries, SquadService squadService, ShopService shop, IViewService views, ToastNotificationService toasts, Bus bus)
{
    const int Full = 100;

    static readonly CurrencyType[] Boosters = [CurrencyType.StaminaRefill, CurrencyType.InjuryHeal];

    string Location => squadService.GetFillLocationType().ToString();

    /// <summary>Boosters wherever they are taken, also from a player who has too few: he is offered more.</summary>
    public T? ChoosePrice<T>(IEnumerable<T> prices) where T : CurrencyPrice => prices.OrderByDescending(IsBooster).FirstOrDefault();

    public bool CanPay(CurrencyPrice price) => player.GetUserUserCurrency(TypeOf(price)) >= price.Price;

    /// <param name="onBought">Called when the player had too few boosters, and has bought them.</param>
    public async Task<bool> ProcessRefillTeamStamina(UserSquad squad, StaminaRefillPrice price, Action? onBought = null)
    {
        if (!CanPay(price)) return OfferMore(price, squad.StaminaRefillPrices, "Refill team stamina", onBought, onOpenShop: null);
        var tired = squad.Roster.Count(entry => entry.FootballerData?.Stamina < Full);
        var stamina = squad.TeamStamina;
        await PlayTransition();
        if ((await queries.Send(new GetSquadByIdQuery(squad.Id))).Data is not { } present) return TellFailure();
        // the server doesn't know yet who comes on at half time, so the eleven is named card by card
        var eleven = IdsOf(squad);
        var isStored = eleven.SetEquals(IdsOf(present));
        // time has done it since the squad was last fetched
        var isRested = isStored && present.TeamStamina >= Full;
        if (isRested) await player.RefreshSquadStamina(squad.Id);
        else if (!Settle(price, await player.RefillStaminaServer(squad, price.Currency, isStored ? null : eleven))) return false;
        squad.TeamStamina = Full;
        squad.TeamStaminaEffects = new() { UiColor = StaminaThreshold.High.GetEnumDescription() };
        player.FlagAllPlayerSquadsToRefresh();
        if (isRested) return true;
        bus.Publish(new AnalyticTeamRefillStaminaPurchasedAnalyticEvent(price.Price, stamina, price.Currency, Location, nameof(CurrencyType.StaminaRefill), tired));
        return true;
    }

    /// <param name="onOpenShop">Called when the player can't pay, and goes to the shop.</param>
    /// <param name="turnedAway">The player no longer looks at the footballer, and is offered nothing.</param>
    public async Task<bool> ProcessRefillIndividualStamina(UserFootballer footballer, StaminaRefillPrice price, Action? onOpenShop = null, CancellationToken turnedAway = default)
    {
        if (!await RefreshCondition(footballer)) return TellFailure();
        if (footballer.Stamina >= Full) return true;
        if (!CanPay(price)) return OfferMore(price, await FetchPrices(footballer), "Refill player stamina", onBought: null, onOpenShop, turnedAway);
        if (player.GetPlayerSquad() is not { } squad) return false;
        var (card, stamina) = (footballer.CardData, footballer.Stamina);
        await PlayTransition();
        if (!Settle(price, await player.RefillStaminaServer(squad, price.Currency, [footballer.FootballerId]))) return false;
        MakeFit(footballer);
        var position = player.IsFootballerInSquad(footballer.FootballerId) ? "squad" : "collection";
        bus.Publish(new AnalyticRefillStaminaEvent(price.Price, stamina, card.CardName, card.Edition, position, card.PrimaryPitchArea.ToString(), price.Currency, Location, 0));
        return true;
    }

    /// <summary>A healed footballer is rested, too.</summary>
    /// <param name="entry">His place, when he is healed on the pitch.</param>
    public async Task<bool> ProcessHealInjury(UserFootballer footballer, HealPrice price, SquadRosterEntry? entry = null, Action? onOpenShop = null, CancellationToken turnedAway = default)
    {
        if (!await RefreshCondition(footballer)) return TellFailure();
        if (!player.IsInjured(footballer)) return true;
        if (!CanPay(price)) return OfferMore(price, footballer.Statuses?.Injury?.HealPrices ?? [], "Card", onBought: null, onOpenShop, turnedAway);
        if (!Settle(price, await player.HealInjuryServer(price.Currency, footballer.FootballerId))) return false;
        footballer.Statuses?.Injury = null;
        MakeFit(footballer);
        TellInjuryChoice("heal", footballer, entry, doneInMatch: false, price);
        return true;
    }

    public void TellInjuryChoice(string choice, UserFootballer injured, SquadRosterEntry? entry, bool doneInMatch, CurrencyPrice? price = null)
    {
        var card = injured.CardData;
        bus.Publish(new AnalyticInjuryHealedOrSwapEvent(
            choice, card.CardName, card.Edition, entry?.PitchArea, DataUtil.ToPositionAcronym(card.PrimaryPitchArea), doneInMatch, price?.Currency, price?.Price ?? 0, Location));
    }

    static HashSet<string> IdsOf(UserSquad squad) => [.. squad.Roster.Select(entry => entry.FootballerId).OfType<string>()];

    static CurrencyType TypeOf(CurrencyPrice price) => DataUtil.CurrencyFilterToCurrencyType(price.Currency);

    static bool IsBooster(CurrencyPrice price) => Boosters.Contains(TypeOf(price));

    /// <summary>Time rests and heals as well: a card that was shown for long may need no help any more. False when the server doesn't tell.</summary>
    async Task<bool> RefreshCondition(UserFootballer footballer)
    {
        if (!await player.RefreshFootballer(footballer)) return false;
        player.FlagPlayerSquadsToRefresh(footballer.FootballerId);
        return true;
    }

    async Task<List<StaminaRefillPrice>> FetchPrices(UserFootballer footballer) =>
        (await queries.Send(new GetFootballerStaminaPriceQuery(footballer.FootballerId))).Data is { Count: > 0 } prices ? prices : footballer.StaminaRefillPrices;

    /// <summary>Boosters can be bought on the spot where another price tells what they are worth. Nothing is refilled by it.</summary>
    bool OfferMore(CurrencyPrice price, IEnumerable<CurrencyPrice> allPrices, string purpose, Action? onBought, Action? onOpenShop, CancellationToken turnedAway = default)
    {
        if (turnedAway.IsCancellationRequested) return false;
        var currency = TypeOf(price);
        if (IsBooster(price) && !allPrices.All(IsBooster)) shop.ShowMissingResource(new(currency, price.Price - player.GetUserUserCurrency(currency), onBought, purpose));
        else shop.ProcessGenericGetMoreCurrencyPopup(currency, onOpenShop);
        return false;
    }

    /// <summary>It plays while the server is asked, and leaves by itself.</summary>
    async Task PlayTransition()
    {
        var transition = await views.ShowViewAsync<VFXTransitionView>(EViewKey.VideoTransitionStamina);
        transition?.PlayVFX(() => Detached.Run(() => views.HideViewAsync(EViewKey.VideoTransitionStamina)));
    }

    bool Settle(CurrencyPrice price, bool isDone)
    {
        if (!isDone) return TellFailure();
        if (IsBooster(price)) player.RefreshBoostersLocally(price.Currency, -price.Price);
        else Detached.Run(() => player.RefreshPlayerWallet(currencyType: TypeOf(price)));
        return true;
    }

    bool TellFailure()
    {
        toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        return false;
    }

    void MakeFit(UserFootballer footballer)
    {
        footballer.Stamina = Full;
        footballer.StaminaUiColor = StaminaThreshold.High.GetEnumDescription();
        player.FlagPlayerSquadsToRefresh(footballer.FootballerId);
    }
}
