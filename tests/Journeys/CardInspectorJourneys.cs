/*
 * Follows a card through its inspector: upgrading, refilling stamina, healing, buying what is
 * missing, and turning away while an answer is still on its way. Many tests call Open, which has
 * Reload change the guest's first card and wallet on the server, makes the game load them again
 * and then shows the inspector. They act through buttons and keys, and often compare with Guest,
 * which reads the server's state instead of the game's. Where the order of answers matters, a
 * request is held on the line until its using scope ends.
 */
using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Server.Players;

namespace Velmora.Tests;

public class CardInspectorJourneys
{
    /// <summary>
    /// Read anew at each use, because the container belongs to the current state and another state
    /// brings its own.
    /// </summary>
    static ILifetimeScope Scope => GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;

    [AvaloniaFact]
    public async Task A_card_that_came_without_its_skills_cannot_rise_until_they_are_fetched()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var card = player.Get<PlayerManager>().UserFootballers[0];
        // Only the tier is left, so the inspector has to wait for getFootballer to bring the
        // skills; that answer is held until the block below ends.
        card.CardData.SkillStats = new() { Tier = 1 };

        using (player.Line.Hold("getFootballer"))
        {
            await player.While(player.Get<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)));
            await player.Pass(0.5);
            player.Picture();
            Assert.False(player.CanPress("Upgrade"));
        }

        await player.Until(() => player.CanPress("Upgrade"), "see what the next level takes");
        Assert.NotNull(card.CardData.SkillStats.FastTrack);
    }

    [AvaloniaFact]
    public async Task A_guest_upgrades_a_card_from_the_first_level_to_the_last()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], card.Xp) = (50_000, 7500));
        await player.Pass(0.5);
        player.Picture(large: true);

        for (var level = 2; level <= 5; level++)
        {
            // Before the first upgrade no focus is asked for; after each later one it has to be
            // back on Upgrade, so that a player with keys alone can go on.
            await player.Until(() => level == 2 || player.Focused is Button { Name: "Upgrade" }, "go on by Enter");
            await player.Pass(1.1);
            await player.PressByKeys("Upgrade");
            if (level == 5)
            {
                // The step to level 5 opens a choice of skill first. Leaving it by Escape upgrades
                // nothing: the server still has level 4.
                await player.Until(() => player.CanPress("Right"), "choose");
                await player.Keys(Key.Escape);
                await player.Press("Upgrade");
                Assert.Equal(4, Guest(player, id).Cards[0].Level);
                await player.Press("Right");
                player.Picture("skills", large: true);
                // Right was on already, so this second press takes the choice back and Confirm is
                // off. Left and then Right shows that the two exclude each other.
                await player.Press("Right");
                Assert.False(player.CanPress("Confirm"));
                await player.Press("Left");
                await player.Press("Right");
                Assert.False(player.IsOn("Left"));
                await player.Press("Confirm");
            }
            await WatchUpgrade(player, byKeys: true);
            Assert.Equal(level, Guest(player, id).Cards[0].Level);
        }

        player.Picture("best", large: true);
        Assert.True(player.Sees("Well rested"));

        await player.Touch(player.Stage.GetVisualDescendants().OfType<PathIcon>().Last(icon => icon.DataContext is Game.Backend.Skill));
        await player.See("Got it");
        player.Picture("skill", large: true);
        await player.Press("Got it");
        await player.NoLongerSee("Got it");

        // Tab goes on until a skill has the focus, twenty times at the most, so that a skill out
        // of reach of the keys ends in a failed step and not in an endless loop.
        for (var tabs = 0; tabs < 20 && player.Focused?.DataContext is not Game.Backend.Skill; tabs++) await player.Keys(Key.Tab);
        player.Picture("skill-by-keys");
        await player.Keys(Key.Enter);
        await player.PressByKeys("Got it");
        await player.NoLongerSee("Got it");
        player.Key(Key.Escape);
        await player.NoLongerSee("Well rested");
    }

    [AvaloniaFact]
    public async Task An_upgrade_that_fails_or_is_refused_is_told_and_changes_nothing()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], card.Xp) = (1000, 400));

        player.Server!.Switches.FailNext(3);
        await player.Press("Upgrade");
        await player.See("That didn't work");
        player.Picture(large: true);
        // The message has to go before the next try, because the same words are awaited again and
        // the old message would satisfy that.
        await player.NoLongerSee("That didn't work");
        Assert.Equal(1, Guest(player, id).Cards[0].Level);

        // the coins went elsewhere meanwhile
        await player.Server.Players.Change(id, guest => guest.Wallet["COINS"] = 0);
        // The game wasn't told of the empty wallet and still offers the upgrade, so this time it
        // is the server that refuses.
        await player.Press("Upgrade");
        await player.See("That didn't work");
        Assert.Equal(1, Guest(player, id).Cards[0].Level);
    }

    [AvaloniaFact]
    public async Task Missing_experience_is_bought_at_the_named_prices_and_the_screen_then_tells_the_next_ones()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], wallet["GEMS"], card.Xp) = (50_000, 900, 0));
        await player.Press("Upgrade");
        await player.See("You need more XP");
        await player.Pass(0.5);
        player.Picture("price");
        var buy = await player.Find<CurrencyAmountButtonComponent>(button => button.Name == "Buy");
        // The button's texts are read as numbers in the game's culture, thousands separators
        // included; whatever isn't a number becomes 0 and is dropped. What remains is gems first
        // and coins second, the order in which the amounts spent are compared below.
        var prices = Journey.TextsIn(buy).Select(text => int.TryParse(text, System.Globalization.NumberStyles.AllowThousands, Terms.Culture, out var price) ? price : 0).Where(price => price > 0).ToList();
        await player.Press("Buy");
        await WatchUpgrade(player);
        await player.Pass(1);
        player.Picture("after");
        var (wallet, next) = (Guest(player, id).Wallet, player.Get<PlayerManager>().UserFootballers[0].CardData);
        Assert.Equal(prices, [900 - wallet["GEMS"], 50_000 - wallet["COINS"]]);
        Assert.True(player.Sees(DataUtil.ToAmountText(wallet["COINS"])) && player.Sees(DataUtil.ToAmountText(player.Get<CardUpgradeService>().GetCost(next))));
    }

    [AvaloniaTheory]
    [InlineData("Upgrade", Key.Right)]
    [InlineData("Upgrade", Key.Escape)]
    [InlineData("Refill", Key.Right)]
    [InlineData("Refill", Key.Escape)]
    [InlineData("Heal", Key.Escape)]
    public async Task Nobody_is_offered_what_he_lacks_for_a_card_that_he_has_turned_away_from(string help, Key away)
    {
        await using var player = Journey.Start(name: $"{help}, then {away}");
        await Open(player, (wallet, card) =>
        {
            (wallet["COINS"], wallet["GEMS"], wallet["STAMINA_REFILL_BOOSTER"], wallet["INJURY_HEAL_BOOSTER"]) = (50_000, 900, 0, 0);
            (card.Xp, card.Stamina, card.StaminaAt) = (0, 30, player.Now);
            if (help == "Heal") card.Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2));
        });
        await player.Press(help switch { "Heal" => "InjuryOption", "Refill" => "StaminaOption", _ => "UpgradeOption" });
        // The answer that would lead to the offer is held back: the price for an upgrade, the
        // footballer for a refill or a heal. The player turns away meanwhile, and the answer
        // arrives when the block ends.
        using (player.Line.Hold(help == "Upgrade" ? "fastUpgradePrice" : "getFootballer"))
        {
            await player.Press(help);
            player.Key(away);
            await player.Pass(1);
        }
        await player.Pass(1);
        player.Picture();
        Assert.False(player.Sees("You need more"));
    }

    [AvaloniaTheory]
    [InlineData("UpgradeOption")]
    [InlineData("StaminaOption")]
    [InlineData("InjuryOption")]
    public async Task Who_presses_Enter_again_and_again_on_a_cards_page_buys_nothing(string option)
    {
        await using var player = Journey.Start(name: $"Enter at {option}");
        var id = await Open(player, (wallet, card) =>
        {
            (wallet["COINS"], wallet["GEMS"], wallet["STAMINA_REFILL_BOOSTER"], wallet["INJURY_HEAL_BOOSTER"]) = (50_000, 900, 0, 0);
            (card.Xp, card.Stamina, card.StaminaAt) = (0, 30, player.Now);
            if (option == "InjuryOption") card.Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2));
        });
        await player.Press(option);
        // Missing experience or a missing booster makes the page's button lead to an offer to buy,
        // and Enter pressed over and over must not accept it. The pauses of 1.2 seconds give the
        // screen time to change between two presses.
        for (var presses = 0; presses < 4; presses++)
        {
            await player.Pass(1.2);
            await player.Keys(Key.Enter);
        }
        await player.Pass(1);
        var guest = Guest(player, id);
        Assert.Equal((50_000, 900, 1), (guest.Wallet["COINS"], guest.Wallet["GEMS"], guest.Cards[0].Level));
    }

    [AvaloniaFact]
    public async Task The_next_card_rises_while_the_price_of_the_last_one_hangs()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored =>
        {
            stored.Wallet["COINS"] = 50_000;
            // Only "best" lacks experience, so its upgrade needs the price that is held to the end
            // of the method, while the next card can rise without asking for one.
            stored.Cards.ForEach(card => card.Xp = card.Id == "best" ? 0 : 7500);
        });
        await player.While(player.Go(EGameState.SquadCollection));
        await player.PressInList("best");
        await player.Press("UpgradeOption");
        using var hanging = player.Line.Hold("fastUpgradePrice");
        await player.Press("Upgrade");
        await player.Keys(Key.Right);
        await player.Press("Upgrade");
        await WatchUpgrade(player);
    }

    [AvaloniaFact]
    public async Task An_upgrade_that_is_pressed_twice_and_sent_twice_is_paid_once()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], card.Xp) = (1000, 7500));
        var price = player.Read().Select(text => int.TryParse(text, out var number) ? number : 0).Last(number => number > 0);
        // The server carries the upgrade out but its answer gets lost, so the game sends it again;
        // together with the double press, this could be paid more than once.
        player.Server!.Switches.LoseNextAnswers(1);

        await player.Press("Upgrade", times: 2);
        await WatchUpgrade(player);
        await player.Pass(1);

        Assert.Equal(2, Guest(player, id).Cards[0].Level);
        Assert.Equal(1000 - price, Guest(player, id).Wallet["COINS"]);
    }

    [AvaloniaTheory]
    [InlineData("Refill", BoosterPackShop.Stamina)]
    [InlineData("Heal", BoosterPackShop.Injury)]
    public async Task A_tired_or_injured_footballer_is_helped_with_a_booster_that_can_be_bought_on_the_spot(string help, string pack)
    {
        await using var player = Journey.Start(name: help);
        var id = await Open(player, (wallet, card) => MakeUnfit(wallet, card, boosters: 0, coins: 1));
        await player.Press(help == "Heal" ? "InjuryOption" : "StaminaOption");
        player.Picture(large: true);
        await player.Press(help);
        await player.See("You need more");
        await player.Press("Not now");
        Assert.Equal((30, 1), Read());

        await Reload(player, id, (wallet, card) => MakeUnfit(wallet, card, boosters: 0, coins: 900));
        var price = player.Get<ShopService>().GetBoosterPackByType(pack)!.Price;
        await player.Press(help);
        await player.See("You need more");
        player.Picture("missing");
        await player.Press("Get them");
        await player.NoLongerSee("You need more");
        // Buying only brings the booster: stamina is still 30 while the coins have gone down by
        // the price. It takes the next press to use it.
        Assert.Equal((30, 900 - price), Read());
        await player.Press(help);
        await player.See("Stamina 100%");
        player.Picture("fit", large: true);
        Assert.Equal((100, 900 - price), Read());

        await Reload(player, id, (wallet, card) => MakeUnfit(wallet, card, boosters: 1, coins: 900));
        await player.Press(help == "Heal" ? "InjuryOption" : "StaminaOption");
        await player.Press(help);
        await player.See("Stamina 100%");
        Assert.Equal((100, 900), Read());
        // he plays already: nobody has to make room for him
        Assert.Equal(CardInspectorMode.Stamina, (await player.Find<CardInspectorView>()).Mode);

        (int, int) Read() => ((int)Guest(player, id).Cards[0].Stamina, Guest(player, id).Wallet["COINS"]);

        // The chained assignment gives both boosters the same number. For Heal the injury runs
        // from an hour ago to two hours from now, so the card is injured at this moment; Refill
        // leaves the injury alone.
        void MakeUnfit(Dictionary<string, int> wallet, OwnedCard card, int boosters, int coins)
        {
            wallet["STAMINA_REFILL_BOOSTER"] = wallet["INJURY_HEAL_BOOSTER"] = boosters;
            wallet["COINS"] = coins;
            (card.Stamina, card.StaminaAt) = (30, player.Now);
            if (help == "Heal") card.Injury = new(player.Now.AddHours(-1), player.Now.AddHours(2));
        }
    }

    [AvaloniaFact]
    public async Task A_player_walks_through_his_cards_and_swipes_one_to_refill_it()
    {
        await using var player = Journey.Start();
        await Open(player, (_, card) => card.Stamina = 30);
        player.Key(Key.Right);
        await player.NoLongerSee("Stamina 30%");
        player.Key(Key.Left);
        await player.See("Stamina 30%");
        await player.Press("StaminaOption");

        // A drag of 100 is too short to count and leaves 30%, one of 250 refills, so the limit
        // lies between the two.
        await player.Drag("Card", 100);
        await player.Drop();
        await player.Pass(0.3);
        Assert.True(player.Sees("Stamina 30%"));

        await player.Drag("Card", 250);
        player.Picture("swipe", large: true);
        await player.Drop();
        await player.See("Stamina 100%");

        player.Key(Key.Escape);
        await player.SeeHome();
        await player.NoLongerSee("Stamina 100%");
    }

    [AvaloniaFact]
    public async Task Who_leafs_on_during_a_heal_is_not_led_away_from_what_he_looks_at()
    {
        await using var player = Journey.Start();
        await Open(player, (wallet, card) => (wallet["INJURY_HEAL_BOOSTER"], card.Injury) = (1, new(player.Now.AddHours(-1), player.Now.AddHours(2))));
        await player.Press("InjuryOption");
        var inspector = await player.Find<CardInspectorView>();
        // A finished heal otherwise switches the inspector to the stamina page. Here the answer
        // comes when another card is already shown on the upgrade page, and the mode must stay.
        using (player.Line.Hold("healInjury"))
        {
            await player.Press("Heal");
            player.Key(Key.Right);
            await player.Press("UpgradeOption");
        }
        // The booster being gone from the game's own wallet is the sign that the heal has been
        // taken in; checking the mode earlier would prove nothing.
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.InjuryHeal) == 0, "pay the booster");
        await player.Pass(1);
        Assert.Equal(CardInspectorMode.Upgrade, inspector.Mode);
    }

    [AvaloniaTheory]
    [InlineData("Upgrade", false)]
    [InlineData("Upgrade", true)]
    [InlineData("Heal", false)]
    [InlineData("Heal", true)]
    [InlineData("Heal", true, 0.8)]
    public async Task Home_shows_the_team_anew_after_one_of_its_cards_has_changed(string change, bool isInCardList, double late = 0)
    {
        await using var player = Journey.Start(name: $"Home after {change} {isInCardList} {late}");
        using var slow = player.Line.Slow(late);
        await player.SignInWithKnownEleven(stored =>
        {
            stored.Cards.RemoveAll(card => card.Id is "best" or "good" or "striker");
            var keeper = stored.Card("weak");
            // The with expression makes a copy, and keeper has to be set to it, as the values
            // below would otherwise go to the old object instead of the one in the list. The copy
            // becomes the known goalkeeper with the highest Overall.
            stored.Cards[0] = keeper = keeper with { Footballer = KnownEleven.Footballers.Where(one => one.Area == "GK").MaxBy(one => one.Overall)!.Id };
            (keeper.Xp, stored.Wallet["COINS"], stored.Wallet["INJURY_HEAL_BOOSTER"]) = (7500, 50_000, 1);
            if (change == "Heal") (keeper.Stamina, keeper.Injury) = (10, new(player.Now.AddHours(-1), player.Now.AddHours(2)));
        });
        // after a visit the game has the squad, and doesn't ask for it without a reason
        await player.OpenSquad();
        await player.While(player.Go(EGameState.MainMenu));
        var before = await ReadTeam();

        if (isInCardList)
        {
            await player.While(player.Go(EGameState.SquadCollection));
            await player.PressInList("weak");
        }
        else await player.PressFrontCard();
        await player.Press(change == "Heal" ? "InjuryOption" : "UpgradeOption");
        for (var times = change == "Heal" ? 1 : 3; times > 0; times--)
        {
            await player.Press(change);
            await (change == "Heal" ? player.See("Stamina 100%") : WatchUpgrade(player));
        }
        await player.Press("Close");
        await player.LeaveInspector();
        if (isInCardList) await player.While(player.Go(EGameState.MainMenu));

        var after = await ReadTeam();
        Assert.NotEqual(before, after);
        // The squads are now refreshed by force. Reading the same once more proves that home had
        // shown the complete new team by itself and not a half-updated one.
        player.Get<PlayerManager>().FlagAllPlayerSquadsToRefresh();
        (await player.SeeHome()).RefreshSelectedLeagueIfSquadNeedRefresh();
        Assert.Equal(after, await ReadTeam());

        async Task<string> ReadTeam()
        {
            // ReadyToPlay and the extra second keep the reading from catching a home that is still
            // filling. The result joins TeamDef with the texts of SquadRow, so a change in either
            // makes two readings differ.
            var home = await player.Find<HomeView>(view => view.ReadyToPlay);
            await player.Pass(1);
            return (await player.SeeHome()).Squad!.TeamDef + string.Join(' ', Journey.TextsIn(home.GetVisualDescendants().OfType<Avalonia.Controls.StackPanel>().Single(row => row.Name == "SquadRow")));
        }
    }

    /// <summary>
    /// Tier 0 still shows one pip; tiers 3 and 5 show as many pips as their number.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(0, 1)]
    [InlineData(3, 3)]
    [InlineData(5, 5)]
    public void The_icon_of_a_skill_counts_its_tier(int tier, int pips)
    {
        var icon = new SkillIcon();

        icon.SetSkill(new() { Tier = tier, LocKeyName = "" });

        Assert.Equal(pips, icon.FindControl<Panel>("Tiers")!.Children.Count(pip => pip.IsVisible));
    }

    /// <summary>Sees the card rise, and presses to go on.</summary>
    internal static async Task WatchUpgrade(Journey player, bool byKeys = false)
    {
        await player.See("Level up!");
        await player.Pass(0.6);
        player.Picture("level-up", large: true);
        await (byKeys ? player.Keys(Key.Enter) : player.Touch("Level up!"));
        await player.NoLongerSee("Level up!");
    }

    /// <summary>Opens the inspector with a new guest's first card, after the server has made it what the journey needs.</summary>
    /// <returns>The guest's id.</returns>
    static async Task<string> Open(Journey player, Action<Dictionary<string, int>, OwnedCard> prepare)
    {
        await player.SignIn();
        var id = Scope.Resolve<PlayerManager>().GetUserDetails()!.CoreId;
        // The guest is changed and loaded before the card list is read, so that cards[0] below
        // carries the prepared values.
        await Reload(player, id, prepare);
        await player.While(Scope.Resolve<CardUpgradeService>().FetchDiscountedCards());
        var cards = Scope.Resolve<PlayerManager>().UserFootballers;
        // Showing the view isn't awaited; the card's name on the screen tells that it has opened.
        // The view info gets the whole list, which lets the arrow keys walk to the other cards.
        Detached.Run(() => Scope.Resolve<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(cards[0]) { Cards = cards }));
        await player.See(cards[0].FullName);
        return id;
    }

    /// <summary>Changes the guest on the server and lets the game know.</summary>
    static async Task Reload(Journey player, string id, Action<Dictionary<string, int>, OwnedCard> prepare)
    {
        // prepare gets the first card the server has, and Open shows the first one the game has,
        // so the tests count on both lists starting with the same card.
        await player.Server!.Players.Change(id, guest => prepare(guest.Wallet, guest.Cards[0]));
        // The game keeps cards and wallet of its own, so both are loaded again; without this it
        // would go on with the old values.
        await player.While(Scope.Resolve<PlayerManager>().Initialize(force: true));
        await player.While(Scope.Resolve<PlayerManager>().RefreshPlayerWallet());
    }

    static Server.Players.Player Guest(Journey player, string id) => player.Server!.Players.Get(id);
}
