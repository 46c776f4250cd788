/*
 * Headless tests of the popups that sell coins, boosters, a single card and card packs. Open plays
 * the host: it lays one popup over home, hands it callbacks that write into _heard, and returns
 * the money that a purchase would leave. A test then presses through the popup and compares
 * _heard, the wallet and the requests on the line. The starting money of a test must fit Open's
 * sums, which reckon from 5000 coins and 100 gems.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class PurchasePopupJourneys
{
    /// <summary>
    /// What the popup told its host, in the order it was told. xUnit makes a new instance for each
    /// case, so it starts empty.
    /// </summary>
    readonly List<string> _heard = [];

    [AvaloniaTheory]
    [InlineData("coins", "en")]
    [InlineData("boosters", "en")]
    [InlineData("card", "en")]
    [InlineData("boosters", "de")]
    [InlineData("card", "de")]
    public async Task Two_quick_presses_buy_once_and_the_popup_leaves_when_the_player_goes_on(string goods, string language)
    {
        await using var player = Journey.Start(name: $"Purchase {goods} {language}", language: language, motion: goods == "coins");
        await player.SignInToBuy(coins: 5000, gems: 100);
        var transactions = player.Hear<TransactionTakingPlaceEvent>();
        var after = Open(player, goods, canPay: true);
        await player.Pass(2);
        player.Picture();

        // Four keys in a row with no waiting between them: Tab moves the focus, Enter buys, and
        // the second Enter and the Escape fall into the running purchase. Neither may buy again or
        // close the popup, which still has to offer Continue.
        player.Key(Key.Tab);
        player.Key(Key.Enter);
        player.Key(Key.Enter);
        player.Key(Key.Escape);
        await player.See(Terms.Get("Common/Continue"));
        await player.Film("bought", 0.6, pictures: 3);
        await player.Press("Continue");

        await player.Until(() => _heard.Contains("close"), "have the popup closed");
        Assert.Equal(after, player.Money);
        // Only the card and pack popups are given a success callback, so of the goods used here
        // only the card reports more than its closing.
        Assert.Equal(goods == "card" ? ["success", "close"] : ["close"], _heard);
        // Single also fails when the event came more than once. The bar on top must be back to
        // what home shows.
        Assert.Equal((false, BarsState.Home), (transactions.Single().IsInActiveTransaction, player.Get<BarsService>().TopBarState.Value));
    }

    /// <summary>
    /// The second value is the text that NotEnough writes: price, currency and purpose.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("coins", "20 GEMS Coin pack")]
    [InlineData("boosters", "50 GEMS Boosters")]
    [InlineData("pack", "800 COINS Card pack")]
    public async Task Who_cannot_pay_is_handed_to_the_host_and_the_server_hears_nothing(string goods, string told)
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        Open(player, goods, canPay: false);

        await player.Press("Action");

        // The popup closes first and then hands over, so the host can lay something else in its
        // place.
        Assert.Equal(["close", told], _heard);
        Assert.Equal(0, player.Line.Count("prepareOrder"));
    }

    /// <summary>
    /// The popup is told that the player can pay although the wallet is empty. So the press goes
    /// through to the server, and it is the server that refuses.
    /// </summary>
    [AvaloniaFact]
    public async Task After_a_refusal_only_the_way_back_is_left_and_a_popup_that_goes_with_its_screen_tells_its_host()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        player.ExpectError("ooster");
        Open(player, "boosters", canPay: true);

        await player.Press("Action");
        await player.See("That didn't work");
        Assert.False(player.CanPress("Action"));
        await player.Press("Not now");
        Open(player, "coins", canPay: true);
        // The second popup is never closed by hand. Leaving home takes it away, and its host must
        // still hear of it.
        await player.While(player.Go(EGameState.Settings));

        Assert.Equal(["close", "close"], _heard);
    }

    [AvaloniaFact]
    public async Task A_plain_pack_popup_shows_the_odds_keeps_a_daily_limit_sells_and_opens()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 1000, gems: 0);
        var cards = player.Stored.Cards.Count;
        Open(player, "pack", canPay: true);
        var soldOut = await player.Find<PurchaseCardPackPopup>();
        // Three of three are bought, which must read as none left and take the buy button away.
        soldOut.SetAsLeaguePack(3, 3, canPurchase: false);
        await player.See("0 of 3 left");
        player.Picture("limit");
        Assert.False(player.CanPress("Action"));
        // This popup must go without a word to its host, since the list at the end holds only what
        // the second one reported.
        soldOut.ManualDispose();

        Open(player, "pack", canPay: true);
        await player.Press("See the chances");
        await player.See("48-59");
        player.Picture("odds");
        // Closes only the odds, which lie over the pack popup; the purchase goes on beneath them.
        await player.Press("Close");
        await player.Press("Action");
        await player.Press("Open");
        await player.TakePack();

        await player.Until(() => _heard.Contains("close"), "have the popup closed");
        Assert.Equal(["success", "close"], _heard);
        // 1000 coins less 800 for the pack leaves 200, and the pack adds five cards.
        Assert.Equal((200, cards + 5), (player.Money.Coins, player.Stored.Cards.Count));
    }

    /// <summary>Lays the popup over home, as a host would.</summary>
    /// <returns>What is left of 5000 coins and 100 gems after the purchase.</returns>
    (int Coins, int Gems) Open(Journey player, string goods, bool canPay)
    {
        var shop = player.Get<ShopService>();
        // The popups disagree on the meaning of their flag: boosters take whether the player can
        // pay, coins and packs whether he can't, and the single card takes none.
        switch (goods)
        {
            case "coins":
                Lay<PurchaseCoinsPopup>().Show(shop.CurrencyPacks[0], !canPay, NotEnough, null, Closed);
                // 5000 coins and the 600 of the pack; 100 gems less its price of 20.
                return (5600, 80);
            case "boosters":
                Lay<PurchaseBoostersPopup>().Show(shop.GetBoosterPackByType(BoosterPackShop.Bundle)!, canPay, NotEnough, Closed);
                return (5000, 50);
            case "card":
                var deal = shop.DailyDeals[0];
                Lay<PurchaseCardPopup>().Show(new() { DailyId = deal.ID, Price = deal.Price, Currency = deal.Currency, UserFootballer = deal.UserFootballer }, Succeeded, Closed);
                // The price is taken from the coins, so this holds for a deal that is sold for
                // coins.
                return (5000 - deal.Price, 100);
            default:
                // Used for "pack", and for any other word that has no case of its own.
                shop.TryGetPackById("bronze_five", out var pack);
                Lay<PurchaseCardPackPopup>().Show(pack!, odds => Lay<CardPackProbabilityPopup>().Show(odds), !canPay, NotEnough, Succeeded, Closed);
                return (4200, 100);
        }

        void Closed() => _heard.Add("close");
        void Succeeded() => _heard.Add("success");
        void NotEnough(CurrencyType currency, int price, string purpose) => _heard.Add($"{price} {currency} {purpose}");

        T Lay<T>() where T : Control, new()
        {
            // Needs exactly one home on the screen, with a panel as its content. The popup is
            // added as the last child and so lies on top.
            var popup = player.Get<ISceneObjectInstantiator>().Instantiate<T>();
            ((Panel)player.Seen<HomeView>().Single().Content!).Children.Add(popup);
            return popup;
        }
    }
}
