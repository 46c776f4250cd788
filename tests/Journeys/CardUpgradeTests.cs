/*
 * Checks the upgrade of a card at the service itself, without pressing through the screens. Begin
 * has to come first: it hands out experience and coins and fetches the discounts, and the tests
 * then call StartUpgrade with a way to pay and a function that picks one of two skills. Afterwards
 * they compare the level of Card with that of Owned, so that an upgrade known to one of them alone
 * fails.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public sealed class CardUpgradeTests : OwnedCardTests
{
    readonly Panel _screen = new() { IsVisible = false }; // what is not seen takes no time

    CardUpgradeService Upgrades => Machine.Get<CardUpgradeService>();

    [AvaloniaFact]
    public async Task A_card_climbs_to_the_last_level_where_the_player_picks_a_skill()
    {
        await Begin(xp: 7500, coins: 100_000);

        // Starts at level 1, so four upgrades lead to level 5.
        for (var level = 2; level <= 5; level++)
        {
            // Both are read before the upgrade, because the price asked afterwards is that of the
            // next level.
            var (coins, cost) = (Player.GetUserUserCurrency(CurrencyType.COINS), Upgrades.GetCost(Card));
            Assert.True(await Upgrades.CanCardBeUpgraded(Card, () => { }));
            Assert.True(await Upgrades.StartUpgrade(Footballer, EUpgradePayment.Coins, _screen, (_, right) => Task.FromResult(right)));

            await Player.RefreshPlayerWallet();
            Assert.Equal((level, level, coins - cost), (Card.Level, Owned.Level, Player.GetUserUserCurrency(CurrencyType.COINS)));
        }

        // The picker above took the right-hand skill, which is the second of the two on offer,
        // hence index 1.
        Assert.Equal(Card.SkillStats.Skills![4].SkillAvailables[1].Id, Owned.Skills[^1]);
        Assert.Empty(_screen.Children);
    }

    [AvaloniaFact]
    public async Task An_upgrade_whose_answer_got_lost_is_neither_denied_nor_paid_twice()
    {
        await Begin(xp: 400, coins: 1000);
        Machine.LostAnswers = "UserCardUpgradeMutation";

        Assert.True(await Upgrades.StartUpgrade(Footballer, EUpgradePayment.Coins, _screen, Pick));

        // Level 2 on both sides: level 1 would mean the upgrade was denied, level 3 that it was
        // made twice.
        Assert.Equal((2, 2), (Card.Level, Owned.Level));
    }

    [AvaloniaFact]
    public async Task A_card_that_was_fetched_anew_while_it_rose_has_risen_too()
    {
        await Begin(xp: 7500, coins: 50_000);
        var pressed = Footballer;
        // Holding both answers fixes their order. The reserve arrives first and replaces the card
        // objects, and only then does the upgrade end, for a card object that the client no longer
        // keeps.
        var (reserve, upgrade) = (Machine.Line.Hold("query User { footballers { userFootballers"), Machine.Line.Hold("UserCardUpgradeMutation"));
        var refresh = Player.RefreshPlayerReserve();
        var rising = Upgrades.StartUpgrade(pressed, EUpgradePayment.Coins, _screen, Pick);
        await Task.Delay(500);
        reserve.Dispose();
        await refresh;
        upgrade.Dispose();
        Assert.True(await rising);

        var stored = Player.GetFootballerById(pressed.FootballerId)!;
        Assert.NotSame(pressed, stored);
        // The new object has to rise as well as the one that was pressed, which a screen may still
        // be showing.
        Assert.Equal((2, 2, 2), (Owned.Level, stored.CardData.Level, pressed.CardData.Level));
    }

    [AvaloniaFact]
    public async Task A_refused_upgrade_changes_nothing_and_is_not_told_as_done()
    {
        await Begin(xp: 400, coins: 0);
        var told = 0;
        Machine.Get<Bus>().Subscribe<UpgradeCompleted>(_ => told++);

        Assert.False(await Upgrades.StartUpgrade(Footballer, EUpgradePayment.Coins, _screen, Pick));

        Assert.Equal((1, 1, 0), (Card.Level, Owned.Level, told));
        Assert.Empty(_screen.Children);
    }

    [AvaloniaFact]
    public async Task Discounts_are_the_price_that_the_server_takes()
    {
        await Begin(xp: 400, coins: 10_000);
        var discounts = Upgrades.GetDiscountedSquad(Player.GetPlayerSquad()!.Id)!;
        Footballer = Player.GetFootballerByCardId(discounts.DiscountedCardUpgrades[0].UserCardId)!;
        AssertDiscount();
        Assert.True(await Upgrades.StartUpgrade(Footballer, EUpgradePayment.Coins, _screen, Pick));
        AssertDiscount();

        // With 25 percent off, a price of 200 becomes 200 * 75 / 100 = 150. It is checked again
        // after the upgrade, when the card asks for the price of its next level.
        void AssertDiscount() => Assert.Equal(Card.SkillStats.UpgradeRequirements!.Coin * (100 - discounts.DiscountedPercent) / 100, Upgrades.GetCost(Card));
    }

    static Task<Skill> Pick(Skill left, Skill right) => Task.FromResult(left);

    /// <summary>
    /// The panel gets a window before any upgrade draws on it, and the discounts are fetched last,
    /// once there is a player to fetch them for.
    /// </summary>
    async Task Begin(int xp, int coins, int gems = 0)
    {
        new Window { Content = _screen }.Show();
        await Begin((player, _) =>
        {
            player.Cards.ForEach(card => card.Xp = xp);
            (player.Wallet["COINS"], player.Wallet["GEMS"]) = (coins, gems);
        });
        await Upgrades.FetchDiscountedCards();
    }
}
