/*
 * Covers the tutorial through GraphQL: its one-time gifts, its end, and the script and matches a
 * newcomer sees. Tests that need a gift or a finished tutorial turn on Switches.Tutorial before
 * they sign a guest in, then send requests as that guest and read the result from the stored
 * player. What should happen once is asked for twice, with something changed in between that would
 * give a second payment away.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Players;

namespace Velmora.Tests;

public class TutorialGiftTests
{
    [Fact]
    public async Task The_refills_are_given_once_and_the_details_tell_when()
    {
        await using var test = await TestServer.StartAsync();
        test.Switches.Tutorial = true;
        var id = await test.PlayAsGuest();
        var (before, then) = (test.Player(id).Amount(Currency.Stamina), test.Clock.GetUtcNow());

        await Grant(test, "STAMINA_REFILL");
        // Five minutes pass so that a second grant, if it counted, would leave a later time than
        // the first.
        test.Clock.Turn(TimeSpan.FromMinutes(5));
        // The repeat isn't refused, it just gives nothing: stamina ends at 10 more, not 20.
        Assert.Null(TestServer.Refusal(await Grant(test, "STAMINA_REFILL")));

        var details = (await test.Ask("query { user { userDetails { ftueStaminaTutorialCompletedAt ftueCardSkillsTutorialCompletedAt } } }"))["data"]!["user"]!["userDetails"]!;
        Assert.Equal(before + 10, test.Player(id).Amount(Currency.Stamina));
        Assert.Equal(then, (DateTimeOffset?)details["ftueStaminaTutorialCompletedAt"]);
        Assert.Null(details["ftueCardSkillsTutorialCompletedAt"]);
        // An unknown type is refused, in contrast to a repeated one.
        Assert.NotNull(TestServer.Refusal(await Grant(test, "GEMS")));
    }

    [Fact]
    public async Task The_gift_pays_one_upgrade_in_the_leagues_eleven_for_a_player_who_has_nothing()
    {
        await using var test = await TestServer.StartAsync();
        test.Switches.Tutorial = true;
        var id = await test.PlayAsGuest();
        // The other gift is taken first, to show that the two are counted apart.
        await Grant(test, "STAMINA_REFILL");
        // Clears coins and experience, so whatever is there afterwards came from the gift, apart
        // from the 100 given to the last card.
        await test.Change(id, player =>
        {
            player.Wallet["COINS"] = 0;
            player.Cards.ForEach(card => card.Xp = 0);
            // only reserves play in the league, and one has learned more than the others
            player.Cards[^1].Xp = 100;
            player.Squads.Last(squad => squad.League is not null).Roster = [.. player.Cards[^6..].Select(card => new SquadPlace(card.Id, "ST", 0.1, 0))];
        });

        // Granted twice; the figures below are those of one gift.
        await Grant(test, "CARD_SKILL_UPGRADE");
        await Grant(test, "CARD_SKILL_UPGRADE");

        var player = test.Player(id);
        // The gift picks the card that has learned most, which goes from 100 to 400 experience,
        // and the player gets 250 coins. Single throws if any other card has gained experience, so
        // it also shows that the rest were left alone.
        Assert.Equal((player.Cards[^1].Id, 400, 250), player.Cards.Where(card => card.Xp > 0).Select(card => (card.Id, card.Xp, player.Amount("COINS"))).Single());
    }

    [Fact]
    public async Task The_tutorials_end_rests_the_club_once()
    {
        await using var test = await TestServer.StartAsync();
        test.Switches.Tutorial = true;
        var id = await test.PlayAsGuest();
        // Each round tires the cards to 40 and ends the tutorial. The first end brings them to
        // 100; the second does nothing, so they stay at 40.
        foreach (var rested in new[] { 100, 40 })
        {
            // StaminaAt is set to the clock's time, so no rest from earlier hours can blur the
            // result.
            await test.Change(id, player => player.Cards.ForEach(card => (card.Stamina, card.StaminaAt) = (40, test.Clock.GetUtcNow())));
            await test.Ask("mutation { user { completeFtue } }");
            Assert.All(test.Player(id).Cards, card => Assert.Equal(rested, card.Stamina));
        }
    }

    [Fact]
    public async Task Stars_and_script_come_without_a_token_but_only_a_player_can_finish_a_match_and_only_a_known_one()
    {
        await using var test = await TestServer.StartAsync();
        // These requests go out before any guest signs in, since afterwards Ask speaks for him.
        var stars = await test.Ask("query { cards { pickStarCardChoices { cards { name } } } }");
        var script = await test.Ask("""query { user { initFtue(userLanguage: "de") { token ftueData { matches { ftueMatchId } } } } }""");
        var match = (string)script["data"]!["user"]!["initFtue"]!["ftueData"]!["matches"]![0]!["ftueMatchId"]!;

        Assert.Equal(3, stars["data"]!["cards"]!["pickStarCardChoices"]!["cards"]!.AsArray().Select(star => (string?)star!["name"]).Distinct().Count());
        // The match id is real, so only the missing player can be the reason for this answer.
        Assert.Equal("unauthenticated", TestServer.Code(await Finish(match)));
        test.Switches.Tutorial = true;
        var id = await test.PlayAsGuest();
        Assert.NotNull(TestServer.Refusal(await Finish("unknown")));
        Assert.Equal("""{"homeScore":2,"awayScore":1}""", (await Finish(match))["data"]!["matches"]!["completeFtueMatch"]!["ftueMatch"]!.ToJsonString());
        // Only the known match is on record; the refused one left no trace.
        Assert.Equal([match], test.Player(id).Tutorial.Matches);

        Task<JsonNode> Finish(string ftueMatchId) =>
            test.Ask("mutation($input: Input!) { matches { completeFtueMatch(input: $input) { ftueMatch { homeScore awayScore } } } }", new { input = new { ftueMatchId } });
    }

    /// <summary>
    /// A missing language and one that looks like a path still get a script. The third case uses a
    /// plain language, so its refusal can only come from the empty eleven.
    /// </summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData("../xx", false)]
    [InlineData("en", true)]
    public async Task The_script_comes_in_any_language_but_not_for_an_empty_eleven(string? language, bool isEmpty)
    {
        await using var test = await TestServer.StartAsync();
        var id = await test.PlayAsGuest();
        // Keeps the places and takes the cards out of them.
        if (isEmpty) await test.Change(id, player => player.DivisionSquad().Roster = [.. player.DivisionSquad().Roster.Select(place => place with { Card = null })]);

        var script = await test.Ask("query($language: String) { user { initFtue(userLanguage: $language) { ftueData { matches { narrativeData { minute } } } } } }", new { language });

        Assert.Equal(isEmpty, TestServer.Refusal(script) != null);
        // A refusal is an orderly answer; no case may end in an unexpected fault on the server.
        Assert.Empty(test.Faults);
    }

    static Task<JsonNode> Grant(TestServer test, string type) =>
        test.Ask("mutation($type: FtueTutorialType!) { user { dropCurrencyForFtueTutorial(ftueTutorialType: $type) } }", new { type });
}
