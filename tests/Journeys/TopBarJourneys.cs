/*
 * Journeys around the bar at the top of the screen: where its buttons lead, and how it shows the
 * wallet, the team's strength, season boosts and the two clubs before a match. Several tests
 * publish the events themselves on the Bus instead of playing up to them, give the bar a moment
 * and then read its texts or count its marks. Two journeys also play transition views, whose
 * callbacks must come once and not too early.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class TopBarJourneys
{
    [AvaloniaFact]
    public async Task At_home_its_cog_leads_to_the_settings()
    {
        await using var player = Journey.Start();
        await player.SignInWithKnownEleven(stored => (stored.Wallet["COINS"], stored.Wallet["GEMS"]) = (888_888, 8_888));
        await player.Pass(1);
        player.Picture();

        await player.Press("OpenSettings");
        await player.See("Language");
        await player.While(player.Go(EGameState.Shop));

        // The cog belongs to home, so in the shop it must not be there to press.
        Assert.False(player.CanPress("OpenSettings"));
    }

    [AvaloniaFact]
    public async Task From_the_leagues_the_club_leads_to_its_levels_and_no_tabs_come_along()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Leagues");
        await player.Find<LeagueSelectionView>(leagues => leagues.IsOpen);
        await player.Press("ClubProgression");
        await player.Find<ClubProgressionView>(club => club.IsOpen);
        await player.Pass(1);
        player.Picture();
        Assert.False(player.Sees(Terms.Get("Navigation/Collection")));
    }

    /// <summary>There no number of his team ever falls, but the last player's was never his.</summary>
    [AvaloniaFact]
    public async Task In_the_tutorial_the_next_player_sees_how_strong_his_own_team_is()
    {
        await using var player = Journey.Start(script: Journey.NoScript);
        await player.SignIn();
        // The first player leaves 99 behind and logs out. The bar lets no number fall in the
        // tutorial, so a 99 that outlived the logout would stand in place of the next player's
        // lower overall.
        player.Get<Bus>().Publish(new UpdateTopBarStats(new() { TeamOvr = 99 }, NbrActiveTraits: 0));
        player.Get<Bus>().Publish(new LogOutEvent());

        // Switched on only now, so that it is the second sign-in that leads into the tutorial.
        player.Server!.Switches.Tutorial = true;
        await player.SignIn();
        await player.While(player.Go(EGameState.Squad));
        await player.Find<SquadBuildingView>(view => view.HasBuiltSquad);
        await player.Pass(1);

        Assert.Contains($"{player.Get<SquadService>().GetSquadOverall()}", player.Read());
        Assert.DoesNotContain("99", player.Read());
    }

    /// <summary>Another currency's news doesn't hasten the coins, and no slow answer takes them back.</summary>
    [AvaloniaTheory]
    [InlineData(55, 4, "755")]
    [InlineData(0, 0, "700")]
    public async Task A_gain_is_counted_when_it_has_landed_and_only_if_it_was_given(int given, double late, string balance)
    {
        await using var player = Journey.Start(motion: true);
        await player.SignInWithKnownEleven(stored => stored.Wallet["COINS"] = 700);
        // Earned in the stored club only, while the client still shows 700 and foresees 55 by
        // itself. With 55 given, 700 + 55 = 755 has to stand even though the wallet's answer is
        // slowed; with 0 given, the server's 700 has the last word.
        await player.Change(stored => stored.Earn("COINS", given));
        using var slow = player.Line.Slow(late, "userWallets");
        var hasLanded = false;

        // Runs detached, since the bar has to be read while the coins are still flying.
        Detached.Run(() => player.Get<PlayerManager>().RefreshPlayerWalletWithPrediction(55, CurrencyType.COINS, new Point(700, 1200), () => hasLanded = true));
        // News of the gems comes in mid-flight and must not bring the coins' new number forward: a
        // second later 700 still stands.
        player.Get<Bus>().Publish(new PlayerWalletUpdatedEvent(CurrencyType.GEMS));
        await player.Pass(1);
        Assert.Contains("700", player.Read());
        await player.Until(() => hasLanded, "see the coins land");
        await player.Pass(1);

        Assert.Contains(balance, player.Read());
    }

    [AvaloniaFact]
    public async Task Where_it_comes_for_a_flight_only_the_way_back_can_be_pressed()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.OpenSettings();
        await player.Until(() => player.CanPress("Back"), "see the settings");

        // The flight brings the bar onto the settings, where it must not take the Back button
        // away.
        Detached.Run(() => player.Get<PlayerManager>().RefreshPlayerWalletWithPrediction(55, CurrencyType.COINS, new Point(700, 1200)));
        await player.Pass(1);
        player.Picture();
        Assert.True(player.CanPress("Back"));
    }

    [AvaloniaFact]
    public async Task Before_a_match_it_presents_first_the_own_club_and_then_the_opponent()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var store = player.Get<PlayerManager>();
        // The two strengths differ by one, so the number of the wrong side can't pass for the
        // right one.
        store.GetPlayerSquad()!.TeamOvr = 103;
        store.CreateOpponentSquad(new() { TeamOvr = 102, SquadClubInfo = new() { Name = "Harbour Athletic" }, ClubCrest = store.ClubCrest }, []);
        var bar = await player.Find<TopBarView>();
        player.Get<BarsService>().TopBarState.Value = BarsState.PreMatch;

        await Present(ESquadType.Player);
        Assert.Contains(store.GetUserClub()!.Name, Texts());
        await Present(ESquadType.Opponent);
        // The whole list is compared, so a text left over from the own club would fail it.
        Assert.Equal(["102", "Overall", "Harbour Athletic"], Texts());

        async Task Present(ESquadType side)
        {
            player.Get<Bus>().Publish(new PreMatchShowSquadEvent(side));
            await player.Pass(0.5);
            player.Picture(side.ToString());
        }

        // Keeps only texts below the bar in the visual tree, because the rest of the screen shows
        // names and numbers, too.
        IEnumerable<string?> Texts() => player.Seen<TextBlock>().Where(text => bar.IsVisualAncestorOf(text)).Select(text => text.Text);
    }

    [AvaloniaFact]
    public async Task A_season_marks_boosted_stats_and_enters_its_match_with_the_ball_of_its_league()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.OpenSquad();
        var bus = player.Get<Bus>();

        bus.Publish(new LeagueBoostEvent(true, AttBoost: 2));
        // The two events name three stats between them, yet only two marks may stand.
        bus.Publish(new LeagueBoostEvent(true, PreBoost: 1, DefBoost: -1));
        Assert.Equal(2, Marks());

        var ball = (await player.While(player.Get<IViewService>().ShowViewAsync<VFXFootballTransitionView>(EViewKey.VideoTransitionQuickMatch)))!;
        await player.While(ball.SetMaterial("FTUE"));
        // Counted, so that a second callback would show. Skipping doesn't call back at once: 0.6
        // seconds later the count is still 0, and after FinishVFX it is exactly 1.
        var ends = 0;
        ball.PlayVFX(() => ends++);
        ball.SkipVFX();
        await player.Pass(0.6);
        player.Picture();
        Assert.Equal(0, ends);
        await player.Pass(1);
        ball.FinishVFX();
        Assert.Equal(1, ends);

        bus.Publish(new LeagueBoostEvent(false));
        Assert.Equal(0, Marks());

        int Marks() => player.Seen<PathIcon>().Count(icon => icon.Name == "BoostMarker");
    }

    [AvaloniaFact]
    public async Task A_film_calls_back_after_its_last_picture_has_stood()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var film = player.Get<ISceneObjectInstantiator>().Instantiate<VideoTransitionView>();
        film.VfxDurationInSeconds = 1;
        var ends = 0;

        // Two pictures at 2 a second are through after 1 second. At 1.5 the last one must still
        // stand without a callback, and by 2.5 the callback has come once.
        film.PlayVideo(new([Pictures.Emblem, Pictures.Flag("FR")], PicturesPerSecond: 2), () => ends++);
        await player.Pass(1.5);
        Assert.Equal((0, Pictures.Flag("FR")), (ends, ((Image)film.Content!).Source));
        await player.Pass(1);
        Assert.Equal(1, ends);
    }
}
