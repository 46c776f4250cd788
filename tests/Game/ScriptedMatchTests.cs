/*
 * Checks how a scripted match is built from the tutorial's data: goals from the told events, and
 * the opponent's squad from the rosters of all matches in the script. The helpers below fill in
 * just the parts that matter here.
 */
namespace Velmora.Tests;

public class ScriptedMatchTests
{
    /// <summary>
    /// Kind and side are compared with their case: "goal" at minute 21 is left out, and "home" at
    /// 46 counts as a goal of the away side.
    /// </summary>
    [Fact]
    public void Only_goals_are_played_and_the_second_half_begins_with_minute_45()
    {
        var match = Match([], [Told("GOAL", "HOME", 44), Told("SAVE", "HOME", 20), Told("goal", "HOME", 21), Told("GOAL", "AWAY", 45), Told("GOAL", "home", 46)]);

        var played = ScriptedMatch.From(Script(match), match);

        Assert.Equal([(44, true)], played.FirstHalf.Select(goal => (goal.Time, goal.IsHome)));
        Assert.Equal([(45, false), (46, false)], played.SecondHalf.Select(goal => (goal.Time, goal.IsHome)));
    }

    /// <summary>
    /// The first word of a name is the first name and the rest the last name, but a single word is
    /// a last name. The rating 90 of the later "a" is ignored.
    /// </summary>
    [Fact]
    public void A_footballer_who_is_named_twice_plays_once_as_he_first_appeared()
    {
        var first = Match([new() { Id = "a", Name = "Ana de Souza", Rating = 50, PositionalLane = "FWD" }], []);
        var second = Match([new() { Id = "a", Name = "Other", Rating = 90 }, new() { Id = "b", Name = "Tembo" }, new() { Id = "b" }], []);

        var played = ScriptedMatch.From(Script(first, second), second);

        Assert.Equal(45, played.OpponentSquad.TeamOvr);
        Assert.Equal(["a", "b"], played.OpponentSquad.Roster.Select(place => place.FootballerId));
        Assert.Equal(
            [("Ana", "de Souza", 50, "FORWARD"), ("", "Tembo", 0, "")],
            played.OpponentFootballers.Select(one => one.CardData).Select(card => (card.Player.FirstName, card.Player.LastName, card.OverallRating, card.Player.Position)));
    }

    static FtueData Script(params FtueData.Match[] matches) => new("", new("Mara", ""), new(), [.. matches]);

    static FtueData.Match Match(List<SquadRosterFtueEntry> roster, List<FtueData.Narrative> told) => new("id", new(), new("Coach", ""), new(roster), told);

    static FtueData.Narrative Told(string what, string side, int minute) => new(what, side, minute, "scorer", []);
}
