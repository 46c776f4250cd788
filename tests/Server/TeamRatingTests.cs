/*
 * Checks how line-ups are rated, mostly by comparing two line-ups that differ in one respect. The
 * test framework makes a new instance for each case, so InitializeAsync gives every case a server
 * of its own, and cards changed in one cannot reach another. Put and Natural build line-ups
 * straight from the world's footballers; Rate asks TeamRating for the team's values, and Strength
 * asks Teams for one number. The last test instead compares what the client is shown over GraphQL
 * with the values a match uses.
 */
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Matches;
using Velmora.Server.Neighbours;
using Velmora.Server.Squads;

namespace Velmora.Tests;

public sealed class TeamRatingTests : IAsyncLifetime
{
    /// <summary>
    /// Each has eleven areas with the keeper first, and the position in the string is the index in
    /// a line-up: in the first one, 2 is a CB and 9 the ST.
    /// </summary>
    static readonly string[] Formations =
    [
        "GK LB CB CB RB LM CM RM LW ST RW", "GK LB CB CB RB LM CM CM RM ST ST", "GK LB CB RB LM CM CM CM RM ST ST",
        "GK LB CB CB CB RB LM CM RM ST ST", "GK LB CB RB LM CM RM LW ST ST RW", "GK LB CB CB RB LM CM CM CM RM ST",
    ];

    TestServer _server = null!;

    World World => _server.Service<World>();
    IEnumerable<Placed[]> Elevens => _server.Service<Neighbourhood>().All.Select(neighbour => Rival.Of(neighbour).Lineup());

    public async ValueTask InitializeAsync() => _server = await TestServer.StartAsync();

    public ValueTask DisposeAsync() => _server.DisposeAsync();

    [Fact]
    public void NobodyGainsByAnEmptyPlaceEvenWhenItsCardIsWornOut() => Assert.All(Elevens, eleven => Assert.All(eleven, place =>
    {
        var others = eleven.Where(other => other != place).ToArray();
        // StaminaAt is set to the server clock's present, so no time has passed since the card
        // stood at zero. The place comes back at the end of the array, so the keeper may stand
        // last here.
        Assert.True(Strength(others) < Strength([.. others, place with { Card = place.Card with { Stamina = 0, StaminaAt = _server.Clock.GetUtcNow() } }]));
    }));

    [Fact]
    public void TheWorstKeeperIsBetterInGoalThanTheBestDefender() => Assert.All(Elevens, eleven =>
    {
        // Only index 0 is exchanged, which relies on the keeper leading every line-up in Elevens.
        Placed[] With(Footballer inGoal) => [Put(inGoal, "GK"), .. eleven[1..]];
        var (worst, best) = (World.Footballers.Where(f => f.Area == "GK").MinBy(f => f.Overall)!, World.Footballers.Where(f => f.Area == "CB").MaxBy(f => f.Overall)!);
        // The gap must be more than 3: if the worst keeper gives 60, the best defender has to stay
        // below 57.
        Assert.True(Strength(With(best)) < Strength(With(worst)) - 3);
    });

    [Fact]
    public void AnElevenIsBestInItsOwnFormation() => Assert.All(Formations, own =>
    {
        // Natural picks the cards once, and only their areas change below. Paired by index, an
        // eleven of the first formation put into the second has its RM in CM, its LW in RM and its
        // RW in ST. On a tie MaxBy keeps the formation listed earlier.
        var eleven = Natural(own);
        Assert.Equal(own, Formations.MaxBy(formation => Strength([.. eleven.Zip(formation.Split(' '), (place, area) => place with { Area = area })])));
    });

