using Autofac;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;
using Velmora.Game;
using Velmora.Server;

namespace Velmora.Tests;

public class CardInspectorJourneys
{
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
            await player.See("Level up!");
            await player.Pass(0.6);
            player.Picture($"level-{level}", large: true);
            await player.Touch("Level up!");
            await player.NoLongerSee("Level up!");
            Assert.Equal(level, Guest(player, id).Cards[0].Level);
        }

        player.Picture("best", large: true);
        Assert.True(player.Sees("Well rested"));

        await player.Touch(player.Stage.GetVisualDescendants().OfType<PathIcon>().Last(icon => icon.DataContext is Game.Skill));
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
        await player.See("Level up!");
        await player.NoLongerSee("Level up!");
        await player.Pass(1);

        Assert.Equal(2, Guest(player, id).Cards[0].Level);
        Assert.Equal(1000 - price, Guest(player, id).Wallet["COINS"]);
    }

    [AvaloniaTheory]
    [InlineData(CardInspectorMode.Stamina, 1, 50, 50)]
    [InlineData(CardInspectorMode.Stamina, 0, 50, 46)]
    [InlineData(CardInspectorMode.Stamina, 0, 1, 1)]
    [InlineData(CardInspectorMode.Injury, 1, 50, 50)]
    [InlineData(CardInspectorMode.Injury, 0, 50, 42)]
    [InlineData(CardInspectorMode.Injury, 0, 1, 1)]
    public async Task A_tired_or_injured_footballer_is_helped_with_a_booster_or_with_gems(CardInspectorMode mode, int boosters, int gems, int gemsLeft)
    {
        var canPay = boosters > 0 || gemsLeft < gems;
        var (option, button) = mode == CardInspectorMode.Injury ? ("InjuryOption", "Heal") : ("StaminaOption", "Refill");
        await using var player = Journey.Start(name: $"{button}-{boosters}-{gems}");
        var id = await Open(player, (wallet, card) =>
        {
            wallet["STAMINA_REFILL_BOOSTER"] = wallet["INJURY_HEAL_BOOSTER"] = boosters;
            wallet["GEMS"] = gems;
            card.Stamina = 30;
            if (mode == CardInspectorMode.Injury) card.Injury = new(DateTimeOffset.UtcNow.AddHours(-1), DateTimeOffset.UtcNow.AddHours(2));
        });
        await player.Press(option);
        player.Picture(large: true);

        await player.Press(button);

        await player.See(canPay ? "Stamina 100%" : "You need more");
        player.Picture("after", large: true);
        var guest = Guest(player, id);
        Assert.Equal((canPay ? 100 : 30, gemsLeft), ((int)guest.Cards[0].Stamina, guest.Wallet["GEMS"]));
        Assert.Equal(0, guest.Wallet["STAMINA_REFILL_BOOSTER"] * guest.Wallet["INJURY_HEAL_BOOSTER"]);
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

    /// <summary>Opens the inspector with a new guest's first card, after the server has made it what the journey needs.</summary>
    /// <returns>The guest's id.</returns>
    static async Task<string> Open(Journey player, Action<Dictionary<string, int>, OwnedCard> prepare)
    {
        await player.SignIn();
        var scope = GameStateUtils.VelmoraGameStateService!.CurrentState!.Container;
        var store = scope.Resolve<PlayerManager>();
        var id = store.GetUserDetails()!.CoreId;
        await player.Server!.Players.Change(id, guest => prepare(guest.Wallet, guest.Cards[0]));
        await player.While(store.Initialize(force: true));
        await player.While(scope.Resolve<CardUpgradeService>().FetchDiscountedCards());
        var cards = store.UserFootballers;
        Detached.Run(() => scope.Resolve<IViewService>().ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(cards[0]) { Cards = cards }));
        await player.See(cards[0].FullName);
        return id;
    }

    static Server.Player Guest(Journey player, string id) => player.Server!.Players.Get(id);
}
