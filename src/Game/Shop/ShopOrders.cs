using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>
/// Carries purchases to the server, and remembers each until the player has its goods. What broke off on the way is finished before anything
/// new is ordered, so that a second press pays nothing twice. What this run forgets waits on the server as a bundle, and opens at home.
/// </summary>
public sealed class ShopOrders(QueryManager queries, PlayerManager player, RewardsService rewards, Bus bus)
{
    readonly List<Purchase> _unfinished = [];

    /// <summary>The server may have done what the player hasn't seen yet.</summary>
    public bool WasAnswerLost { get; private set; }

    /// <summary>Coins are always paid in gems.</summary>
    public async Task<bool> ShopPurchaseCoinsPack(string coinPack) =>
        await Buy(new(coinPack), purchase => Order(purchase, "Coin pack ", new("GEMS", CurrencyPackIds: [coinPack]))) != null;

    public async Task<bool> ShopPurchaseBoostersPack(string boosterMixedPackId, string currency) =>
        await Buy(new(boosterMixedPackId), purchase => Order(purchase, "Booster pack ", new(currency, MixedPacks: [boosterMixedPackId]))) != null;

    /// <summary>The id of the bought pack, or none.</summary>
    public async Task<string?> ShopPurchaseCardPack(string cardPack, string currency, string packKey) =>
        (await Buy(new(cardPack, packKey), purchase => Order(purchase, "Card pack ", new(currency, PackIds: [cardPack]))))?.UserPackId;

    public async Task<string?> ShopPurchaseDailyLeaguePack(string machineName, int leagueId)
    {
        return (await Buy(new(machineName, machineName), InOneStep))?.UserPackId;

        async Task<bool> InOneStep(Purchase purchase) => (purchase.UserPackId = await Pay(purchase, new PostShopLeaguePackPurchaseQuery(machineName, leagueId))) != null;
    }

    public async Task<BackendAnswer<RedeemPack>> RedeemCardPack(string userPackId)
    {
        var answer = await Send(new GetRedeemCardPackQuery(userPackId));
        if (answer.Data != null) _unfinished.RemoveAll(purchase => purchase.UserPackId == userPackId);
        return answer;
    }

    /// <summary>For a request that changes what the player owns.</summary>
    public async Task<BackendAnswer<T>> Send<T>(BackendRequest<T> request)
    {
        var answer = await queries.Send(request);
        // perhaps he has spent it, or taken it, on another machine
        if (answer.IsRefused) RefreshWallet();
        if (answer.IsReached) return answer;
        WasAnswerLost = true;
        bus.Publish(new ShopAnswerLostEvent());
        return answer;
    }

    /// <summary>The server answers again: the player gets to see what it did while it couldn't tell. Coins and boosters need no more than that.</summary>
    public void CatchUp()
    {
        if (!WasAnswerLost) return;
        WasAnswerLost = false;
        _unfinished.RemoveAll(purchase => purchase.PackKey == null);
        bus.Publish(new FootballersReceivedEvent());
        RefreshWallet();
    }

    public void Forget()
    {
        _unfinished.Clear();
        WasAnswerLost = false;
    }

    /// <summary>The purchase that brings the goods: an earlier one of the same thing, or else the wanted one. None when it failed.</summary>
    async Task<Purchase?> Buy(Purchase wanted, Func<Purchase, Task<bool>> order)
    {
        foreach (var earlier in _unfinished.ToList())
        {
            var outcome = await Trace(earlier);
            if (outcome == Outcome.Unknown) return null;
            if (outcome == Outcome.Owed && earlier.Item == wanted.Item) return Hand(earlier);
            _unfinished.Remove(earlier);
            if (earlier.Opened is { } pack) await rewards.ClaimShopRewards(pack.Cards, earlier.PackKey!);
        }
        return await order(wanted) ? Hand(wanted) : null;
    }