    [Fact]
    public void CardsOutOfPositionAreWorthPlainlyLess()
    {
        var eleven = Natural(Formations[0]);
        // A copy, because the exchange of defender and striker must leave the first array as it
        // was for the comparison.
        Placed[] swapped = [.. eleven];

        (swapped[2], swapped[9]) = (eleven[9] with { Area = "CB" }, eleven[2] with { Area = "ST" });

        var (right, wrong) = (Rate(eleven).Fresh, Rate(swapped).Fresh);
        // Both ends count: a loss under 3 would make position nearly meaningless, and one over 9
        // also fails.
        Assert.All([right.Attack - wrong.Attack, right.Defense - wrong.Defense, right.OverallRating - wrong.OverallRating], loss => Assert.InRange(loss, 3, 9));
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 3)]
    public void ATraitThatAsksForARatingCountsWhatACardHasReached(int level, int counted)
    {
        var trait = World.Traits.Single(trait => trait.Of?.MinOverall != null);
        // Three cards start 6 below what the trait asks, for example 74 for 80. All three must
        // count at level 5 and none at level 4, so the rating reached by level decides, not the
        // printed one.
        var risen = World.Footballers.Where(f => f.Overall == trait.Of!.MinOverall - 6).Take(3).Select(f => Put(f, f.Area).Card).ToList();
        foreach (var card in risen) card.Level = level;

        Assert.Equal(counted, _server.Service<SquadRules>().Activating(trait, risen).Length);
    }

    [Fact]
    public void ASkillForTheTeamLiftsItsValue()
    {
        var eleven = Natural(Formations[0]);
        // Rated before the skill is set, since the card is changed in place. The comparison then
        // allows Attack to rise by 2 and nothing else to move.
        var before = Rate(eleven).Fresh;

        eleven[0].Card.Skills = ["talisman"];

        Assert.Equal(before with { Attack = before.Attack + 2 }, Rate(eleven).Fresh);
    }

    [Theory]
    [InlineData("long-arms", 4)]
    [InlineData("long-arms captain", 2)]
    [InlineData("long-arms deep-tank", 0)]
    [InlineData("long-arms line-leader", 0)]
    public void InADuelTheBestTraitAndTheLatestSkillComeIn(string skills, int fromSkill)
    {
        // four defenders give 4, and so do eight common cards, but only one of the two counts
        Placed[] eleven = [.. Formations[0].Split(' ').Select((area, i) => Put(World.Footballers.Where(f => f.Area == area && f.Rarity == "COMMON" && f.Born.Year > 1998).ElementAt(i), area))];
        // The order matters, as the last skill is the one that counts: the trait's 4 stays in each
        // case, and long-arms adds 4 when it is last, but nothing once deep-tank follows it.
        eleven[0].Card.Skills = skills.Split(' ');

        var keeper = _server.Service<Teams>().Of(eleven).Eleven[0];

        Assert.Equal(new(_server.Service<CardRules>().Stats(eleven[0].Card).Defense, 4 + fromSkill), keeper.Defense);
    }

    [Theory]
    [InlineData(100, 0, 0, "Green")]
    [InlineData(50, 0, -3, "Yellow")]
    [InlineData(66, 3, -2, "Yellow")]
    [InlineData(10, 0, -10, "Red")]
    public async Task TheMatchPlaysWithWhatPreviewAndSquadShow(int stamina, int rested, int effect, string color)
    {
        var id = await _server.PlayAsGuest();
        // The cards in the first places of the squad, as many as rested says, stay at 100 and all
        // others get the given stamina.
        await _server.Change(id, player => player.Cards.ForEach(card => card.Stamina = player.Squads[0].Roster.Take(rested).Any(place => place.Card == card.Id) ? 100 : stamina));
        var (player, squad) = (_server.Player(id), _server.Player(id).Squads[0]);

        // The field footballerId carries the id of the owned card, not that of the footballer on
        // it.
        var shown = (await _server.Ask(
            """
            query($id:String!, $squad:SquadPreviewInput!) { squads {
              getSquad(squadId: $id) { teamAtk teamDef teamPos teamPre teamOvr teamStaminaEffects { atk uiColor } } squadPreview(squad: $squad) { teamAtk teamDef teamPos teamPre teamOvr } } }
            """,
            new { id = squad.Id, squad = new { roster = squad.Roster.Select(place => new { footballerId = place.Card, pitchArea = place.Area }) } }))["data"]!["squads"]!;

        var played = _server.Service<Teams>().Of(SquadRules.Lineup(player, squad.Roster)).Values;
        var shownEffects = shown["getSquad"]!["teamStaminaEffects"]!;
        Assert.Equal((effect, color), ((int)shownEffects["atk"]!, (string?)shownEffects["uiColor"]));
        Assert.All([shown["getSquad"]!, shown["squadPreview"]!], values =>
        {
            // The shown values leave stamina out, so the effect is added to each of the five
            // before comparing: 70 shown with an effect of -3 must be 67 in the match.
            int Read(string name) => (int)values[name]! + effect;
            Assert.Equal(new CardStats(Read("teamAtk"), Read("teamDef"), Read("teamPos"), Read("teamPre"), Read("teamOvr")), played);
        });
    }

    /// <summary>Everybody in his own place, and all about equally good.</summary>
    Placed[] Natural(string formation) =>
    [
        .. formation.Split(' ').Select((area, i) => Put(World.Footballers.Where(f => f.Area == area).OrderBy(f => Math.Abs(f.Overall - 70)).ElementAt(i), area)),
    ];

    /// <summary>
    /// The footballer's id also serves as the card's id, so a line-up should not hold the same
    /// footballer twice. The area is free to differ from his own.
    /// </summary>
    static Placed Put(Footballer footballer, string area) => new(new() { Id = $"{footballer.Id}", Footballer = footballer.Id }, area);

    TeamValues Rate(Placed[] lineup) => _server.Service<TeamRating>().Of(lineup);

    double Strength(Placed[] lineup) => _server.Service<Teams>().Of(lineup).Strength;
}
