/*
 * Follows the popups that appear when the player can't pay: for coins, gems, experience or
 * boosters, with the way on to a purchase or to the shop. Inspect prepares the upgrade tests by
 * giving the card "weak" its experience and the player his money, opening the card and returning
 * the price, against which the tests reckon. Other tests show a popup directly with chosen amounts
 * and record in a list which callbacks are heard, and in which order.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class MissingResourceJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task An_upgrade_lacks_coins_the_coins_lack_gems_and_the_way_leads_to_the_shop(string language)
    {
        await using var player = Journey.Start(name: "Missing chain " + language, language: language);
        var cost = await Inspect(player, xp: 400, coins: 10, gems: 5);
        var opened = player.Hear<GetMoreResourcePopupOpenedAnalyticEvent>();
        var closed = player.Hear<GetMoreResourcePopupClosedAnalyticEvent>();

        await player.Press(Terms.Get("Common/Upgrade"));
        await player.Find<GetMoreResourcePopup>();
        player.Picture("coins");
        await player.Press("Buy");
        await player.See(Terms.Get("MarketMenu/GetMore/SubDescription_GEMS"));
        player.Picture("gems");
        await player.Press("ToShop");
        await player.Reach(EGameState.Shop);

        // The coin popup asks for what the price exceeds the 10 coins by. Its pack costs 20 gems,
        // as the 200 that fall to 180 in the next test show, so with 5 in hand 15 are missing.
        Assert.Equal([("COINS", cost - 10f, "upgrade"), ("GEMS", 15f, "upgrade")], opened.Select(popup => (popup.Resource, popup.NbMore, popup.Purpose)));
        // Both popups reported their closing, and the walk to the shop cost nothing.
        Assert.Equal((2, (10, 5)), (closed.Count, player.Money));
    }

    [AvaloniaFact]
    public async Task Coins_are_bought_on_the_spot_by_keys_also_after_a_refusal_and_then_the_card_rises()
    {
        await using var player = Journey.Start();
        var cost = await Inspect(player, xp: 400, coins: 0, gems: 200);
        await player.Press("Upgrade");
        await player.PressByKeys("SecondOffer");
        await player.See("160");
        await player.Keys(Key.Escape);
        await player.NoLongerSee("You need more");
        await player.Press("Upgrade");
        await player.See("You need more coins");
        player.ExpectError("Coin pack");
        // Refuses a single order, so the first Buy fails and the second goes through with the
        // popup still open.
        player.Line.Refuse("completeOrder", times: 1);

        await player.Pass(1);
        // who only presses on buys nothing
        await player.Keys(Key.Enter);
        await player.PressByKeys("Buy");
        await player.See("That didn't work");
        await player.Press("Buy");
        await player.NoLongerSee("You need more");

        // 200 gems less 20 for one pack: the refused order took nothing, and the player's own
        // counter agrees with the account.
        Assert.Equal(((600, 180), 180), (player.Money, player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS)));
        await player.Press("Upgrade");
        await CardInspectorJourneys.WatchUpgrade(player);
        Assert.Equal((2, 600 - cost), (player.Stored.Card("weak").Level, player.Money.Coins));
    }

    [AvaloniaFact]
    public async Task Who_has_walked_to_a_price_in_coins_pays_no_gems_for_those_that_are_missing()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInToBuy(coins: 10, gems: 900);
        await player.Show(EViewKey.MissingResource, new GetMoreResourcePopupInfo(CurrencyType.StaminaRefill, 2));
        await player.Pass(1.5);
        await player.PressByKeys("Buy");
        await player.See("You need more coins");
        await player.Pass(1.5);
        // By now the coin popup has taken the place of the first one. A further Enter must not act
        // as its Buy; the 900 gems would be enough for a pack, so unchanged money proves that
        // nothing was bought.
        await player.Keys(Key.Enter);
        await player.Pass(1);
        Assert.Equal((true, (10, 900)), (player.Sees("You need more coins"), player.Money));
    }

    [AvaloniaTheory]
    [InlineData("Buy", 1000, 60, "Level up!", 2)]
    [InlineData("Not now", 1000, 60, "Upgrade", 1)]
    [InlineData("Buy", 1000, 1, "You need more gems", 1)]
    [InlineData("Buy", 0, 60, "You need more coins", 1)]
    public async Task Missing_experience_can_be_had_for_gems(string pressed, int coins, int gems, string then, int level)
    {
        // The result tells the four cases apart, and the exclamation mark is trimmed off before it
        // goes into the name.
        await using var player = Journey.Start(name: $"Missing XP {then.Trim('!')}");
        await Inspect(player, xp: 0, coins, gems);
        await player.Press("Upgrade");
        await player.See("You need more XP");
        player.Picture();

        await player.Press(pressed);

        await player.NoLongerSee("You need more XP");
        await player.See(then);
        // The player's counter may lag behind the account, so the test waits until both agree
        // before it compares.
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS) == player.Money.Gems, "know his gems");
        // Gems may fall just where the card rose to level 2. Declining, too few gems and missing
        // coins all leave both untouched, so experience is not sold to someone who can't pay for
        // the upgrade itself.
        Assert.Equal((level, level == 2), (player.Stored.Card("weak").Level, player.Money.Gems < gems));
    }

    [AvaloniaFact]
    public async Task The_offers_are_the_closest_pack_and_the_biggest_and_the_caller_hears_of_the_close_before_the_purchase()
    {
        await using var player = Journey.Start();
        await player.SignInToBuy(coins: 0, gems: 0);
        (CurrencyType Currency, int Missing, string Offered)[] cases =
        [
            (CurrencyType.COINS, 599, "600 6,000"), (CurrencyType.COINS, 600, "2,000 6,000"), (CurrencyType.COINS, 2500, "6,000"), (CurrencyType.COINS, 9000, "6,000"),
            (CurrencyType.StaminaRefill, 1, "1 5 3"), (CurrencyType.GEMS, 1, ""),
        ];
        // The closest pack has to be larger than the gap: 599 missing offers 600, but 600 missing
        // offers 2,000. From 2,500 on the closest is also the biggest and appears once, and 9,000
        // still gets 6,000 although that doesn't cover it. For gems there is no pack to offer
        // here, so the popup has no such buttons.
        foreach (var (currency, missing, offered) in cases)
        {
            await player.Show(EViewKey.MissingResource, new GetMoreResourcePopupInfo(currency, missing));
            await player.Pass(0.1);
            Assert.Equal(offered, string.Join(' ', player.Seen<GetMoreResourceButton>().SelectMany(Journey.TextsIn)));
            await player.Press("Not now");
        }

        List<string> heard = [];
        await player.Show(EViewKey.MissingResource, new GetMoreResourcePopupInfo(CurrencyType.TALENT_TOKENS, 3, () => heard.Add("confirm"))
        {
            OnCloseAction = () => heard.Add("close"),
            OverridenPrice = new(CurrencyType.GEMS, 40),
            OverrideBuyLoc = "Common/Upgrade",
        });
        await player.Press("Upgrade");
        await player.NoLongerSee("You need more");
        // The player has no gems, yet confirm is heard: with a price of its own the popup passes
        // the choice on and leaves the paying to its caller. The close comes first, so a caller
        // can open something new in confirm without its close handler running afterwards.
        Assert.Equal(["close", "confirm"], heard);
    }

    [AvaloniaFact]
    public async Task The_short_notices_tell_their_callers_what_was_chosen()
    {
        await using var player = Journey.Start();
        var shop = await player.SignInToBuy(coins: 0, gems: 0);
        List<string> heard = [];
        var boosters = new NotEnoughBoosterInfo(
            CurrencyType.StaminaRefill, 1, 3, CurrencyType.GEMS, 7, 8,
            (currency, cost, canPay) => heard.Add($"pay {cost} {currency} {canPay}"), currency => heard.Add($"shop {currency}"), () => heard.Add("close"));
        foreach (var button in new[] { "Pay", "BoosterShop", "SecondaryShop", "Not now" })
        {
            // Copies the record with one value changed; the callbacks stay the same, so the four
            // rounds write into one list. "Buy 2" is the 3 needed less the 1 owned.
            await player.Show(EViewKey.NotEnoughBooster, boosters with { IsTeamOperation = button == "Pay" });
            await player.See(button == "Pay" ? "Buy 2" : "1/3");
            await player.Press(button);
        }
        await player.Show(EViewKey.BoosterCapReached, new BoosterCapReachedInfo(CurrencyType.StaminaRefill, 21, 20, () => heard.Add("full")));
        await player.See("21/20");
        await player.Press("OK");
        shop.ProcessGenericGetMoreCurrencyPopup(CurrencyType.COINS, () => heard.Add("leaving"));
        await player.Press("Get coins");

        await player.Reach(EGameState.Shop);
        // Pay hands over 8 gems and False, because the player has none; whether to go on is up to
        // the caller.
        Assert.Equal(["pay 8 GEMS False", "shop StaminaRefill", "shop GEMS", "close", "full", "leaving"], heard);
    }

    /// <returns>The coins that the card's next level costs.</returns>
    static async Task<int> Inspect(Journey player, int xp, int coins, int gems)
    {
        // The experience is set as part of signing in, the money after it.
        await player.SignInWithKnownEleven(stored => stored.Card("weak").Xp = xp);
        await player.Have(coins, gems);
        var footballer = player.Get<PlayerManager>().GetFootballerById("weak")!;
        // Fetched before the card is shown and before the price is read, so that the view and the
        // returned cost rest on the same discounts.
        await player.While(player.Get<CardUpgradeService>().FetchDiscountedCards());
        await player.Show(EViewKey.CardInspector, new CardInspectorViewInfo(footballer));
        return player.Get<CardUpgradeService>().GetCost(footballer.CardData);
    }
}