    /// <summary>A pack stays in mind until it is opened.</summary>
    Purchase Hand(Purchase purchase)
    {
        if (purchase.PackKey == null) _unfinished.Remove(purchase);
        return purchase;
    }

    async Task<bool> Order(Purchase purchase, string kind, PostShopPaymentOrderQuery.Input input)
    {
        if (await queries.Send(new PostShopPaymentOrderQuery(input)) is not { Data: { } orderId, Errors: [] }) return Fail(" Claim Error failed");
        purchase.OrderId = orderId;
        if (await Pay(purchase, new PostShopOrderCompleteQuery(orderId)) == null) return Fail(" order Complete failed");
        await ReadOrder(purchase);
        return purchase.PackKey == null || purchase.UserPackId != null || await FindWaitingPack(purchase) == Outcome.Owed;

        bool Fail(string step)
        {
            TinyLog.Error(kind + purchase.Item + step);
            return false;
        }
    }

    /// <summary>Only a refusal tells that nothing was paid.</summary>
    async Task<string?> Pay(Purchase purchase, BackendQuery<string> request)
    {
        var session = queries.Session;
        var answer = await Send(request);
        if (!answer.IsRefused && session == queries.Session) _unfinished.Add(purchase);
        return answer is { Data.Length: > 0, Errors: [] } ? answer.Data : null;
    }

    void RefreshWallet()
    {
        foreach (var currency in new[] { CurrencyType.COINS, CurrencyType.GEMS, CurrencyType.WORLD_STAGE_CURRENCY })
            Detached.Run(() => player.RefreshPlayerWallet(currencyType: currency));
    }

    /// <summary>Asks what has become of a purchase, and opens its pack.</summary>
    async Task<Outcome> Trace(Purchase purchase)
    {
        if (purchase.UserPackId == null)
        {
            var outcome = await (purchase.OrderId == null ? FindWaitingPack(purchase) : ReadOrder(purchase));
            if (purchase.UserPackId == null) return outcome;
        }
        var answer = await Send(new GetRedeemCardPackQuery(purchase.UserPackId));
        // opened unseen, and its cards are sold since
        if (answer.Data is { Cards: [] }) return Outcome.Settled;
        purchase.Opened = answer.Data;
        return Judge(answer, RewardsService.NotPending);
    }

    async Task<Outcome> ReadOrder(Purchase purchase)
    {
        var answer = await Send(new GetShopPaymentOrderDetailQuery(purchase.OrderId!));
        purchase.UserPackId = answer.Data?.FirstOrDefault();
        return Judge(answer, "order_not_paid");
    }

    /// <summary>A paid pack waits among the player's rewards until it is opened.</summary>
    async Task<Outcome> FindWaitingPack(Purchase purchase)
    {
        if ((await queries.Send(new GetPendingRewardsQuery())).Data is not { } bundles) return Outcome.Unknown;
        purchase.UserPackId = bundles.FindLast(bundle => bundle.Purpose == RewardPurpose.Purchase && bundle.SourceId == purchase.PackKey)?.Id;
        return purchase.UserPackId == null ? Outcome.Settled : Outcome.Owed;
    }

    static Outcome Judge<T>(BackendAnswer<T> answer, string nothingIsOwed) =>
        answer.Data != null ? Outcome.Owed : answer.Errors.Any(error => error.Code == nothingIsOwed) ? Outcome.Settled : Outcome.Unknown;

    enum Outcome
    {
        Unknown,

        /// <summary>It is paid, and the player hasn't seen his goods.</summary>
        Owed,

        /// <summary>It was never paid, or its pack was opened at home.</summary>
        Settled,
    }

    /// <param name="packKey">None for what holds no cards.</param>
    sealed class Purchase(string item, string? packKey = null)
    {
        public string Item => item;
        public string? PackKey => packKey;
        public string? OrderId { get; set; }
        public string? UserPackId { get; set; }
        public RedeemPack? Opened { get; set; }
    }
}
