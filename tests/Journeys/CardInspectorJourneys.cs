using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Server;
using Velmora.Server.Players;

namespace Velmora.Tests;

public class CardInspectorJourneys
{
    static ILifetimeScope Scope => GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;

    [AvaloniaFact]
    public async Task A_guest_upgrades_a_card_from_the_first_level_to_the_last()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], card.Xp) = (50_000, 7500));
        await player.Pass(0.5);
        player.Picture(large: true);

        for (var level = 2; level <= 5; level++)
        {
            await player.Press("Upgrade");
            if (level == 5)
            {
                await player.See("Choose a skill");
                await player.Press("Right");
                player.Picture("skills", large: true);
                await player.Press("Confirm");
            }
            await WatchUpgrade(player);
            Assert.Equal(level, Guest(player, id).Cards[0].Level);
        }

        player.Picture("best", large: true);
        Assert.True(player.Sees("Well rested"));

        await player.Touch(player.Stage.GetVisualDescendants().OfType<PathIcon>().Last(icon => icon.DataContext is Game.Backend.Skill));
        await player.See("Got it");
        player.Picture("skill", large: true);
        await player.Press("Got it");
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
        await player.NoLongerSee("That didn't work");
        Assert.Equal(1, Guest(player, id).Cards[0].Level);

        // the coins went elsewhere meanwhile
        await player.Server.Players.Change(id, guest => guest.Wallet["COINS"] = 0);
        await player.Press("Upgrade");
        await player.See("That didn't work");
        Assert.Equal(1, Guest(player, id).Cards[0].Level);
    }

    [AvaloniaFact]
    public async Task An_upgrade_that_is_pressed_twice_and_sent_twice_is_paid_once()
    {
        await using var player = Journey.Start();
        var id = await Open(player, (wallet, card) => (wallet["COINS"], card.Xp) = (1000, 7500));
        var price = player.Read().Select(text => int.TryParse(text, out var number) ? number : 0).Last(number => number > 0);
        player.Server!.Switches.LoseNextAnswers(1);

        await player.Press("Upgrade", times: 2);
        await WatchUpgrade(player);
        await player.Pass(1);

        Assert.Equal(2, Guest(player, id).Cards[0].Level);
        Assert.Equal(1000 - price, Guest(player, id).Wallet["COINS"]);
    }

    [AvaloniaTheory]
    [InlineData("Refill", 4)]
    [InlineData("Heal", 8)]
    public async Task A_tired_or_injured_footballer_is_helped_with_a_booster_or_with_gems(string help, int price)
    {
        await using var player = Journey.Start(name: help);
        var id = await Open(player, (wallet, card) => MakeUnfit(wallet, card, boosters: 0, gems: 1));
        await player.Press(help == "Heal" ? "InjuryOption" : "StaminaOption");
        player.Picture(large: true);
        await player.Press(help);
        await player.See("You need more");
        Assert.Equal((30, 1), Read());

        await Reload(player, id, (wallet, card) => MakeUnfit(wallet, card, boosters: 0, gems: 50));
        await player.Press(help);
        await player.See("Stamina 100%");
        await player.See((50 - price).ToString());
        player.Picture("fit", large: true);
        Assert.Equal((100, 50 - price), Read());

        await Reload(player, id, (wallet, card) => MakeUnfit(wallet, card, boosters: 1, gems: 50));
        await player.Press(help == "Heal" ? "InjuryOption" : "StaminaOption");
        await player.Press(help);
        await player.See("Stamina 100%");
        Assert.Equal((100, 50), Read());

        (int, int) Read() => ((int)Guest(player, id).Cards[0].Stamina, Guest(player, id).Wallet["GEMS"]);

        void MakeUnfit(Dictionary<string, int> wallet, OwnedCard card, int boosters, int gems)
        {
            wallet["STAMINA_REFILL_BOOSTER"] = wallet["INJURY_HEAL_BOOSTER"] = boosters;
            wallet["GEMS"] = gems;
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

        await player.Drag("Card", 100);
        await player.Drop();
        await player.Pass(0.3);
        Assert.True(player.Sees("Stamina 30%"));

        await player.Drag("Card", 250);
        player.Picture("swipe", large: true);
        await player.Drop();
        await player.See("Stamina 100%");

        player.Key(Key.Escape);
        await player.See("All cards");
        await player.NoLongerSee("Stamina 100%");
    }

    /// <summary>Sees the card rise, and presses to go on.</summary>
    internal static async Task WatchUpgrade(Journey player)
    {
        await player.See("Level up!");
        await player.Pass(0.6);
        player.Picture("level-up", large: true);
        await player.Touch("Level up!");
        await player.NoLongerSee("Level up!");
    }

    /// <summary>Opens the inspector with a new guest's first card, after the server has made it what the journey needs.</summary>
    /// <returns>The guest's id.</returns>
    static async Task<string> Open(Journey player, Action<Dictionary<string, int>, OwnedCard> prepare)
    {
        await player.SignIn();
        var id = Scope.Resolve<PlayerManager>().GetUserDetails()!.CoreId;
        await Reload(player, id, prepare);
        await player.While(Scope.Resolve<CardUpgradeService>().FetchDiscountedCards());
        var cards = Scope.Resolve<PlayerManager>().UserFootballers;
        Detached.Run(() => Scope.Resolve<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(cards[0]) { Cards = cards }));
        await player.See(cards[0].FullName);
        return id;
    }

    /// <summary>Changes the guest on the server and lets the game know.</summary>
    static async Task Reload(Journey player, string id, Action<Dictionary<string, int>, OwnedCard> prepare)
    {
        await player.Server!.Players.Change(id, guest => prepare(guest.Wallet, guest.Cards[0]));
        await player.While(Scope.Resolve<PlayerManager>().Initialize(force: true));
        await player.While(Scope.Resolve<PlayerManager>().RefreshPlayerWallet());
    }

    static Server.Players.Player Guest(Journey player, string id) => player.Server!.Players.Get(id);
}
