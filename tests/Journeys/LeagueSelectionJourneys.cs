/*
 * Drives the league map in a headless Avalonia session, from signing in to the screen or state
 * that a chosen league or region leads to. Each test starts its own Journey, reaches the map
 * through Arrive or by the same steps written out, and picks a league through Choose. Client-side
 * values such as config or offers are overwritten after they have been loaded and before the map
 * opens, because the map is built from them. Results are read both from the screen and from the
 * services behind it.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class LeagueSelectionJourneys
{
    /// <summary>
    /// League ids as the panels carry them. England and France lie in the region shown first,
    /// together with ids 2 and 3; Usa appears after the switch to "Far Shores".
    /// </summary>
    const int England = 0, France = 1, Usa = 4;

    [AvaloniaTheory]
    [InlineData("en", "France: not open yet", "Reach club level 6")]
    [InlineData("de", "Frankreich: noch zu", "Erreiche Clublevel 6")]
    public async Task A_locked_league_tells_what_opens_it(string language, string title, string condition)
    {
        await using var player = Journey.Start(name: $"LockedLeague-{language}", language: language);
        await Arrive(player);
        // Sorted by the height of each panel's middle and then from left to right, so the ids 0 to
        // 3 are expected in reading order.
        var places = player.Seen<LeaguePanel>().OrderBy(panel => player.Middle(panel).Y).ThenBy(panel => player.Middle(panel).X);
        Assert.Equal([0, 1, 2, 3], places.Select(panel => panel.League.Id));
        Assert.Equal([true, false], player.Seen<Button>().Where(pin => pin.Name == "Region").Select(pin => pin.IsEnabled));
        Assert.True(player.Sees("1/4"));
        player.Picture("map", large: true);

        await Choose(player, France);
        await player.See(title);
        await player.See(condition);
        player.Picture("locked");
        var bars = player.Get<BarsService>();
        // The locked panel hides the top bar. The first Escape closes just the panel and brings
        // the bar back, the second leaves the map. The selected league must still be England,
        // since touching a locked league may not select it.
        Assert.False(bars.TopBarVisibility.Value);
        await player.Keys(Key.Escape);
        await player.NoLongerSee(title);
        Assert.Equal((true, false, England), (bars.TopBarVisibility.Value, bars.TabBarVisibility.Value, player.Leagues.SelectedLeagueId));
        await player.Keys(Key.Escape);
        await player.Reach(EGameState.MainMenu);
    }

    [AvaloniaFact]
    public async Task A_league_that_the_club_has_earned_leads_to_its_reward()
    {
        await using var player = Journey.Start();
        await Arrive(player);
        // This changes the stored club, so the game learns of it through the fetch that follows.
        // Without that fetch the home screen would have no reason to show the dot.
        await player.Change(club => club.Supporters = 200);
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        await player.While(player.Go(EGameState.MainMenu));
        await player.Find<Border>(dot => dot.Name == "Earned");
        player.Picture("home");

        await player.While(player.Go(EGameState.QuickMatch));
        await Choose(player, France);
        // The same touch that explains a locked league in the test above leads to the club's
        // rewards here, because the level is reached and the reward still waits. The view has to
        // show the step that opens France.
        await player.Reach(EGameState.ClubProgression);
        await player.Find<ClubStepCell>(step => step.Shown?.League == France);
    }

    [AvaloniaFact]
    public async Task A_region_that_the_club_has_earned_leads_to_the_reward_that_opens_it()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        await player.Change(club => club.Supporters = 1500);
        await player.While(player.Get<ClubProgressionService>().FetchUserClubProgression());
        await player.While(player.Go(EGameState.QuickMatch));
        await player.See("Club level 18");
        player.Picture(large: true);
        // With the region earned but not yet opened, its button leads to the reward instead of
        // turning the map.
        await player.Press("Far Shores");
        await player.Reach(EGameState.ClubProgression);
        await player.Find<ClubStepCell>(step => step.Shown?.League == Usa);
    }

    [AvaloniaFact]
    public async Task A_league_that_waits_for_another_names_it_and_one_that_is_open_for_a_time_has_no_panel()
    {
        await using var player = Journey.Start(motion: true);
        await player.SignIn();
        await player.KnowLeagues();
        // The requirement is rewritten in the loaded config before the map is built. Target 40 and
        // the source league's key become the text "First earn 40 points there: England".
        var france = player.Leagues.Config.FindLeagueConfig(France)!.InitialUnlockRequirement!;
        (france.ObjectiveType, france.ObjectiveTarget, france.SourceLeagueLocalizationKey) = ("LeaguePoints", 40, "Leagues_England");
        // A league with an end time is put among those of the first region, where the map must
        // leave it out.
        player.Leagues.Config.Regions[0].Leagues.Add(new() { Id = 12, Name = "League_Cup", LeagueEndTime = player.Now.UtcDateTime.AddDays(1) });
        await player.While(player.Go(EGameState.QuickMatch));
        await player.See("Club level ??");
        await player.Film("opening", seconds: 0.6, pictures: 4);
        Assert.DoesNotContain(player.Seen<LeaguePanel>(), panel => panel.League.Id == 12);
        await Choose(player, France);
        await player.Film("locked", seconds: 0.3, pictures: 3);
        await player.See("First earn 40 points there: England");
    }

    [AvaloniaFact]
    public async Task A_league_of_another_region_is_entered_over_the_map_once_the_server_tells_its_progress()
    {
        await using var player = Journey.Start();
        await Arrive(player, opened: Usa);
        // Counts selections over the whole test: still 0 after the refused request, exactly 1
        // after the answered one.
        var chosen = 0;
        using var listening = player.Get<Bus>().Subscribe<LeagueSelectedEvent>(_ => chosen++);
        await player.Press("Far Shores");
        await player.See("Veterans");
        Assert.False(player.Sees("Spain"));
        await player.Pass(1);
        player.Picture();

        player.ExpectError("getting player progression");
        // Refusing the progress request must end in the general error, with no event sent and
        // England still selected.
        using (player.Line.Refuse("userLeague"))
        {
            await Choose(player, Usa);
            await player.See(Terms.Get("MarketMenu/GeneralError"));
        }
        Assert.Equal((0, England), (chosen, player.Leagues.SelectedLeagueId));

        // The answer is held back until the block ends, which keeps the loading text on screen
        // long enough to be seen. The choice completes after that.
        using (player.Line.Hold("userLeague"))
        {
            await Choose(player, Usa);
            await player.See("One moment");
            player.Picture("loading");
        }
        await player.Until(() => chosen == 1, "choose the league");
        Assert.Equal(new("Region B", Usa, 20), player.Leagues.LastPlayedLeague);
        Assert.Equal(ESquadEntryPoint.LeagueMapRegion, player.Get<PlayerManager>().LastSquadEntryPoint);
    }

    [AvaloniaFact]
    public async Task The_deal_of_the_day_stands_on_its_league_and_goes_to_the_next_ones()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        var shop = player.Get<ShopService>();
        await player.While(shop.GetLatest(true, default));
        // The offer is moved to France and the first deal ends in 30 seconds, so the rest of 35
        // seconds passes its end and the next deal must stand on England.
        shop.LeaguePackOffers!.LeagueId = France;
        shop.DailyDeals[0].EndTime = player.Now.UtcDateTime.AddSeconds(30);
        await player.While(player.Go(EGameState.QuickMatch));
        await player.See("Deal of the day");
        Assert.Equal(France, LeagueOfDeal());
        player.Picture();

        await player.Rest(35);
        await player.Until(() => LeagueOfDeal() == England, "see the next deal");
        await player.Press("Deal of the day");
        await player.Reach(EGameState.Shop);

        // Gives null while no panel shows the deal, so the waiting goes on. Two panels with the
        // deal would make SingleOrDefault throw.
        int? LeagueOfDeal() => player.Seen<LeaguePanel>().SingleOrDefault(panel => Journey.TextsIn(panel).Contains("Deal of the day"))?.League.Id;
    }

    [AvaloniaFact]
    public async Task The_button_of_the_last_league_tells_its_tier_or_its_next_match()
    {
        await using var player = Journey.Start();
        await Arrive(player);
        var play = (await player.Find<LeagueSelectionView>()).FindControl<LeaguePlayButton>("Play")!;
        Assert.False(play.IsVisible);
        play.Init(default);
        await player.See("England - Tier I");
        // The button names the match to come, not those played: 3 played of 10 gives "4/10". Init
        // is called again so that it reads the changed progress.
        player.Leagues.GetCurrentLeagueProgression()!.PlayedMatches = 3;
        play.Init(default);
        await player.Press("England - 4/10");
        Assert.Equal(ESquadEntryPoint.LeagueMapPlay, player.Get<PlayerManager>().LastSquadEntryPoint);
    }

    /// <summary>
    /// Signs in, loads the leagues and waits until the map can be judged. A league passed as opened
    /// is unlocked first and then fetched, so the map is built with it open. All also holds for no
    /// pictures, which is why the map itself is awaited before the grounds.
    /// </summary>
    static async Task Arrive(Journey player, int? opened = null)
    {
        await player.SignIn();
        await player.KnowLeagues();
        if (opened is { } league)
        {
            await player.OpenLeague(league);
            await player.While(player.Leagues.FetchUnlockedLeagues());
        }
        await player.While(player.Go(EGameState.QuickMatch));
        await player.Find<Canvas>(map => map is { Name: "Map", Background: not null });
        await player.Until(() => player.Seen<LeagueStadiumPicture>().All(picture => picture.Background != null), "see the grounds");
    }

    /// <summary>
    /// Waits for the panel with this id and touches it, whether the league is open or locked.
    /// </summary>
    static async Task Choose(Journey player, int league) => await player.Touch(await player.Find<LeaguePanel>(panel => panel.League.Id == league));
}
