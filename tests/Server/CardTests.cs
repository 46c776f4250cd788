/*
 * Upgrades, heals and refreshes cards through the game's queries and compares the answers with the
 * player the server holds. Prepared makes a guest with plenty of coins and sets up the first card,
 * and Card looks that card up again after each step. Prices and balances are checked as
 * differences, so a test must read the balance before the paid step.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Players;

namespace Velmora.Tests;

public class CardTests
{
    const string Upgrade = "mutation UserCardUpgradeMutation ($input:UpgradeUserCardInput!) { cards { upgrade(input: $input) { cardName skills { level xp } } } }";

    [Fact]
    public async Task AnUpgradeWhoseAnswerWasLostPaysOnce()
    {
        await using var server = await TestServer.StartAsync();
        // Enough xp for two upgrades, as the one with request id a2 below reaches level 3 without
        // any being added.
        var (player, card) = await Prepared(server, card => card.Xp = 5000);
        var before = server.Player(player).Amount("COINS");
        var request = new { input = new { userCardId = card, skillSelectionId = (string?)null } };

        // The upgrade is done but its answer never arrives. The restart then means that the
        // finished request must be remembered beyond the running server.
        server.Switches.LoseNextAnswers(1);
        await Assert.ThrowsAsync<HttpRequestException>(() => server.Ask(Upgrade, request, ("X-Request-Id", "a1")));
        await server.Restart();
        var again = await server.Ask(Upgrade, request, ("X-Request-Id", "a1"));

        // Level 2 and not 3: the repeated id brings back the first result instead of upgrading
        // again.
        Assert.Equal(2, (int)again["data"]!["cards"]!["upgrade"]!["skills"]!["level"]!);
        Assert.Equal(2, Card(server, player, card).Level);
        Assert.InRange(before - server.Player(player).Amount("COINS"), 1, 250);
        // The same body under a new id is a new upgrade.
        await server.Ask(Upgrade, request, ("X-Request-Id", "a2"));
        Assert.Equal(3, Card(server, player, card).Level);
    }

    [Fact]
    public async Task TheLastLevelAsksForOneOfTwoSkills()
    {
        await using var server = await TestServer.StartAsync();
        var (player, card) = await Prepared(server, card => card.Xp = 7500);
        // The card starts at level 1, and the three rounds reach levels 2, 3 and 4 with no skill
        // chosen. Only the step to 5 needs a choice.
        for (var level = 2; level < 5; level++)
            Assert.Null(TestServer.Refusal(await server.Ask(Upgrade, new { input = new { userCardId = card } })));
        var options = (await server.Ask("query Cards ($input: String!) { footballers { getFootballer(footballerId : $input) { cardData { skills { skills { level availableSkills { id } } } } } } }", new { input = card }))
            ["data"]!["footballers"]!["getFootballer"]!["cardData"]!["skills"]!["skills"]!.AsArray();
        // One entry per level: nothing to choose at the first, a single skill at the next three,
        // two at the last.
        Assert.Equal([0, 1, 1, 1, 2], options.Select(option => option!["availableSkills"]!.AsArray().Count));

        // No choice, a skill that doesn't exist, and a real skill that belongs to level 2 are all
        // refused.
        foreach (var wrong in new[] { null, "captain's armband", (string)options[1]!["availableSkills"]![0]!["id"]! })
            Assert.NotNull(TestServer.Refusal(await server.Ask(Upgrade, new { input = new { userCardId = card, skillSelectionId = wrong } })));
        // The second of the two, so that a server which simply took the first would be caught.
        var chosen = (string)options[4]!["availableSkills"]![1]!["id"]!;
        await server.Ask(Upgrade, new { input = new { userCardId = card, skillSelectionId = chosen } });

        Assert.Equal(5, Card(server, player, card).Level);
        Assert.Equal(chosen, Card(server, player, card).Skills[^1]);
        // There is no level after 5, so even a valid skill is refused.
        Assert.NotNull(TestServer.Refusal(await server.Ask(Upgrade, new { input = new { userCardId = card, skillSelectionId = chosen } })));
    }

    [Fact]
    public async Task AFastUpgradeCostsWhatTheServerSays()
    {
        await using var server = await TestServer.StartAsync();
        var (player, card) = await Prepared(server, card => card.Xp = 0);
        var price = (await server.Ask("query fastupgradeprice ($input: UserCardInput!) { cards { fastUpgradePrice(input : $input) { fastTrackCurrency coins gems } } }", new { input = new { userCardId = card } }))
            ["data"]!["cards"]!["fastUpgradePrice"]!.AsObject();
        Assert.Equal(16, (int)price["gems"]!);

        // A copy, because the price as the server gave it is needed unchanged for the upgrade that
        // succeeds.
        var cheap = (JsonObject)price.DeepClone();
        cheap["gems"] = 0;
        // Without a fast track the upgrade is an ordinary one, which a card with no xp can't have.
        foreach (var wrong in new[] { cheap, null })
            Assert.NotNull(TestServer.Refusal(await server.Ask(Upgrade, new { input = new { userCardId = card, fastTrackUpgrade = wrong } })));
        // Read after the refusals, so the difference of 16 belongs to the accepted upgrade alone.
        var gems = server.Player(player).Amount("GEMS");
        Assert.Null(TestServer.Refusal(await server.Ask(Upgrade, new { input = new { userCardId = card, fastTrackUpgrade = price } })));
        Assert.Equal(gems - 16, server.Player(player).Amount("GEMS"));
    }

    [Fact]
    public async Task TiredAndInjuredCardsRecoverForAPriceOrWithTime()
    {
        await using var server = await TestServer.StartAsync();
        var now = server.Clock.GetUtcNow();
        var (player, card) = await Prepared(server, card =>
        {
            card.Stamina = 40;
            // The clock stands still until the stamina check at the end, so only a paid heal can
            // end the injury before that.
            card.Injury = new(now, now.AddHours(5));
        });
        await server.Change(player, p => p.Wallet["INJURY_HEAL_BOOSTER"] = 0);
        Assert.False(await Heal("INJURY_HEAL_BOOSTER"));
        Assert.NotNull(Card(server, player, card).Injury);
        Assert.True(await Heal("GEMS"));
        // The injury is gone already, so there is nothing left to pay for.
        Assert.False(await Heal("GEMS"));
        Assert.Null(Card(server, player, card).Injury);

        await server.Change(player, p => p.Cards.ForEach(c => c.Stamina = 40));
        // The first refill names one card and the second names none. Together they use up the
        // boosters the player has.
        Assert.True(await Refill("STAMINA_REFILL_BOOSTER", card));
        Assert.True(await Refill("STAMINA_REFILL_BOOSTER"));
        Assert.Equal(0, server.Player(player).Amount("STAMINA_REFILL_BOOSTER"));
        // The cards are tired again, so the refusal comes from the missing booster and not from
        // cards that need no refill.
        await server.Change(player, p => p.Cards.ForEach(c => c.Stamina = 40));
        Assert.False(await Refill("STAMINA_REFILL_BOOSTER"));
        server.Clock.Turn(TimeSpan.FromHours(2));
        // Every card was set to 40, so the team's figure moves as one card's does: 16 points in
        // two hours, from 40 to 56.
        Assert.Equal(56, (int)(await server.Ask("query Squads { squads { userSquads { teamStamina } } }"))["data"]!["squads"]!["userSquads"]![0]!["teamStamina"]!);

        async Task<bool> Heal(string currency) =>
            (bool)(await server.Ask("mutation Footballers($input:HealInjuryInput!) { footballers { healInjury(input:$input) { isSuccess } } }", new { input = new { currencyType = currency, footballerId = card } }))
                ["data"]!["footballers"]!["healInjury"]!["isSuccess"]!;

        async Task<bool> Refill(string currency, params string[] cards) =>
            (bool)(await server.Ask("mutation Squads($input:RefillStaminaInput!) { squads { refillStamina(input:$input) { isSuccess } } }",
                new { input = new { squadId = server.Player(player).Squads[0].Id, currencyType = currency, footballerIds = cards } }))["data"]!["squads"]!["refillStamina"]!["isSuccess"]!;
    }

    static OwnedCard Card(TestServer server, string player, string card) => server.Player(player).Cards.First(c => c.Id == card);

    /// <summary>A rich player whose first card is prepared: a common one, so that prices are the plain ones.</summary>
    static async Task<(string Player, string Card)> Prepared(TestServer server, Action<OwnedCard> prepare)
    {
        var id = await server.PlayAsGuest();
        await server.Change(id, player =>
        {
            player.Earn("COINS", 50_000);
            prepare(player.Cards[0]);
        });
        return (id, server.Player(id).Cards[0].Id);
    }
}
