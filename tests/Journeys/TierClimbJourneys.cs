/*
 * Journeys through the climb from the first league tier to the second, played on the game's
 * screens against a test server. EarnSecondTier brings a club to the open tier list with the climb
 * already earned; from there a test presses the button or calls UpgradeLeagueTier itself, while
 * requests are held, cut, refused or robbed of their answer. What the client shows is then
 * compared with what the server has stored, as the two can drift apart when a request fails.
 * KnowNewSeason makes that comparison for the season after a climb, and EnterWithoutRewards enters
 * a league whose season rewards are missing.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.LogicalTree;
using Velmora.Server.Rewards;

namespace Velmora.Tests;

public class TierClimbJourneys
{
    /// <summary>
    /// Tier ids count from 0 and the screens from 1, so id 1 is what the player reads as tier 2.
    /// </summary>
    const int England = 0, SecondTier = 1;
    /// <summary>
    /// Progress names the request that is held or refused below to keep the client from learning
    /// its league progression.
    /// </summary>
    const string RatingQuestion = "Enjoying the game?", Progress = "nextTierSeasonRewardTrack";

    /// <summary>
    /// Nothing has been played and only one English card is left, so no demand may be shown as
    /// fulfilled and the upgrade can't be pressed.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en", "English cards: 1/2", "12 points in a season")]
    [InlineData("de", "1/2", "für 12 Punkte")]
    public async Task The_next_tier_tells_what_is_missing_and_shows_the_cards_that_count(string language, string demand, string key)
    {
        await using var player = Journey.Start(name: "TierDemands", language: language);
        await player.SignIn();
        await player.Own(120);
        await player.EnterLeague();
        var english = player.Get<PlayerManager>().UserFootballers.Where(card => card.CardData.Player.Country == "England").ToList();
        // Only the first English card keeps its country, which makes the demand for two read 1/2.
        // The change is made to the client's cards, not to the stored club.
        foreach (var card in english.Skip(1)) card.CardData.Player.Country = "Wales";
        await OpenTierList(player);
        await player.See(demand);
        await player.See(key);
        Assert.DoesNotContain(player.Seen<SquadRequirementInfo>(), row => row.IsFulfilled);
        Assert.False(player.CanPress("Upgrade"));
        player.Picture("list");

        await player.PressByKeys("ShowCards");
        await player.Find<SquadRequirementCardInfo>();
        // Two cards are demanded and one is there, so the second place is shown empty and gives
        // null.
        Assert.Equal([english[0].FootballerId, null], player.Seen<SquadRequirementCardInfo>().Select(place => place.Card?.FootballerData?.FootballerId));
        await player.Pass(0.3);
        player.Picture("cards");
        // Escape closes one layer at a time: first the cards, then the list, while the league
        // screen underneath stays.
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<SquadRequirementCardInfo>());
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<LeagueTierListPanel>());
        Assert.Equal(EGameState.QuickMatch, player.State);
    }

    [AvaloniaFact]
    public async Task A_tier_is_climbed_once_with_ceremony_and_then_the_game_asks_for_a_rating()
    {
        await using var player = Journey.Start(motion: true);
        await EarnSecondTier(player);
        await player.See("English cards: 2/2");
        await player.Pass(0.5);
        player.Picture("ready");
        // While the request is held the climb is undecided: the second press must not send another
        // request, and Escape must not close the list. The count of 1 further down proves the
        // former.
        using (player.Line.Hold("upgradeLeagueTier"))
        {
            await player.Press("Climb to tier 2", times: 2);
            await player.Keys(Key.Escape);
            Assert.Single(player.Seen<LeagueTierListPanel>());
        }
        await player.Find<TierCeremony>();
        await player.Film("ceremony", seconds: 3, pictures: 10);
        // The rating question may come only after Enter has dismissed the ceremony.
        Assert.True(player.Sees("Up to tier 2!") && !player.Sees(RatingQuestion));
        await player.Keys(Key.Enter);
        await player.See(RatingQuestion, seconds: 0.5);
        player.Picture("rating");
        Assert.Equal((1, SecondTier), (player.Line.Count("upgradeLeagueTier"), player.Stored.Leagues.Single().Tier));

        // The rating page can't be opened from here, so that error is announced before Yes is
        // pressed. Copy is the player's other way to the address, and the page behind it is
        // fetched directly.
        player.ExpectError($"{player.Server!.Address}/rate can't be opened");
        await player.Press("Yes");
        await player.Press("Copy");
        using var browser = player.Line.CreateClient();
        Assert.Contains("Thank you", await player.While(browser.GetStringAsync($"{player.Server.Address}/rate")));
        // The list goes on from the tier just reached: id 1 is stored, so the next offer is tier
        // 3.
        await OpenTierList(player);
        await player.See("Climb to tier 3");
    }

    /// <summary>
    /// A climb after 4 of 10 matches ends the season at once. The screen has to say beforehand how
    /// many matches are left (10 - 4 = 6) and show the summary afterwards, whether the climb starts
    /// at the squad or at home.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("squad")]
    [InlineData("home")]
    public async Task A_season_that_a_climb_cuts_short_is_named_before_and_tells_its_summary_after(string from)
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player, won: 4);
        if (from == "home")
        {
            // what the points have won would be handed over at the door
            await player.Change(club => club.Bundles.Clear());
            // The first Escape closes the tier list, the second leaves the league for home.
            await player.Keys(Key.Escape, Key.Escape);
            await player.SeeHome();
            await player.Press("Climb!");
        }
        await player.See("Matches left: 6");
        player.Picture($"{from}-ready");
        await player.PressByKeys("Upgrade");
        await player.See(RatingQuestion);
        // The summary has to wait for the rating question to be closed; three seconds give one
        // that doesn't wait the time to show itself.
        await player.Pass(3);
        Assert.False(player.Sees("Season over"));

        await player.Keys(Key.Escape);
        await player.See("Season over");
        await player.Pass(3);
        player.Picture($"{from}-summary");
        // The summary belongs to the season left behind, so it still has tier id 0 although the
        // climb has gone through.
        Assert.Equal((0, 4, 12), (player.Season.CurrentSeasonData!.TierId, player.Season.CurrentSeasonData.Wins, player.Season.CurrentSeasonData.Points));
        // The free kick that nobody took still pays its 37 gems.
        Assert.True(player.Sees("+37"));
        Assert.Empty(Books.Differences(player));
        await player.PressByKeys("Leave");
        await player.SeeHome();
        await player.See("Tier 2");
        // Once the summary has been left, the stored league holds no ended season any more.
        Assert.Null(player.Stored.Leagues.Single().Ended);
    }

    /// <summary>
    /// Both sessions share one folder, and the first is disposed before the second starts. The
    /// summary can therefore rest only on what was stored, not on what the client remembered.
    /// </summary>
    [AvaloniaFact]
    public async Task What_the_lower_tiers_track_has_given_is_in_the_summary_also_after_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        await using (var player = Journey.Start(folder))
        {
            await EarnSecondTier(player, won: 4);
            await player.PressByKeys("Upgrade");
            await player.See(RatingQuestion);
        }

        await using (var player = Journey.Start(folder))
        {
            await player.BePaidAtHome();
            await player.PlaySeason();
            // The season's 12 points pass both steps of the track, so the summary has to add up
            // both gifts to 600.
            await player.See("Season over");
            // for 2 and for 9 points
            await player.See($"+{200 + 400}");
            player.Picture();
        }
        // Deleted only here, after the second journey has been disposed, because both work in it.
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_climb_that_is_refused_keeps_the_tier_and_can_be_tried_again()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        player.ExpectError("Failed to upgrade league tier");
        // Only one request is refused, so the second press of the same button gets through.
        player.Line.Refuse("upgradeLeagueTier", times: 1);
        await player.Press("Climb to tier 2");
        await player.See("The climb didn't work");
        // The rating question follows a failed climb, too. Once closed with Escape it must not
        // come again after the climb that succeeds.
        await player.See(RatingQuestion);
        await player.Keys(Key.Escape);
        await player.NoLongerSee(RatingQuestion);
        Assert.Equal(0, player.Leagues.SelectedTierId);

        await OpenTierList(player);
        await player.Press("Climb to tier 2");
        // The list closes by itself when the climb is through, so its going is the sign that the
        // tier can be checked.
        await player.Until(() => !player.Seen<LeagueTierListPanel>().Any(), "climb");
        Assert.Equal(SecondTier, player.Leagues.SelectedTierId);
        Assert.False(player.Sees(RatingQuestion));
    }

    /// <summary>
    /// Track elements are built from the rewards, so finding one after Play proves that the missing
    /// rewards have been fetched by then.
    /// </summary>
    [AvaloniaFact]
    public async Task Rewards_that_did_not_come_with_a_climb_come_with_the_seasons_first_match()
    {
        await using var player = Journey.Start();
        await EnterWithoutRewards(player);

        await player.Press("Play");
        await player.Find<LeagueSeasonRewardTrackElement>();
    }

    [AvaloniaFact]
    public async Task Rewards_that_come_when_the_season_has_been_left_build_nothing_there()
    {
        await using var player = Journey.Start();
        await EnterWithoutRewards(player);
        LeagueSeasonRewardTrack track;
        // The rewards are held until home is reached, so that their answer arrives for a screen
        // that has gone.
        using (player.Line.Hold("SEASON_REWARDS"))
        {
            await player.Press("Play");
            // Kept in a variable, because the track can't be found on the screen once the league
            // has been left, yet its children still have to be examined.
            track = await player.Find<LeagueSeasonRewardTrack>();
            await player.Pass(3);
            await player.Go(EGameState.MainMenu);
        }
        await player.Pass(1);

        Assert.Empty(track.GetLogicalDescendants().OfType<LeagueSeasonRewardTrackElement>());
    }

    [AvaloniaFact]
    public async Task With_the_server_gone_a_climb_ends_at_home_and_is_offered_again()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        // Marked as rated, so that no rating question steps between the failure message and home.
        player.Get<PreferenceStore>().Set("ALREADY_RATED", 1);
        foreach (var error in new[] { "Failed to upgrade league tier", "getting player progression", "Failed to fetch reward tracks" }) player.ExpectError(error);
        using (player.Line.Cut())
        {
            await player.Press("Climb to tier 2");
            await player.See("The climb didn't work", seconds: 120);
        }
        // Ok is pressed when the line is back, so home can load and offer the climb again. If Ok
        // could still be pressed there, a second message would have been stacked behind the first.
        await player.Press("Ok");
        await player.SeeHome();
        Assert.False(player.CanPress("Ok"));
        await player.See("Shop");
        await player.See("Climb!");
    }

    [AvaloniaFact]
    public async Task A_climb_whose_answer_is_lost_is_celebrated_and_no_failure()
    {
        await using var player = Journey.Start(motion: true);
        await EarnSecondTier(player);
        // The server carries out the climb but its answer is lost. The client has to find out by
        // itself that the tier was reached, and celebrate instead of reporting a failure.
        using (player.Line.LoseAnswer("upgradeLeagueTier"))
        {
            await player.Press("Climb to tier 2");
            await player.See("One moment");
            player.Picture("waiting");
            await player.Find<TierCeremony>();
        }
        await player.Pass(1);
        player.Picture();
        Assert.False(player.Sees("That didn't work"));
    }

    /// <summary>
    /// Of ten matches, 4 leave the season open and 10 complete it; in both cases the free kick has
    /// to be settled before the climb ends the season.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(4)]
    [InlineData(10)]
    public async Task No_climb_ends_a_season_before_its_free_kick_is_taken(int played)
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        // The scores go into the stored club alone. The client's progression is then set to 0
        // points and marked as outdated, so its own numbers don't tell it of the free kick.
        await player.Change(club => club.Leagues.Single().Season.Matches[..played].ForEach(match => match.Score = new(1, 0)));
        // the game hasn't heard yet what the last match has earned
        var progression = player.Leagues.GetCurrentLeagueProgression()!;
        (progression.TotalPoints, progression.IsOutdated) = (0, true);
        var gems = player.Money.Gems;
        player.ExpectError("Failed to upgrade league tier");
        // With the free kick's request cut, the climb must not go on and returns -1. The next call
        // settles the kick first and then climbs, so it returns tier id 1 and the gems rise by
        // exactly 37.
        using (player.Line.Cut("pickShootingDrillReward")) Assert.Equal(-1, await player.While(player.Leagues.UpgradeLeagueTier()));
        Assert.Equal(SecondTier, await player.While(player.Leagues.UpgradeLeagueTier()));
        Assert.Equal(gems + 37, player.Money.Gems);
    }

    [AvaloniaFact]
    public async Task A_climb_of_which_the_game_never_heard_is_known_at_home()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        player.ExpectError("Failed to upgrade league tier");
        player.ExpectError("getting player progression");
        // The answer to the climb is lost and both fetches that could tell of the new tier are
        // refused. The client therefore reports a failure although the server has climbed.
        using (player.Line.LoseAnswer("upgradeLeagueTier"))
        using (player.Line.Refuse(Progress))
        using (player.Line.Refuse("unlockedUserLeagues"))
        {
            await player.Press("Climb to tier 2");
            await player.See("The climb didn't work", seconds: 120);
        }
        await player.Keys(Key.Escape, Key.Escape);
        await player.SeeHome();
        // The climb isn't pressed again: coming home has to be enough to learn of the new tier.
        await player.See("Tier 2", seconds: 5);
    }

    [AvaloniaFact]
    public async Task The_new_tiers_season_is_known_though_the_fetches_after_the_climb_are_refused()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        player.ExpectError("getting player progression");
        // Nothing lifts these refusals before the check, so the new season can't be learned from
        // either fetch.
        player.Line.Refuse(Progress);
        player.Line.Refuse("unlockedUserLeagues");
        await KnowNewSeason(player, player.Leagues.UpgradeLeagueTier());
    }

    [AvaloniaFact]
    public async Task An_answer_from_before_the_climb_does_not_bring_the_old_season_back()
    {
        await using var player = Journey.Start();
        await EarnSecondTier(player);
        // Declared out here because the climb is awaited only after the hold has ended.
        Task<int> climb;
        using (player.Line.Hold(Progress))
        {
            // The refresh is sent first and its answer held; half a second lets it get on its way.
            // The hold ends only when the client knows its new tier, so the late answer meets a
            // client that has already moved on.
            _ = player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetCurrentUserLeagueId());
            await player.Pass(0.5);
            climb = player.Leagues.UpgradeLeagueTier();
            await player.Until(() => player.Leagues.GetCurrentTierIdForLeague(England, isUnlocked: true) == SecondTier, "climb");
        }
        await KnowNewSeason(player, climb);
    }

    /// <summary>
    /// Checks that the client has arrived in the season the server has stored. The running fetches
    /// are waited for first, since one of them could still overwrite the new season after an
    /// earlier check.
    /// </summary>
    static async Task KnowNewSeason(Journey player, Task<int> climb)
    {
        Assert.Equal(SecondTier, await player.While(climb));
        await player.Until(() => !player.Leagues.ProgressionFetchInProgress, "get all answers");
        // Match ids are compared and not their number, because the old season could have just as
        // many matches.
        Assert.Equal(player.Stored.Leagues.Single().Season.Matches.Select(match => match.Id), player.Leagues.GetCurrentLeagueProgression()!.SeasonMatches);
        Assert.Equal(SecondTier, player.Leagues.GetCurrentTierIdForLeague(England, isUnlocked: true));
        Assert.NotNull(player.Leagues.GetCurrentLeagueProgression()!.SeasonStatBoost);
    }

    /// <summary>As after a climb on a bad line.</summary>
    static async Task EnterWithoutRewards(Journey player)
    {
        await player.SignIn();
        await player.KnowLeagues();
        await player.EnterLeague();
        // Only the client's configuration is emptied. The server still has the rewards and can
        // deliver them later.
        player.Leagues.GetTierConfig(0)!.SeasonRewards = [];
        player.ExpectError("Season rewards count is 0");
    }

    /// <summary>
    /// Leaves the player at the open tier list with what the second tier demands. Each free kick
    /// prize becomes 37 gems, so the gain is known whichever one is picked. With won at 0 the range
    /// of matches is empty and no score is set; won must not exceed the season's number of matches.
    /// </summary>
    static async Task EarnSecondTier(Journey player, int won = 0)
    {
        await player.SignIn();
        await player.KnowLeagues();
        // the points earn a free kick, which is never taken
        Array.Fill(player.Server!.Get<Velmora.Server.Content.World>().Ladder.FreeKick.Prizes, new(RewardKinds.Gems, "37"));
        await player.Own(120);
        await player.ScoreInLeague(England, 12);
        await player.Change(club =>
        {
            club.Unlocks.Add(new("key", RewardKind.LeagueTier, $"{SecondTier}"));
            club.Leagues.Single().Season.Boost = 0;
            foreach (var match in club.Leagues.Single().Season.Matches[..won]) match.Score = new(1, 0);
        });
        // The change above went past the client, so it has to fetch its progression again before
        // the league is entered.
        await player.While(player.Leagues.RefreshSpecificLeagueProgressions(player.Leagues.GetCurrentUserLeagueId()));
        await player.EnterLeague();
        await OpenTierList(player);
    }

    /// <summary>
    /// Looks the button's text up by its term, so it is found in German as well. Waiting for full
    /// opacity keeps the next press or picture out of the fade-in.
    /// </summary>
    static async Task OpenTierList(Journey player)
    {
        await player.Press(Terms.Get("Leagues/BTN/Next_Tier"));
        await player.Find<LeagueTierListPanel>(panel => panel.Opacity == 1);
    }
}
