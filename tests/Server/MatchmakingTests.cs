/*
 * Checks whom a search brings together and what it lets a player see. A twin, added through
 * TestMatch, stands for a real opponent; neighbours from the Neighbourhood service fill in
 * otherwise. The tests play or find matches, then compare the stored opponent, the readable squad
 * and the stored players. Each starts its own server, so a twin or a changed roster does not reach
 * another test. Read fetches a squad's club and cards in one request and is used both where access
 * is refused and where it is granted.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Neighbours;
using Velmora.Server.Squads;

namespace Velmora.Tests;

public class MatchmakingTests
{
    [Fact]
    public async Task ARealPlayerComesFirstNotTwiceInARowAndLosesNothing()
    {
        await using var server = await TestServer.StartAsync();
        // Both halves injure an opposing card, so any effect of the match on the twin's stored
        // cards would show in the comparison below.
        server.Switches.Match.FirstHalf = server.Switches.Match.SecondHalf = [new(MomentKind.Injury, Home: false)];
        var player = await server.PlayAsGuest();
        var twin = await TestMatch.AddTwin(server, player);
        // The cards are listed beside the player so that they take part in the comparison whether
        // or not the player's own text includes them.
        string Stored() => JsonSerializer.Serialize(new object[] { server.Player(twin), server.Player(twin).Cards });
        var before = Stored();

        List<bool> metTwin = [];
        for (var i = 0; i < 3; i++)
        {
            using var match = await TestMatch.Play(server, player);
            metTwin.Add(match.Stored.Opponent.Id == twin);
            // the dozen nearest neighbours to choose from can lie some points away
            Assert.InRange(match.Stored.Handicap, -8, 8);
        }

        // The twin is met first, left out right after, and met again in the third match.
        Assert.Equal([true, false, true], metTwin);
        Assert.Equal(before, Stored());
    }

    [Fact]
    public async Task OnlyAnOpponentsElevenCanBeRead()
    {
        await using var server = await TestServer.StartAsync();
        var player = await server.PlayAsGuest();
        var twin = server.Player(await TestMatch.AddTwin(server, player));
        // Tires and injures one of the twin's starters. The reader must still see him with stamina
        // 100 and no injury, so the twin's true condition stays hidden.
        await server.Change(twin.Id, other => (other.Cards[3].Stamina, other.Cards[3].Injury) = (5, new(default, DateTimeOffset.MaxValue)));
        // Before the two have been matched, the twin's squad cannot be read.
        Assert.NotNull(TestServer.Refusal(await Read(server, twin.Squads[0].Id)));

        using var match = await TestMatch.Find(server, player);

        var read = (await Read(server, match.OpponentSquad))["data"]!;
        Assert.Equal(twin.Club.Name, (string?)read["squads"]!["getSquad"]!["squadClubInfo"]!["name"]);
        // In this kind of string two closing braces in a row would end an inserted value. The
        // space keeps them apart and is removed afterwards.
        Assert.Equal(twin.Cards[..11].Select(card => $$"""{"id":"{{card.Id}}","stamina":100,"statuses":{} }""".Replace(" ", "")), read["footballers"]!["getFootballers"]!.AsArray().Select(card => card!.ToJsonString()));
        // Having met the twin opens his eleven to reading and no more: a single card, upgrade
        // offers and changes to the squad stay refused.
        foreach (var document in new[]
        {
            "query($card:String!) { footballers { getFootballer(footballerId: $card) { id } } }",
            "query($squad:String!) { squads { discountedCardUpgrades(squadId: $squad) { discountPercent } } }",
            """mutation($squad:String!) { squads { updateSquad(squad: { id: $squad, name: "Mine", roster: [] }) { id } } }""",
        })
            Assert.StartsWith("You have no such", TestServer.Refusal(await server.Ask(document, new { card = twin.Cards[0].Id, squad = match.OpponentSquad })));
    }

    [Fact]
    public async Task NeighboursAreWholeElevensOfEveryStrengthAndOutlastARestart()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        var neighbours = server.Service<Neighbourhood>().All;
        var lineups = neighbours.Select(neighbour => SquadRules.Lineup(neighbour, neighbour.Squads[0].Roster)).ToList();
        var overalls = lineups.ConvertAll(lineup => server.Service<TeamRating>().Of(lineup).Fresh.OverallRating);

        Assert.All(lineups, lineup => Assert.True(SquadRules.IsComplete(lineup)));
        // Covers ratings 50 to 90. For 50, at least two neighbours must lie between 47 and 53, so
        // that an opponent of similar strength exists.
        Assert.All(Enumerable.Range(50, 41), overall => Assert.True(overalls.Count(other => Math.Abs(other - overall) <= 3) >= 2, $"{overall}"));
        Assert.Distinct(neighbours.Select(neighbour => neighbour.Name));
        await server.Restart();
        // Compares with the name read before the restart. Unlike the twin's, a neighbour's squad
        // can be read without a match.
        Assert.Equal(neighbours[^1].Club.Name, (string?)(await Read(server, neighbours[^1].Squads[0].Id))["data"]!["squads"]!["getSquad"]!["squadClubInfo"]!["name"]);
    }

    [Fact]
    public async Task NobodyTakesANeighboursNames()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        var neighbour = server.Service<Neighbourhood>().All[0];

        // Lower case on purpose: a username that differs just in case counts as taken. The club
        // name is tried unchanged.
        var player = await server.Ask("mutation { user { setUsername(input: { username: $name }) { username } } }", new { name = neighbour.Name.ToLowerInvariant() });
        var club = await server.Ask("mutation { user { updateUserClub(input: { name: $name }) { name } } }", new { name = neighbour.Club.Name });

        Assert.Equal(("username_exists", "clubname_exists"), (TestServer.Code(player), TestServer.Code(club)));
    }

    [Fact]
    public async Task ATicketFindsOneMatch()
    {
        await using var server = await TestServer.StartAsync();
        var player = await server.PlayAsGuest();
        using var match = await TestMatch.Find(server, player);

        // Asking again with the same id must return the match already found rather than start
        // another or finish this one.
        var again = (await TestMatch.Poll(server, match.Id))["data"]!["matches"]!["pollInstantMatch"]!["instantMatch"]!;

        Assert.Equal((match.Id, match.OpponentSquad, true), ((string?)again["matchId"], (string?)again["opponentSquadId"], (bool)again["homeTeam"]!));
        Assert.False(match.Stored.IsOver);
    }

    [Theory]
    [InlineData(4, null)]
    [InlineData(0, "CB")]
    public async Task NoMatchWithAnEmptyPlaceOrGoal(int place, string? movedTo)
    {
        await using var server = await TestServer.StartAsync();
        var player = await server.PlayAsGuest();
        // Place 4 loses its card, or the man in place 0 keeps his card but is moved to CB, which
        // leaves eleven players and nobody in goal. Both must be refused as incomplete.
        await server.Change(player, own =>
        {
            var roster = own.Squads[0].Roster;
            roster[place] = movedTo is null ? roster[place] with { Card = null } : roster[place] with { Area = movedTo };
        });

        Assert.Equal("squad_incomplete", TestServer.Code(await TestMatch.Search(server, player)));
    }

    /// <summary>
    /// Asks for club and cards together, so one refusal covers both. The cards come without names
    /// or values, just what the comparison above needs.
    /// </summary>
    static Task<JsonNode> Read(TestServer server, string squad) => server.Ask(
        """
        query($squad:String!) {
          squads { getSquad(squadId: $squad) { squadClubInfo { name } } }
          footballers { getFootballers(input: { squadId: $squad }) { id stamina statuses { injury { expiration } } } } }
        """,
        new { squad });
}
