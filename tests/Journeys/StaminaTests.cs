/*
 * Checks StaminaService against the server's data without opening a screen. Begin, inherited from
 * OwnedCardTests, sets up player and card and must come first; after it Footballer gives the
 * game's view of the card and Owned the stored one, and the tests compare the two.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server;

namespace Velmora.Tests;

public sealed class StaminaTests : OwnedCardTests
{
    StaminaService Care => Machine.Get<StaminaService>();

    /// <summary>
    /// A booster is preferred, 20 gems are enough for refill and healing together, and with neither
    /// the choice falls back to a booster price that can't be paid, so both calls return false.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(1, 20, "BOOSTER", true)]
    [InlineData(0, 20, "GEMS", true)]
    [InlineData(0, 0, "BOOSTER", false)]
    public async Task A_footballer_gets_fit_for_a_booster_or_for_gems_or_not_at_all(int boosters, int gems, string currency, bool isDone)
    {
        await Begin((player, card) =>
        {
            card.Stamina = 10;
            // Stamina is reckoned from this moment, so no earlier time counts as rest and the card
            // starts at 10.
            card.StaminaAt = DateTimeOffset.UtcNow;
            card.Injury = new(DateTimeOffset.UtcNow.AddHours(-1), DateTimeOffset.UtcNow.AddHours(1));
            (player.Wallet["STAMINA_REFILL_BOOSTER"], player.Wallet["INJURY_HEAL_BOOSTER"], player.Wallet["GEMS"]) = (boosters, boosters, gems);
        });
        var refill = Care.ChoosePrice(Footballer.StaminaRefillPrices)!;
        var heal = Care.ChoosePrice(Footballer.Statuses!.Injury!.HealPrices)!;
        Assert.EndsWith(currency, refill.Currency);
        Assert.EndsWith(currency, heal.Currency);

        Assert.Equal(isDone, await Care.ProcessRefillIndividualStamina(Footballer, refill));
        Assert.Equal((isDone, isDone), (Footballer.Stamina == 100, Owned.Stamina == 100));
        Assert.Equal(isDone, await Care.ProcessHealInjury(Footballer, heal));
        Assert.Equal((isDone, isDone), (Footballer.Statuses.Injury == null, Owned.Injury == null));
    }

    [AvaloniaFact]
    public async Task A_whole_squad_gets_fit()
    {
        await Begin((player, card) =>
        {
            card.Stamina = 10;
            card.StaminaAt = DateTimeOffset.UtcNow;
            player.Wallet["STAMINA_REFILL_BOOSTER"] = 2;
        });
        var squad = Player.GetPlayerSquad()!;

        Assert.True(await Care.ProcessRefillTeamStamina(squad, Care.ChoosePrice(squad.StaminaRefillPrices)!));

        // One team refill uses up both boosters and lifts the team's figure, the game's card and
        // the stored card alike.
        Assert.Equal((100, 100, 100, 0), (squad.TeamStamina, Footballer.Stamina, Owned.Stamina, Player.GetUserUserCurrency(CurrencyType.StaminaRefill)));
    }

    [AvaloniaFact]
    public async Task A_refill_that_the_server_refuses_leaves_the_footballer_tired()
    {
        await Begin((player, card) =>
        {
            card.Stamina = 10;
            card.StaminaAt = DateTimeOffset.UtcNow;
            player.Wallet["GEMS"] = 100;
        });
        // Emptied behind the game's back: it still believes in 100 gems and sends the request,
        // which the server then turns down.
        await Server.Players.Change(Player.GetUserDetails()!.CoreId, player => player.Wallet["GEMS"] = 0);

        Assert.False(await Care.ProcessRefillIndividualStamina(Footballer, new StaminaRefillPrice { Price = 4, Currency = "GEMS" }));

        // Leaves room for the little that the footballer recovers by himself during the test.
        Assert.True(Footballer.Stamina < 20);
    }
}
