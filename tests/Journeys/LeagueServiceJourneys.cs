/*
 * Compares the league state that the game keeps with what the server stores and decides, covering
 * card demands, tier climbs, points, prestige rewards and the league played last. The tests change
 * the server's side with calls such as Own, OpenLeague and ScoreInLeague, and then fetch before
 * they read player.Leagues, because the game does not know of such a change until it asks. Errors
 * that a step provokes are announced with ExpectError before that step.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Content;
using Velmora.Server.Leagues;

namespace Velmora.Tests;

/// <summary>What the game knows of the leagues, without their screens.</summary>
public class LeagueServiceJourneys
{
    /// <summary>
    /// France and SecondTier share the number 1 but are different kinds of id: one names a league,
    /// the other England's second tier, as tiers count from 0. The first tier of France used here
    /// is 5.
    /// </summary>
    const int England = 0, France = 1, SecondTier = 1;

    /// <summary>
    /// Demands put to both sides. Several kinds come once bare and once with a minimum Overall, and
    /// nationality is written both as a name and as a code, so that each of these ways is compared.
    /// </summary>
    static readonly Ask[] Asks =
    [
        new("Nationality", "England", 0), new("Nationality", "FR", 0, Overall: 65), new("EDITION", "stage", 0), new("EDITION", "rising", 0, Overall: 70),
        new("Age_Min", "30", 0), new("Age_Min", "30", 0, Overall: 66), new("Age_Max", "23", 0), new("Age_Max", "23", 0, Overall: 66),
        new("POSITION", "GKP", 0), new("POSITION", "MID", 0), new("CARD_LEVEL", "3", 0), new("MIN_OVR", "75", 0, Overall: 99),
        new("MIN_ATT", "70", 0), new("MIN_DEF", "70", 0), new("MIN_POS", "70", 0), new("MIN_PRE", "70", 0),
    ];

    [AvaloniaFact]
    public async Task Game_and_server_count_the_same_cards_for_every_kind_of_demand()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Five cards are raised to level 3 so that the CARD_LEVEL demand finds somebody. Owning
        // 700 more gives the other demands both cards that fit and cards that don't.
        await player.Change(club => club.Cards.Take(5).ToList().ForEach(card => card.Level = 3));
        await player.Own(700);
        var (owned, stored) = (player.Get<PlayerManager>().UserFootballers, player.Stored.Cards);
        foreach (var ask in Asks)
        {
            // The server's answer goes through JSON and back, and the game's requirement is built
            // from that copy. A missing minimum becomes 0.
            var told = BackendJson.Read<CardRequirement>(BackendJson.Write(player.Server!.Get<LadderAnswers>().Ask(ask)))!;
            var requirement = Requirements.CreateCardRequirement(Enum.Parse<ERequirementType>(told.RequirementType), told.RequirementValue, 0, told.MinimumOvr ?? 0);
            GameStateUtils.VelmoraGameStateService!.CurrentState!.Container.Inject(requirement).MeetRequirement(owned, out var matching);

            // A demand met by no card or by the whole collection would prove little, so at least
            // one card must fit and at least one must not.
            Assert.InRange(matching.Count, 1, owned.Count - 1);
            // The server judges one card at a time with the demand lowered to one card, so its yes
            // or no tells whether that card counts. Both id lists are sorted because their order
            // doesn't matter.
            var counted = stored.Where(card => player.Server.Get<Demands>().IsMet(ask with { Cards = 1 }, [card])).Select(card => card.Id);
            Assert.True(counted.Order().SequenceEqual(matching.Select(card => card.FootballerId).Order()), $"{ask}");
            Assert.DoesNotContain("{[", Terms.Get(requirement.LocTerm, requirement.Parameters));
        }
    }

    [AvaloniaTheory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_tier_is_climbed_once_with_its_key_its_points_and_its_cards(bool answerIsLost)
    {
        await using var player = Journey.Start(name: $"Climb{answerIsLost}");
        await player.SignIn();
        await player.KnowLeagues();
        var leagues = player.Leagues;
        await player.Own(120);
        await player.ScoreInLeague(England, 12);
        player.ExpectError("Failed to upgrade league tier");
        // Points and cards suffice here but the tier's key is still missing, so the climb gives -1
        // and the tier stays locked.
        Assert.Equal(-1, await player.While(leagues.UpgradeLeagueTier()));
        Assert.True(leagues.CollectionMeetTierRequirement(SecondTier, out _));
        Assert.False(leagues.IsTierUnlocked(SecondTier));

        // The key is a season reward of tier 0. Pending rewards are fetched before it is claimed,
        // and the requirements are refreshed afterwards, which is what lets CanUpgradeToNextTier
        // become true.
        await player.While(player.Get<RewardsService>().UpdatePendingRewards());
        var key = leagues.GetTierConfig(0)!.SeasonRewards.Single(reward => reward.UnlockedTierId == SecondTier);
        await player.While(player.Get<RewardsService>().ClaimSeasonReward(key.RewardId, Showing.Nothing));
        await player.While(leagues.UpdateLeagueRequirementProgression());
        Assert.True(leagues.GetCurrentLeagueProgression()!.CanUpgradeToNextTier);

        // A lost answer must change nothing in the outcome: the climb still returns tier 1, the
        // server has stored tier 1 and not 2, and the 12 points remain.
        if (answerIsLost) player.Line.LoseAnswer("upgradeLeagueTier");
        Assert.Equal(SecondTier, await player.While(leagues.UpgradeLeagueTier()));
        Assert.Equal((SecondTier, SecondTier, 12), (leagues.SelectedTierId, player.Stored.Leagues.Single().Tier, leagues.GetCurrentLeaguePoints()));
        Assert.Equal([0], leagues.GetCurrentLeagueProgression()!.CompletedTiers);
        Assert.Equal(2, leagues.GetCurrentLeagueProgression()!.OpponentTactics.Count);
    }

    [AvaloniaFact]
    public async Task The_tutorial_hears_of_a_climb_that_fails_and_ends_with_points_in_a_true_league()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        var (leagues, store, climbs) = (player.Leagues, player.Get<PlayerManager>(), player.Hear<FtueTierUpgradeEvent>());
        // The tutorial is marked unfinished in the user details and in the local preference alike,
        // so neither place reports it as done.
        store.GetUserDetails()!.FtueCompleted = false;
        player.Get<PreferenceStore>().Set("FtueCompleted", 0);
        player.ExpectError("Failed to upgrade league tier");
        await player.While(leagues.UpgradeLeagueTier());
        Assert.Equal([new(Success: false)], climbs);

        // Starts from the tutorial's own league. A point scored in England then makes the fetch
        // move the last played league to England's tier 0 and end the tutorial, in the game and on
        // the server.
        leagues.SelectLeague("Region A", GameConstants.Ftue.FTUE_LEAGUE_ID, GameConstants.Ftue.FTUE_LEAGUE_TIER1, fromUpgrade: true);
        await player.ScoreInLeague(England, 1);
        await player.While(leagues.FetchRewardTracks());
        Assert.Equal(new("Region A", England, 0), leagues.LastPlayedLeague);
        await player.Until(() => store.IsFtueCompletedHere && player.Stored.FtueCompleted, "end the tutorial");
    }

    [AvaloniaFact]
    public async Task The_points_that_a_tier_asks_for_are_won_in_its_own_league()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.OpenLeague(France);
        await player.KnowLeagues();
        // Only England gets points, while France is the selected league. Tier 1 asks for points
        // from England and is met; tier 6 asks for points from France and is not.
        await player.ScoreInLeague(England, 12);
        await player.While(player.Leagues.RefreshLeagueAfterUnlock(France));
        await player.While(player.Leagues.RefreshProgressionInTurn(England));
        player.Leagues.SelectLeague("Region A", France, 5, fromUpgrade: true);

        Assert.True(IsMet(SecondTier));
        Assert.False(IsMet(6));

        bool IsMet(int tier) => player.Leagues.GetTierConfig(tier)!.Requirements.OfType<PreviousSeasonPointsRequirement>().Single().IsMet;
    }

    [AvaloniaFact]
    public async Task A_prestige_reward_that_is_newly_reached_calls_again()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        var leagues = player.Leagues;
        // Points add up over the rounds to 9, 10, 24 and 25, and the call is expected at 10 and
        // 25. Marking the rewards as viewed after each round keeps the call of 10 points from
        // lasting into the round of 24.
        foreach (var (points, calls) in new[] { (9, false), (1, true), (14, false), (1, true) })
        {
            await player.ScoreInLeague(England, points);
            await player.While(leagues.FetchRewardTracks());
            Assert.Equal(calls, leagues.ShouldShowRedDotNotificationPrestigeRewards(leagues.CurrentLeague));
            leagues.SetLeaguePrestigeRewardsViewed(leagues.CurrentLeague, true);
        }
    }

    [AvaloniaFact]
    public async Task The_league_played_last_is_found_again_also_after_a_failed_fetch_and_a_late_answer_reaches_no_other_account()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.KnowLeagues();
        var leagues = player.Leagues;
        await player.OpenLeague(France);
        leagues.SelectLeague("Region A", France, 5, fromUpgrade: true);
        // The selection reaches the server some time after SelectLeague returns. It has to be
        // stored before ResetValues, as the later fetches have nothing else to find it by.
        await player.Until(() => player.Stored.ClientState?.Contains("\"LeagueId\":1") == true, "store the league");

        leagues.ResetValues();
        player.ExpectError("Failed to fetch reward tracks");
        // Two different requests fail in turn and each attempt reports Error. Neither may leave
        // the service looking initialized or lose the stored league: the third attempt finds
        // France at tier 5, and the fourth has nothing left to do.
        using (player.Line.Refuse("userRewardTracks")) Assert.Equal(ELeagueInitializationResult.Error, await player.While(leagues.FetchLeagueConfigs()));
        player.ExpectError("getting player progression");
        using (player.Line.Refuse("userLeague(")) Assert.Equal(ELeagueInitializationResult.Error, await player.While(leagues.FetchLeagueConfigs()));
        Assert.Equal(ELeagueInitializationResult.Success, await player.While(leagues.FetchLeagueConfigs()));
        Assert.Equal((France, 5), (leagues.CurrentLeague!.Id, leagues.GetCurrentLeagueProgression()!.CurrentTier));
        Assert.Equal(ELeagueInitializationResult.AlreadyInitialized, await player.While(leagues.FetchLeagueConfigs()));

        // The request is started but not awaited, then the values are reset as for another
        // account. Its answer comes after the reset and must be dropped.
        var late = leagues.RefreshSpecificLeagueProgressions(leagues.GetCurrentUserLeagueId());
        leagues.ResetValues();
        await player.While(late);
        Assert.Empty(leagues.PlayerLeagueProgression.LeagueProgressions);
        Assert.False(leagues.IsLeagueUnlocked(France) || leagues.IsPlayerProgressionFetched);
    }
}
