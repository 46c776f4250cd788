/*
 * Plays through the league mode: the map, a league's story, its squad, the season and the ways out
 * of each. The tests act through buttons, state changes and events on the bus, then compare the
 * views on screen with the stored player and the client's PlayerManager. A recurring rule is that
 * a league has a squad of its own, which is the current one while the league is open and gives way
 * to the division squad afterwards. Slow, refused or hurried requests check that this holds when
 * answers come late, out of order or not at all.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

public class LeagueModeJourneys
{
    [AvaloniaFact]
    public async Task A_newcomer_plays_comes_back_to_his_cards_XP_wins_the_key_and_climbs()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInAtTier(0, stored => stored.Leagues[0].Season.FreeKick = "taken");
        await player.ScoreInLeague(0, 9);
        // The points were scored outside the client, so progression and reward tracks are fetched
        // again before the season starts.
        await player.While(player.Leagues.RefreshProgressionInTurn(0));
        await player.While(player.Leagues.FetchRewardTracks());
        // a clear win pays a bonus
        var goal = new Cue(MomentKind.Goal);
        player.Arrange([goal, goal, goal], []);
        var (stories, result) = (player.Hear<LeagueOnboardingFinishedEvent>(), new HashSet<string>());
        // The season's result passes by while the test is hurrying on, so its texts are gathered
        // on each frame and checked later, when the view may be gone.
        using var reading = player.Frames.OnTick(() => result.UnionWith(player.Seen<SeasonResult>().SelectMany(Journey.TextsIn)));
        await player.Press("PlayLeague");
        await player.HurryUntil(() => stories.Count == 1, "hear the story");
        await player.HurrySeasonUntil(() => player.CanPress("BackToSquad"), "be in the first match");
        await player.Press("BackToSquad");
        await player.HurrySeasonUntil(() => player.Seen<LeagueSquadBuildingView>().Any(), "be back at the squad");

        await player.Find<LeagueXpDistributionController>();
        await player.Film("xp", 3, 3);
        // The sum over all stored cards is the expected figure, and both the squad and the result
        // gathered earlier must show that same number.
        var xp = $"+{player.Stored.Cards.Sum(card => card.Xp)}";
        Assert.True(player.Sees(xp));
        Assert.Contains($"{xp} Card XP", result);
        // The rewards must not cover the XP display: they are absent while it is shown and open by
        // themselves afterwards.
        Assert.Empty(player.Seen<LeagueRewardsView>());
        // the prestige bar has got full
        await player.Find<LeagueRewardsView>(view => view.ViewState == EViewState.Opened);
        await player.Keys(Key.Escape);

        await player.Press("UnlockTier");
        await player.Press("Climb to tier 2");
        await player.HurryUntil(() => player.CanPress("Not now"), "arrive in the next tier");
        await player.Press("Not now");
        await player.See("Season over");
        await player.Pass(1.5);
        player.Picture("climbed");
        await player.Press("Leave");
        await player.SeeHome();
        await player.Pass(1);
        player.Picture("home");
        await player.Press("PlayLeague");
        await player.See("Not met yet");
        await player.InDrawer("england0");
        await player.Pass(0.5);
        player.Picture("demand");
    }

    /// <summary>
    /// The second case delays the server's answers, since the order of story and squad must not
    /// depend on how fast they arrive.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(0.8)]
    public async Task From_the_map_a_league_tells_its_story_once_and_closing_its_squad_leads_back_to_the_map(double late)
    {
        await using var player = Journey.Start();
        using var slow = player.Line.Slow(late);
        await player.SignIn();
        await player.Press("Leagues");
        var (store, stories) = (player.Get<PlayerManager>(), player.Hear<LeagueOnboardingFinishedEvent>());
        await player.Find<LeagueSelectionView>(map => map.ViewState == EViewState.Opened);
        await player.Touch("England");
        await player.See("It rains sideways");
        // Publishes the selection again while the story is already open. The single finished event
        // checked below shows that this does not start a second story.
        player.Get<Bus>().Publish(new LeagueSelectedEvent());
        await player.Press("Next");
        await player.HurryUntil(() => stories.Count == 1, "hear the story");
        await player.SeeLeagueSquad();
        Assert.Equal(player.Stored.Leagues[0].Squad, store.GetPlayerSquad()!.Id);
        player.Picture();

        await player.Keys(Key.Escape);
        await player.See("Choose a league");
        // Leaving the league has to put the division squad back as the current one, or later
        // changes to the squad would go to the league's.
        Assert.Equal(store.DivisionSquadId, store.GetPlayerSquad()!.Id);
        await player.Touch("England");
        await player.SeeLeagueSquad();
        Assert.Single(stories);
        // A story heard once can still be asked for from the squad, and closing it leads back
        // there and not to the map.
        await player.Press("LeagueStory");
        await player.See("It rains sideways");
        await player.Keys(Key.Escape);
        await player.SeeLeagueSquad();
    }

    /// <summary>
    /// The two cases differ in what lies over the squad when time runs out: the inspector of a card
    /// or the view opened from the reputation panel.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task When_a_leagues_time_is_over_nothing_that_lay_over_its_squad_follows_to_the_map(bool inspects)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInAtTier(0);
        // Setting this key marks the story of league 0 as heard, so that touching England leads
        // straight to the squad.
        player.Get<PreferenceStore>().Set("ONBOARDING_LEAGUE_0", 0);
        await player.Press("Leagues");
        await player.See("England");
        // The end time is set by reflection on the config the client has already loaded, which is
        // why England must be seen first. It lies five minutes ahead of the player's clock, so the
        // league is still open when entered and over after the skip of the same length.
        typeof(LeagueConfig).GetProperty(nameof(LeagueConfig.LeagueEndTime))!.SetValue(player.Leagues.Config.FindLeagueConfig(0), player.Now.UtcDateTime.AddMinutes(5));
        await player.Touch("England");
        await player.SeeLeagueSquad();
        if (inspects) await player.InspectOnPitch("ST0");
        else await player.Touch(player.Seen<LeagueSquadReputationPanel>().Single());
        await player.Pass(2);
        await player.Skip(TimeSpan.FromMinutes(5));
        await player.Pass(3);

        Assert.DoesNotContain(player.Seen<VelmoraBaseView>(), view => view is CardInspectorView or LeagueRewardsView or LeagueSquadBuildingView);
        Assert.Single(player.Seen<LeagueSelectionView>());
        // The map has its own arrangement of bars: the top bar as at home, visible and usable, and
        // no tab bar. A view torn down in the wrong order could leave the squad's arrangement
        // behind.
        Assert.True(player.Get<BarsService>() is { TopBarState.Value: BarsState.Home, TopBarVisibility.Value: true, TopBarInteractivity.Value: true, TabBarVisibility.Value: false });
    }

    [AvaloniaFact]
    public async Task The_stages_league_has_a_story_of_its_own_and_rests_after_its_event()
    {
        const int WorldStage = 7;
        await using var player = Journey.Start(prepare: Journey.InStageEvent);
        await player.SignIn();
        await player.SeeHome();
        await player.OpenLeague(WorldStage);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        // Home is left and entered again so that it takes up the newly fetched league before the
        // key turns to it.
        await player.While(player.Go(EGameState.Settings));
        await player.While(player.Go(EGameState.MainMenu));
        await player.SeeHome();
        await player.Keys(Key.Left);
        // Waits for the squad's id and not just for home, because home is on screen before the
        // turn as well.
        await player.SeeHome(home => home.Squad!.Id == Server.Leagues.LeagueOperations.Find(player.Stored, WorldStage).Squad);
        await player.Pass(1);
        player.Picture("home");
        await player.Press("PlayLeague");
        await player.See("one bowl of light");
        await player.Pass(1);
        player.Picture("story");
        await player.HurryUntil(() => player.Seen<LeagueSquadBuildingView>().Any(), "hear the story");
        await player.SeeLeagueSquad();
        player.Picture("squad");

        // Nine days carry the clock past the end of the event, after which the league is announced
        // as opening later.
        await player.Skip(TimeSpan.FromDays(9));
        await player.See("Opens 21/09");
        // the next event has its story too
        await player.HurryUntil(() => !player.Seen<OnBoardingView>().Any(), "be out of the stories");
        // Entering a league that rests has to end on the map, without its squad being opened.
        await player.EnterLeague(WorldStage);
        await player.See("Choose a league");
        Assert.Empty(player.Seen<LeagueSquadBuildingView>());
    }

    /// <summary>
    /// MainMenu is reached by closing the squad with Escape, SquadCollection by a change of state
    /// that does not close it first. Both ways have to save the move.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(EGameState.MainMenu)]
    [InlineData(EGameState.SquadCollection)]
    public async Task A_move_right_before_leaving_is_saved_in_the_leagues_squad_and_the_other_squad_comes_back(EGameState next)
    {
        await using var player = Journey.Start();
        await player.SignInAtTier(0);
        await player.OpenLeagueSquad();
        // The move is followed at once by leaving, with no pause in which it could be saved
        // beforehand.
        await player.Swap(EPitchAreaType.LW, EPitchAreaType.RW);
        if (next == EGameState.MainMenu) player.Key(Key.Escape);
        else _ = player.Go(next);
        await player.Until(() => !player.Seen<LeagueSquadBuildingView>().Any() && player.State == next, "leave the league");
        // Gives the save time to reach the server before the stored squads are read.
        await player.Pass(1);

        var store = player.Get<PlayerManager>();
        // After the swap the league's LW place holds card RW0, while the division squad still has
        // LW0 there. A move saved to the wrong squad would fail one of these two lines.
        Assert.Equal("RW0", player.Stored.Squads.Single(squad => squad.League == 0).Roster.Single(place => place.Area == "LW").Card);
        Assert.Equal("LW0", player.Stored.DivisionSquad().Roster.Single(place => place.Area == "LW").Card);
        Assert.Equal(store.DivisionSquadId, store.GetPlayerSquad()!.Id);
        Assert.True(player.Get<BarsService>().TabBarVisibility.Value);
    }

    [AvaloniaFact]
    public async Task Play_at_home_passes_the_squad_by_but_not_the_story()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Both listeners are set up before the league is entered, since the squad must not be
        // opened even briefly on the way to the match.
        var (stories, squads) = (player.Hear<LeagueOnboardingFinishedEvent>(), player.Hear<SquadViewOpenedOrClosedAnalyticEvent>());
        await player.EnterLeague(0, EQuickMatchRedirect.PlayOrResumeSeason, knowsStory: false);
        await player.Press("Next");
        Assert.Empty(player.Seen<HomeView>());
        await player.HurryUntil(() => stories.Count == 1, "hear the story");
        // Next points at the first match until that has been played, so a different value proves
        // that the season really moved on.
        await player.Until(() => player.StoredSeason.Next != player.StoredSeason.Matches[0], "play a match");
        Assert.Empty(squads);
        // The wish to skip map and squad holds for one entry. If it were left set, the next visit
        // to the league would be led past them too.
        Assert.True(player.Leagues is { SkipWorldMap: false, QuickMatchGameStateInfo: null });

        // Sent by hand in place of a substitution during the match. It has to lead out of the
        // match to the squad with the stamina panel open.
        player.Get<Bus>().Publish(new LeagueSubInitiatedEvent(TriggerStaminaPanel: true));
        await player.SeeLeagueSquad();
        await player.Until(() => player.CanPress("CloseStamina"), "see the stamina");
        player.Picture();
        await player.Press("CloseStamina");
        await player.Keys(Key.Escape);
        await player.Reach(EGameState.MainMenu);
    }

    /// <summary>
    /// The season's end leads home, to the map if the next league was asked for, or back to the
    /// squad during the tutorial.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(false, false, typeof(HomeView))]
    [InlineData(true, false, typeof(LeagueSelectionView))]
    [InlineData(false, true, typeof(LeagueSquadBuildingView))]
    public async Task A_seasons_end_leads_on(bool toNextLeague, bool inTutorial, Type next)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.Get<PreferenceStore>().Set("ONBOARDING_LEAGUE_0", 0);
        await player.Press("Leagues");
        await player.Touch("England");
        await player.SeeLeagueSquad();
        var (store, starts, ranks) = (player.Get<PlayerManager>(), player.Hear<PlayMatchAnalyticEvent>(), player.Hear<ClubRankedUpAnalyticEvent>());
        await player.While(player.Get<ClientGameStateService>().UpdateClientGameState(state => state.FtueCurrentMatch = 2));
        // Delays the opponent's squad by so much that the match cannot get going. The season's end
        // is then published while the start is still pending, and the pending start must not bring
        // the match view back.
        using var held = player.Line.Slow(60, "opponentSquad");
        if (inTutorial) store.GetUserDetails()!.FtueCompleted = false;
        await player.Press("Play");
        await player.Until(() => starts.Count > 0, "begin the season");
        // The match count of 2 is set in all cases, but it decides the game mode only while the
        // tutorial is unfinished; otherwise the match counts as LEAGUES.
        Assert.Equal(inTutorial ? GameMode.FTUE_GAME_2 : GameMode.LEAGUES, starts[0].GameMode);

        // The added supporters lift the club's rank, and the season's end has to report that rise
        // exactly once.
        await player.Change(stored => stored.Supporters += 1000);
        player.Get<Bus>().Publish(new LeagueSeasonEndedEvent(toNextLeague, TriggerStaminaPanel: false));
        // Compares the exact type, so a derived view does not pass, and waits until the view is
        // fully opened.
        await player.Find<VelmoraBaseView>(view => view.GetType() == next && view.ViewState == EViewState.Opened);
        Assert.Empty(player.Seen<QuickMatchView>());
        Assert.Single(ranks);
    }

    [AvaloniaFact]
    public async Task On_a_slow_line_the_way_home_is_answered_at_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Leagues");
        await player.Find<LeagueSelectionView>(map => map.ViewState == EViewState.Opened);
        // Slowed only once the map is open, so the delay falls on the way home alone. As an answer
        // now takes a second, the message awaited for half a second must come before it.
        using var slow = player.Line.Slow(1);
        await player.Press("Close");
        await player.See("One moment", seconds: 0.5);
        await player.SeeHome();
    }

    [AvaloniaTheory]
    [InlineData(0)]
    [InlineData(0.8)]
    public async Task Of_two_leagues_chosen_in_haste_the_squad_is_that_of_the_one_shown(double late)
    {
        await using var player = Journey.Start();
        using var slow = player.Line.Slow(late);
        await player.SignIn();
        await player.KnowLeagues();
        await player.Press("Leagues");
        await player.See("Choose a league");
        // League 1 is opened and its progression fetched first, since both leagues must be open to
        // be selected.
        await player.OpenLeague(1);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        await player.While(player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetUserLeagueIdByLeagueId(1)));
        // Selects league 1 and then 0 without waiting in between. An answer for league 1 that
        // arrives late must not replace the squad of league 0.
        foreach (var league in new[] { 1, 0 })
        {
            player.Get<PreferenceStore>().Set($"ONBOARDING_LEAGUE_{league}", 0);
            player.Leagues.SelectLeague("Region A", league, player.Leagues.GetCurrentTierIdForLeague(league, isUnlocked: true));
        }
        await player.SeeLeagueSquad();
        Assert.Equal(player.Stored.Leagues.Single(entry => entry.League == 0).Squad, player.Builder.GetUserSquad()!.Id);
    }

    /// <summary>
    /// The first case refuses the list of leagues, which the client has to ask for again after
    /// ResetValues; the second refuses the progression of one league.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("leagues { name", true)]
    [InlineData("userLeague(", false)]
    public async Task When_the_server_does_not_tell_of_a_league_the_player_is_home_again_and_can_try_anew(string request, bool lacksLadder)
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        // Waits until home's own requests are done, so that the refusal hits the request under
        // test and nothing home still needs.
        await player.Until(() => player.Line.IsQuiet, "have all of home");
        await player.OpenLeague(1);
        await player.While(player.Leagues.FetchUnlockedLeagues());
        player.AllowError("progression");
        // Kept in a variable without using, because the refusal has to end in the middle of the
        // test, before the second try.
        var refusal = player.Line.Refuse(request);
        if (lacksLadder) player.Leagues.ResetValues();
        // Not awaited, as the entry is meant to fail; the message and the return home are what is
        // waited for.
        _ = lacksLadder ? player.Go(EGameState.QuickMatch) : player.EnterLeague(1);
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        await player.Find<HomeView>(home => home.ReadyToPlay);

        refusal.Dispose();
        // In the first case the client has forgotten its leagues, so they are fetched again before
        // the same league is entered.
        await player.While(player.Leagues.FetchLeagueConfigs());
        await player.EnterLeague(1);
        await player.SeeLeagueSquad();
        Assert.Equal(player.Stored.Leagues.Single(entry => entry.League == 1).Squad, player.Builder.GetUserSquad()!.Id);
    }
}
