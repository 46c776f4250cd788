/*
 * Breaks each request of each kind of purchase and then compares money and goods with what one
 * payment should have changed. Shelf describes the goods, and Requests turns it into one test case
 * for each pair of goods and request. Held takes the stock before and after, and After works out
 * what it should be. The two theories cover a player who is told of a failure and buys again, and
 * one whose game closes in the middle. The single tests follow packs that were paid for but not
 * yet opened or shown.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

/// <summary>Wherever a purchase breaks off, the player has paid once and has the goods, or neither.</summary>
public sealed class CutPurchaseJourneys : IDisposable
{
    const int Rich = 10_000;

    /// <summary>
    /// Each entry gives currency, price, number of goods, the requests to break and how to buy. The
    /// requests add up to 4 + 2 + 1 + 3 + 1 = 11 cases for each theory. A request added to a
    /// purchase must be listed here to be tested.
    /// </summary>
    static readonly Dictionary<string, Goods> Shelf = new()
    {
        ["pack"] = new("COINS", 800, 5, ["prepareOrder", "completeOrder", "getOrderData", "redeemPack"], shop => Open(shop, shop.StartPurchaseCardPack("bronze_five", "COINS"))),
        ["league"] = new("COINS", 1200, 3, ["purchaseLeaguePack", "redeemPack"], shop => Open(shop, shop.StartPurchaseDailyLeaguePack("league_england", 0))),
        ["deal"] = new("COINS", 250, 1, ["purchaseDailyDeal"], shop => shop.StartPurchaseDailyCard(shop.DailyDeals[0].ID, "COINS")),
        ["coins"] = new("GEMS", 20, 600, ["prepareOrder", "completeOrder", "getOrderData"], shop => shop.StartPurchaseCoinsPack("coins_small"), Gives: "COINS"),
        ["boosters"] = new("GEMS", 35, 5, ["completeOrder"], shop => shop.StartPurchaseBoostersPack(shop.BoosterPacks[1]), Gives: "STAMINA_REFILL_BOOSTER"),
    };

    readonly string _folder = Directory.CreateTempSubdirectory("velmora-").FullName;

    /// <param name="Gives">None for cards.</param>
    sealed record Goods(string Currency, int Price, int Count, string[] Requests, Func<ShopService, Task<bool>> Buy, string? Gives = null)
    {
        /// <summary>
        /// Read from the server's side, so a client that merely shows the wrong amount does not
        /// disturb it. Without a currency in Gives, the goods are counted as cards.
        /// </summary>
        public (int Money, int Goods) Held(Journey player) => (player.Stored.Amount(Currency), Gives == null ? player.Stored.Cards.Count : player.Stored.Amount(Gives));

        /// <summary>
        /// For the pack, (10000, 3) and one purchase give (9200, 8): 800 coins less and five cards
        /// more.
        /// </summary>
        public (int, int) After((int Money, int Goods) before, int times) => (before.Money - times * Price, before.Goods + times * Count);
    }

    public static TheoryData<string, string> Requests => [.. Shelf.SelectMany(goods => goods.Value.Requests.Select(request => (goods.Key, request)))];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [AvaloniaTheory]
    [MemberData(nameof(Requests))]
    public async Task Who_is_told_of_a_failure_and_buys_again_pays_once(string what, string request)
    {
        var goods = Shelf[what];
        await using var player = await Enter(Journey.Start());
        var shop = player.Get<ShopService>();
        // Both kinds of trouble run in the same journey, so the stock is taken anew for each.
        foreach (var trouble in new Func<string, int, IDisposable>[] { player.Line.Cut, player.Line.LoseAnswer })
        {
            var before = goods.Held(player);
            bool isBought;
            // The fault holds for every repetition of the request, so trying again inside the
            // block cannot get past it. The purchase may still report success, and then nothing is
            // bought a second time; either way just one price may be gone.
            using (trouble(request, int.MaxValue)) isBought = await player.While(goods.Buy(shop));

            // a deal that is his already is refused, and shown as bought at the next refresh
            if (!isBought) Assert.True(await player.While(goods.Buy(shop)) || what == "deal");

            Assert.Equal(goods.After(before, 1), goods.Held(player));
            Assert.False(HasClosedPack(player));
            // Lets the second round buy the same deal again, which would otherwise be refused as
            // taken.
            await player.Change(stored => stored.Shop.Taken.Clear());
        }
        // no answer that mattered was lost: what came is the popup's to show
        if (request == "prepareOrder") return;
        await player.While(shop.GetLatest(forceUpdate: true));
        await player.Until(() => ShowsWhatTheServerHolds(player), "see what he has bought");
    }

    [AvaloniaTheory]
    [MemberData(nameof(Requests))]
    public async Task Who_closes_the_game_finds_what_he_has_paid_for(string what, string request)
    {
        var goods = Shelf[what];
        (int, int) before;
        await using (var player = await Enter(Journey.Start(_folder)))
        {
            before = goods.Held(player);
            // The hold is never released. The journey ends with the request still open, which
            // stands for closing the game at that point.
            player.Line.Hold(request);
            // Not awaited, because the purchase cannot finish while its request is held.
            _ = goods.Buy(player.Get<ShopService>());
            await player.Until(() => player.Line.Count(request) == 1 && player.Line.IsQuiet, "reach the server");
            await player.Pass(0.2);
        }
        await using (var player = Journey.Start(_folder))
        {
            await player.Find<HomeView>(home => home.IsOpen);
            // At home the owed pack may still be closed, or its redeeming may already have been
            // sent. In both cases it has to be taken before the stock is compared.
            if (HasClosedPack(player) || player.Line.Count("redeemRewardBundle") > 0) await player.TakePack();

            // Held at prepareOrder, nothing has been paid and nothing is owed. At any later
            // request the payment must stand, once, with its goods.
            Assert.Equal(goods.After(before, request == "prepareOrder" ? 0 : 1), goods.Held(player));
            await player.Until(() => ShowsWhatTheServerHolds(player), "see what he has bought");
        }
    }

    [AvaloniaFact]
    public async Task A_pack_that_opened_at_home_is_not_taken_for_the_next_one()
    {
        var pack = Shelf["pack"];
        await using var player = await Enter(Journey.Start());
        var before = pack.Held(player);
        // The server completes the order and only the answer is lost, so the player hears of a
        // failure although the pack is his. It opens at home, and the next purchase must bring a
        // second pack: 1600 coins and ten cards in all.
        using (player.Line.LoseAnswer("completeOrder")) Assert.False(await player.While(pack.Buy(player.Get<ShopService>())));
        await player.Press("OK");
        await player.TakePack();

        Assert.True(await player.While(pack.Buy(player.Get<ShopService>())));

        Assert.Equal(pack.After(before, 2), pack.Held(player));
    }

    [AvaloniaFact]
    public async Task A_pack_that_has_opened_elsewhere_is_no_failure_and_is_not_paid_again()
    {
        await using var player = Journey.Start();
        var pack = (await player.SignInToBuy(coins: 0, gems: 2000)).SpecialOffersPackShop.Single();
        await player.Press("SpecialPack");
        using (player.Line.Hold("getOrderData"))
        {
            await player.Press("Buy");
            await player.Until(() => player.Stored.Bundles.Exists(IsBought), "have paid");
            // Removing the paid bundle while the client still waits for the order's data imitates
            // its being opened elsewhere.
            await player.Change(club => club.Bundles.RemoveAll(bundle => IsBought(bundle)));
        }
        await player.Until(() => player.CanPress("SpecialPack"), "be at home again");
        Assert.Equal((2000 - pack.Price, false), (player.Money.Gems, player.Sees(Terms.Get("MarketMenu/GeneralError"))));

        bool IsBought(RewardBundle bundle) => bundle.Source == pack.PackContent.MachineName;
    }

    [AvaloniaFact]
    public async Task A_bundle_that_was_paid_while_home_still_greeted_opens_there()
    {
        await using var player = Journey.Start();
        player.AllowError("ailed");
        await player.SignInToBuy(coins: 0, gems: Rich);
        await player.SkipToTwoTeamOffer();
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Get<ShopService>().GetLatest(forceUpdate: true));
        // Going home is not awaited, so that the tile can be pressed while home is still busy with
        // its greetings.
        Detached.Run(() => player.Go(EGameState.MainMenu));
        await player.Press("LeftTile");
        using (player.Line.LoseAnswer("completeOrder"))
        {
            await player.Press("Buy");
            await player.Press("OK");
        }

        await player.TakePack();

        Assert.False(HasClosedPack(player));
    }

    [AvaloniaFact]
    public async Task A_pack_that_opened_unseen_and_was_sold_since_is_not_handed_over_empty()
    {
        var pack = Shelf["pack"];
        await using var player = await Enter(Journey.Start());
        var cards = player.Stored.Cards.Count;
        using (player.Line.LoseAnswer("redeemPack")) Assert.False(await player.While(pack.Buy(player.Get<ShopService>())));
        // New cards are appended, so the five from index cards onward are the pack's. RemoveRange
        // throws if they are not there, which also proves that the lost redeeming did open it.
        await player.Change(stored => stored.Cards.RemoveRange(cards, pack.Count));
        // Taken after the first payment and the sale, so the second purchase has to cost a full
        // price and bring five cards of its own.
        var before = pack.Held(player);

        Assert.True(await player.While(pack.Buy(player.Get<ShopService>())));

        Assert.Equal(pack.After(before, 1), pack.Held(player));
    }

    [AvaloniaFact]
    public async Task Nothing_new_is_ordered_before_the_pack_that_is_owed_has_been_shown()
    {
        await using var player = await Enter(Journey.Start());
        var (shop, cards) = (player.Get<ShopService>(), player.Stored.Cards.Count);
        using (player.Line.Refuse("redeemPack"))
        {
            Assert.False(await player.While(Shelf["pack"].Buy(shop)));
            Assert.False(await player.While(Shelf["coins"].Buy(shop)));
        }

        // Started but not awaited: it cannot go on until the owed pack has been opened and taken
        // below.
        var coins = Shelf["coins"].Buy(shop);
        await player.OpenPack();
        // The five cards are already stored while the gems are untouched, so the coins were not
        // ordered ahead of the pack.
        Assert.Equal((cards + 5, Rich), (player.Stored.Cards.Count, player.Stored.Amount("GEMS")));
        await player.TakePack();

        Assert.True(await player.While(coins));
        // Coins: 10000 - 800 + 600 = 9800. Gems: 10000 - 20 = 9980.
        Assert.Equal((Rich - 800 + 600, Rich - 20), (player.Stored.Amount("COINS"), player.Stored.Amount("GEMS")));
    }

    /// <summary>
    /// A purchase that yields null ends here as false, without an attempt to open anything. True
    /// needs both the payment and the opened pack.
    /// </summary>
    static async Task<bool> Open(ShopService shop, Task<string?> purchase) => await purchase is { } pack && await shop.StartRedeemPack(pack) != null;

    static bool HasClosedPack(Journey player) => player.Stored.Bundles.Exists(bundle => bundle.Kind == BundleKind.Shop);

    /// <summary>
    /// Compares the client's own knowledge with the stored data: the number of cards and three
    /// currencies. It does not wait, so callers put it inside Until.
    /// </summary>
    static bool ShowsWhatTheServerHolds(Journey player) =>
        player.Get<PlayerManager>() is var known && known.UserFootballers.Count == player.Stored.Cards.Count
        && new[] { CurrencyType.COINS, CurrencyType.GEMS, CurrencyType.StaminaRefill }
            .All(currency => known.GetUserUserCurrency(currency) == player.Stored.Amount(DataUtil.CurrencyTypeToCurrencyFilter(currency)));

    static async Task<Journey> Enter(Journey player)
    {
        // The text leaves out the first letter and so fits both "Failed" and "failed". The broken
        // requests make such errors expected.
        player.AllowError("ailed");
        await player.SignIn();
        await player.Change(stored => stored.Wallet["COINS"] = stored.Wallet["GEMS"] = Rich);
        await player.Find<HomeView>(home => home.ReadyToPlay);
        return player;
    }
}
