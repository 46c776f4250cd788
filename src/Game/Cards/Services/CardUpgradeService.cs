using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Shop;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>How the player pays for the next level of a card.</summary>
public enum EUpgradePayment
{
    Coins,

    /// <summary>Gems pay for the experience that is missing.</summary>
    CoinsAndGems,
}

/// <summary>
/// Raises cards from level to level. The server decides; this service tells beforehand what an upgrade takes, asks for what is missing
/// and leads through the upgrade: <see cref="CanCardBeUpgraded"/>, then <see cref="StartUpgrade"/>.
/// </summary>
public sealed class CardUpgradeService(
    PlayerManager player, QueryManager queryManager, IViewService views, ToastNotificationService toasts,
    DateTimeUtil time, ISceneObjectInstantiator instantiator, ContentCatalogue catalogue, Bus bus)
{
    readonly Dictionary<string, DiscountedSquads> _discountedCardsBySquad = [];
    int _knownSaves;

    /// <summary>All 0 until <see cref="Initialize"/>.</summary>
    public BaseXPConfig BaseXp { get; private set; } = new(new Dictionary<int, int>());

    public async Task Initialize() => BaseXp = await catalogue.LoadAsync<BaseXPConfig>(BaseXPConfig.Key);

    /// <summary>The coins of the next level. What today's discounts change counts; a card in several squads has the price of the first.</summary>
    public int GetCost(CardData card) => FindDiscount(card)?.GetPrice(card) ?? card.SkillStats.UpgradeRequirements?.Coin ?? 0;

    /// <summary>What is off that price today, in percent.</summary>
    public int? GetDiscount(CardData card) => FindDiscount(card)?.DiscountedPercent;

    public bool IsMissingCoins(CardData card) => player.GetUserUserCurrency(CurrencyType.COINS) < GetCost(card);

    /// <summary>Also while nobody knows yet what the next level asks for.</summary>
    public bool IsMissingExp(CardData card) => !(card.Exp >= card.ExpRequired);

    public int GetRemainingExp(CardData card) => Math.Max(0, (card.ExpRequired ?? 0) - card.Exp);

    public bool IsCardMaxLevel(CardData card) => card.Level >= GameConstants.Skills.MAX_LEVEL;

    /// <summary>A card of the squad could rise now, with what the player has.</summary>
    public bool CanAnyCardBeUpgraded(string? squadId) => FindAffordable(squadId).Any();

    /// <summary>The card of the active squad that should rise first: the one with the lowest level.</summary>
    public UserFootballer? GetCardToUpgrade() => FindAffordable(null).MinBy(footballer => footballer.CardData.Level);

    /// <summary>The squad's discounts as long as they run.</summary>
    public DiscountedSquads? GetDiscountedSquad(string squadId) =>
        _discountedCardsBySquad.TryGetValue(squadId, out var discounts) && IsRunning(discounts) ? discounts : null;

    /// <summary>When the first squad's discounts end. Another eleven has others.</summary>
    public DateTime? NextEnd => _knownSaves != player.SquadSaves ? Renewal.Overdue
        : player.Squads.Select(squad => _discountedCardsBySquad.GetValueOrDefault(squad.Id)?.EndTime).Min();

    public Task FetchDiscountedCards()
    {
        _knownSaves = player.SquadSaves;
        return Task.WhenAll(player.Squads.Select(squad => UpdateDiscountedCards(squad.Id)));
    }

    /// <summary>Completes a card that has come without its skills. Without an answer it stays as it is.</summary>
    public async Task RequestMissingInformation(UserFootballer footballer)
    {
        await player.RefreshFootballer(footballer);
        await FetchFastTrack(footballer.CardData);
    }

    /// <summary>True when nothing is missing; else the player is offered what he lacks.</summary>
    /// <param name="onExperienceBought">Called when he agrees to pay the missing experience in gems, and has the coins too.</param>
    /// <param name="turnedAway">He no longer looks at the card, and is offered nothing.</param>
    public async Task<bool> CanCardBeUpgraded(CardData card, Action onExperienceBought, CancellationToken turnedAway = default)
    {
        if (!IsMissingExp(card)) return HasCoinsOrOffer(card);
        if (await FetchFastTrack(card).WaitAsync(turnedAway) is not { } price) ErrorOnUpgrade();
        else Offer(new(CurrencyType.XP, GetRemainingExp(card), Agreed) { OverridenPrice = new(CurrencyType.GEMS, price.Gems), OverrideBuyLoc = "Common/Upgrade", Coins = price.Coins });
        return false;

        void Agreed()
        {
            if (HasCoinsOrOffer(card)) onExperienceBought();
        }
    }

    /// <summary>Upgrades a card before the player's eyes. Ends when that has been shown or has failed; true when the card has risen.</summary>
    /// <param name="parent">Where the upgrade shows. The screen beneath hides meanwhile.</param>
    /// <param name="pickSkill">Asks the player for one of two skills; only the last level has a choice.</param>
    public async Task<bool> StartUpgrade(UserFootballer footballer, EUpgradePayment payment, Panel parent, Func<Skill, Skill, Task<Skill>> pickSkill)
    {
        var skill = await ChooseSkill(footballer.CardData, pickSkill);
        if (skill == null && GetNextLevel(footballer.CardData) == GameConstants.Skills.MAX_LEVEL)
        {
            ErrorOnUpgrade();
            return false;
        }
        var presentation = instantiator.Instantiate<CardUpgradeHandler>();
        parent.Children.Add(presentation);
        try
        {
            if (!await presentation.PlayUpgrade(footballer, () => UpgradeCard(footballer, skill, payment))) return false;
        }
        finally
        {
            presentation.Destroy();
        }
        bus.Publish(new UpgradeCompleted());
        return true;
    }

    static int GetNextLevel(CardData card) => card.Level + 1;

    static List<Skill> GetOfferedSkills(CardData card, int level) => card.SkillStats.Skills?.Find(option => option.Level == level)?.SkillAvailables ?? [];

    bool HasCoinsOrOffer(CardData card)
    {
        if (!IsMissingCoins(card)) return true;
        Offer(new(CurrencyType.COINS, GetCost(card) - player.GetUserUserCurrency(CurrencyType.COINS)));
        return false;
    }

    void Offer(GetMoreResourcePopupInfo missing) => Detached.Run(() => views.ShowViewAsync(EViewKey.MissingResource, missing with { AnalyticsPurpose = "upgrade" }));

    /// <summary>Asks for a squad's discounts. Without an answer the old ones stay.</summary>
    async Task UpdateDiscountedCards(string squadId)
    {
        if ((await queryManager.Send(new GetDiscountedUpgradeCardQuery(squadId))).Data is { } discounts) _discountedCardsBySquad[squadId] = discounts;
        else TinyLog.Error($"CardUpgradeService:: error fetching discounted cards for squad {squadId}");
    }

    DiscountedSquads? FindDiscount(CardData card) =>
        player.Experiments.TrainingEnabled ? _discountedCardsBySquad.Values.FirstOrDefault(squad => IsRunning(squad) && squad.GetPrice(card) != null) : null;

    bool IsRunning(DiscountedSquads discounts) => !(discounts.EndTime <= time.GetServerTime());

    IEnumerable<UserFootballer> FindAffordable(string? squadId) =>
        (player.GetPlayerSquad(squadId)?.Roster ?? []).Select(entry => entry.FootballerData).OfType<UserFootballer>()
        .Where(footballer => !IsCardMaxLevel(footballer.CardData) && !IsMissingExp(footballer.CardData) && !IsMissingCoins(footballer.CardData));

    /// <summary>The next level's skill: at the last level the player's choice, below it the one on offer.</summary>
    async Task<Skill?> ChooseSkill(CardData card, Func<Skill, Skill, Task<Skill>> pickSkill)
    {
        var offered = GetOfferedSkills(card, GetNextLevel(card));
        if (GetNextLevel(card) < GameConstants.Skills.MAX_LEVEL) return offered.FirstOrDefault();
        if (offered is not [var left, var right, ..]) return null;
        var picked = await pickSkill(left, right);
        bus.Publish(new SelectSkillAnalyticEvent(picked, picked == left ? right : left, card));
        return picked;
    }

    /// <summary>The price of the missing experience, and of the upgrade as it is today.</summary>
    async Task<FastTrack?> FetchFastTrack(CardData card) =>
        card.SkillStats.FastTrack = (await queryManager.Send(new GetFastUpgradePriceQuery(card.UserCardId))).Data is { } price
            ? new() { FastTrackCurrency = price.FastTrackCurrency, Gems = price.Gems, Coins = price.Coins }
            : null;

    async Task<bool> UpgradeCard(UserFootballer footballer, Skill? skill, EUpgradePayment payment)
    {
        var card = footballer.CardData;
        var price = payment == EUpgradePayment.CoinsAndGems ? card.SkillStats.FastTrack : null;
        var answer = await queryManager.Send(new UpgradeCardQuery(card.UserCardId, skill?.Id, price));
        // when the answer got lost, the card itself tells whether it has risen
        if (!answer.IsRefused) await player.RefreshFootballer(footballer);
        if (answer.Data == null && footballer.CardData.Level == card.Level)
        {
            ErrorOnUpgrade();
            return false;
        }
        // not with the old numbers, when the new ones didn't come
        if (footballer.CardData.Level > card.Level) bus.Publish(new SendUpgradeAnalytic(footballer.CardData, footballer.CardData.Level, price != null));
        player.FlagPlayerSquadsToRefresh(footballer.FootballerId);
        Detached.Run(() => player.RefreshPlayerWallet());
        if (price != null) Detached.Run(() => player.RefreshPlayerWallet(currencyType: CurrencyType.GEMS));
        await Task.WhenAll(player.UpdateSquadServer(refreshFootballers: true), UpdateDiscountsWith(footballer.FootballerId));
        return true;
    }

    /// <summary>The next level has another price, and after the last one other cards get the discount.</summary>
    Task UpdateDiscountsWith(string footballerId) =>
        Task.WhenAll(player.Squads.Where(squad => squad.Roster.Exists(entry => entry.FootballerId == footballerId)).Select(squad => UpdateDiscountedCards(squad.Id)));

    void ErrorOnUpgrade() => toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
}
