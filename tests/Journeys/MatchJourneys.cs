/*
 * Plays matches from the search to the result, both at their own pace and hurried. Shown reads the
 * score from the client and Settled the one from the stored match; the two must agree however the
 * player got there. Present leads through the squads before kick-off, and Listen gathers published
 * messages in the order in which they arrive. Where no cues are arranged, the score isn't known
 * beforehand and only this agreement is tested.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

public class MatchJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_match_is_watched_from_the_search_to_the_result(string language)
    {
        await using var player = Journey.Start(language: language, motion: true);
        await player.SignIn();
        // Saves, cards and misses don't count, so it stands 1:0 at half time and 2:1 at the end.
        player.Arrange([new(MomentKind.Goal), new(MomentKind.Save, Home: false), new(MomentKind.YellowCard)], [new(MomentKind.Goal, Home: false), new(MomentKind.Miss), new(MomentKind.Goal)]);
        // One list for five kinds of message, so that their order is tested along with their
        // content.
        List<object> told = [];
        Listen<PlayMatchAnalyticEvent>(player, told);
        Listen<MatchFoundAnalyticEvent>(player, told);
        Listen<MatchStartedAnalyticEvent>(player, told);
        Listen<HalfTimeReachedAnalyticEvent>(player, told);
        Listen<MatchEndedAnalyticEvent>(player, told);
        // Taken before the match, because the message about its start has to carry this value.
        var overall = player.Get<SquadService>().GetSquadOverall();
        await player.StartMatch();
        await player.Pass(0.8);
        player.Picture("intro");
        await player.Find<MatchMakingView>();
        await player.Pass(0.8);
        player.Picture("search");
        await player.See(player.StoredMatch.Opponent.Club.Name);
        await player.Pass(0.8);
        player.Picture("opponent");
        Assert.NotNull(player.Get<PlayerManager>().GetOpponentSquad()!.Profile);
        await Present(player, player.Get<PlayerManager>().GetPlayerSquad()!, "own");
        await Present(player, player.Get<PlayerManager>().GetOpponentSquad()!, "other");
        await player.Press("Next");
        await player.Pass(1.9);
        player.Picture("kick-off");
        await player.Reach(EGameState.FirstHalf);
        Assert.True(player.Get<ScreenUtility>().IsKeptAwake);
        await player.Pass(8);
        player.Picture("duel");

        await player.Reach(EGameState.HalfTime);
        await player.Pass(1.5);
        player.Picture("half-time");
        await player.Press("BackToMatch");
        await player.Reach(EGameState.MatchInteractions);
        await player.Pass(1);
        player.Picture("choice");
        Assert.False(player.CanPress(Terms.Get("Navigation/Shop")));
        // The choice is made by keyboard alone: one step to the right, then Enter.
        await player.Keys(Avalonia.Input.Key.Right, Avalonia.Input.Key.Enter);
        await player.Reach(EGameState.SecondHalf);
        await player.Pass(8);
        player.Picture("second-half");
        await player.Reach(EGameState.PostMatch);

        Assert.Equal((2, 1), Shown(player));
        Assert.Equal((2, 1), Settled(player));
        // Nothing was hurried here, so no moment may be stored as skipped; the hurried matches
        // below expect the opposite.
        Assert.Null(player.StoredMatch.SkippedMoment);
        await player.Until(() => told.Count == 5, "have the end reported");
        Assert.Equal(GameMode.DIVISIONS, Assert.IsType<PlayMatchAnalyticEvent>(told[0]).GameMode);
        Assert.IsType<MatchFoundAnalyticEvent>(told[1]);
        // Messages are structs and are compared by value, even boxed in a list of objects.
        Assert.Equal([new MatchStartedAnalyticEvent(overall, 100), new HalfTimeReachedAnalyticEvent(1, 0), new MatchEndedAnalyticEvent(2, 1, 0)], told[2..]);
    }

    [AvaloniaFact]
    public async Task Three_hurried_matches_in_a_row_end_as_the_server_played_them()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        HashSet<string> matches = [];
        for (var i = 0; i < 3; i++)
        {
            await player.StartMatch();
            await player.HurryTo(EGameState.PostMatch);
            Assert.Equal(Settled(player), Shown(player));
            Assert.NotNull(player.StoredMatch.SkippedMoment);
            // Add returns false for an id it already holds, so a match that was served twice fails
            // here.
            Assert.True(matches.Add(player.Get<ShortMatchService>().ShortMatchData.MatchId));
            await player.FinishMatch();
        }

        // What a match switches on, its sound and the screen kept awake, must be off again after
        // the last one.
        Assert.Equal("FALSE", player.Get<SoundPlayer>().GetState("AUDIOPARAM_ISMATCH"));
        Assert.Equal(3, player.Line.Count("redeemRewardBundle"));
        Assert.False(player.Get<ScreenUtility>().IsKeptAwake);
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Play_pressed_twice_starts_one_match_and_hasty_presses_lead_past_both_elevens(bool motion)
    {
        await using var player = Journey.Start(motion: motion);
        await player.SignIn();
        await player.While(player.Go(EGameState.Squad));
        // Filled by the messages that present a squad: hasty presses may shorten the way, but not
        // leave out or repeat one of the three.
        List<ESquadType> presented = [];
        player.Get<Bus>().Subscribe<PreMatchShowSquadEvent>(shown => presented.Add(shown.SquadType));
        await player.Press("Play", times: 2);
        var start = player.Now;
        await player.HurryTo(EGameState.FirstHalf);

        Assert.Equal([ESquadType.Player, ESquadType.Opponent, ESquadType.Player], presented);
        // Taken from after the double press; the search and both elevens have to be passed within
        // 6 seconds.
        Assert.InRange((player.Now - start).TotalSeconds, 0, 6);
        Assert.Equal(1, player.Line.Count("instantMatch("));
    }

    [AvaloniaTheory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Who_hurries_through_the_first_half_still_has_half_time(bool byKeys)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.StartMatch();
        await player.HurryTo(EGameState.HalfTime);
        // The button is found once, so that the clicks land on its middle without waiting for it
        // to become ready.
        var back = await player.Find<Button>(button => button.Name == "BackToMatch");
        // Three presses a quarter of a second apart, as from someone still hurrying through the
        // first half, must not end half time.
        for (var press = 0; press < 3; press++)
        {
            if (byKeys) player.Key(Avalonia.Input.Key.Enter);
            else player.Click(player.Middle(back));
            await player.Pass(0.25);
        }
        Assert.Equal(EGameState.HalfTime, player.State);
        // A deliberate press afterwards does work, so the button was held back for a moment and
        // not dead.
        await player.Press("BackToMatch");
        await player.Reach(EGameState.MatchInteractions);
    }

    /// <summary>
    /// Presses Next first, which brings the squad on screen, so the calls must follow the order of
    /// presentation: own, then opponent. Sorting leaves the places on the pitch out of the
    /// comparison.
    /// </summary>
    static async Task Present(Journey player, UserSquad squad, string name)
    {
        await player.Press("Next");
        await player.Pass(1.5);
        player.Picture(name);
        Assert.Equal(squad.Roster.Select(entry => entry.FootballerId).Order(), player.Seen<PitchCard>().Select(card => card.FootballerId).Order());
    }

    /// <summary>
    /// Must be called before the message can be published, as earlier ones aren't gathered by the
    /// list.
    /// </summary>
    static void Listen<T>(Journey player, List<object> told) where T : struct => player.Get<Bus>().Subscribe<T>(message => told.Add(message));

    static (int, int) Shown(Journey player) => (player.Get<ShortMatchService>().HomeScore, player.Get<ShortMatchService>().AwayScore);

    static (int, int) Settled(Journey player) => (player.StoredMatch.Score.Home, player.StoredMatch.Score.Away);
}
