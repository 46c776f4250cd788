/*
 * Checks how the client turns moments of a match into its list of events. The first test feeds a
 * MatchEventList by hand with both squads known; the second plays a whole match under an
 * experiment and reads the list from the match service.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches.Engine;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using static Velmora.Game.Matches.MatchWebSocketMessages.MatchEventType;

namespace Velmora.Tests;

public class MatchEventListTests
{
    [AvaloniaFact]
    public async Task The_players_card_comes_first_and_a_missing_one_is_filled_in()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var known = player.Get<PlayerManager>();
        var roster = known.GetPlayerSquad()!.Roster;
        var (keeper, own) = (roster.Single(entry => entry.PitchArea == "GK").FootballerId!, roster.First(entry => entry.PitchArea != "GK").FootballerId!);
        // With one field player and one keeper, it is certain which rival gets filled in.
        known.CreateOpponentSquad(new() { Roster = [new() { FootballerId = "rival", PitchArea = "ST" }, new() { FootballerId = "rival keeper", PitchArea = "GK" }] }, []);
        (MatchEventType Type, bool IsHome, string Actor, string Other, string First, string Second)[] cases =
        [
            (Goal, true, own, "rival", own, "rival keeper"),
            (Miss, false, "rival", own, keeper, "rival"),
            (Save, false, "rival keeper", own, own, "rival keeper"),
            (Save, true, keeper, "named shooter", keeper, "named shooter"),
            (Save, true, keeper, "", keeper, "rival"),
            (MatchEventType.Injury, true, own, keeper, own, "rival keeper"),
            (MatchEventType.Injury, true, own, "rival", own, "rival"),
            (CardRed, false, "rival", own, own, "rival"),
            (CardRed, false, "rival", "rival keeper", keeper, "rival"),
        ];
        var list = new MatchEventList(known);

        // A goal by own against "rival" becomes own and "rival keeper", as the scorer is set
        // against the other goal. A save without a shooter gets "rival", while "named shooter"
        // stays although no squad knows him. If both names are from one side, as in the last case,
        // the other side's keeper takes the place of the second: keeper, "rival".
        foreach (var one in cases) list.Add(new() { Type = one.Type, IsHome = one.IsHome, Footballer1Id = one.Actor, Footballer2Id = one.Other });

        Assert.Equal(cases.Select(one => (one.First, one.Second)), list.Events.Select(moment => (moment.Footballer1Id!, moment.Footballer2Id!)));
    }

    [AvaloniaFact]
    public async Task The_experiment_leaves_two_moments_without_a_goal_in_each_half()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Has to be in place before the match starts, so that the answer is there when the client
        // asks for its experiment.
        player.Line.Answer("matchDuration", new { data = new { experiments = new { matchDuration = new { experiment = new { key = "matchDuration", value = "variant_a" } } } } });
        Cue[] half = [new(MomentKind.Miss), new(MomentKind.Save), new(MomentKind.YellowCard), new(MomentKind.Goal)];
        player.Arrange(half, half);
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);

        // Of the four cues in a half the yellow card is dropped: miss and save fill the two
        // places, and the goal is kept although it comes last.
        Assert.Equal(
            [FirstHalfStart, Miss, Save, Goal, FirstHalfEnd, SecondHalfStart, Miss, Save, Goal, SecondHalfEnd],
            player.Get<ShortMatchService>().GetMatchEvents().Select(moment => moment.Type));
    }
}
