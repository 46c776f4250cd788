/*
 * Tests the daily streak from the popup's buttons down to the stored wallet: claiming, doubling by
 * video, missed and waiting days, lost answers and midnight. Nearly all tests switch the streak on
 * while the server is prepared, arrive at the popup, and move on by NextVisit, which comes back on
 * a later day, or by Skip, which lets time pass in the running game. StreakDays shows what the
 * popup offers, Stored what was really given, and player.Line delays, cuts, refuses or counts the
 * queries between them. Coins are compared with a balance taken before the first claim, because
 * rewards add up.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Content;
using static Velmora.Game.Daily.DailyRewardsElement;

namespace Velmora.Tests;

public class StreakJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task The_first_day_is_claimed_once_and_doubled_by_a_video_the_next(string language)
    {
        await using var player = Journey.Start(language: language, motion: true, prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        var coins = player.Stored.Amount("COINS");
        await player.Pass(1);
        player.Picture("waiting", large: true);

        // The slow answer keeps the claim under way while the second press and Escape arrive. Only
        // one request may go out, and 200 coins be given once.
        player.Line.Slow(1, "redeemRewardBundle");
        await player.Press("Claim", times: 2);
        player.Key(Key.Escape);
        await player.Film("claim", 3);
        await player.LeaveStreak();
        Assert.Equal((coins + 200, 1), (player.Stored.Amount("COINS"), player.Line.Count("redeemRewardBundle")));

        await player.NextVisit(days: 1);
        // The second day holds a booster and no coins, so the sum at the end of the test has no
        // part for it.
        await player.ClaimStreak();
        await player.NextVisit(days: 1);
        await player.Press("Double");
        await player.See("+ 800");
        await player.SettleStreak();
        player.Picture("doubled");
        await player.LeaveStreak();
        // 200 from the first day, nothing from the second, and 400 from the third twice because of
        // the video, which is the "+ 800" shown.
        Assert.Equal(coins + 200 + 2 * 400, player.Stored.Amount("COINS"));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task Seven_days_end_in_a_card_and_a_missed_day_begins_anew()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        var cards = player.Stored.Cards.Count;
        // Six rounds claim days one to six, and each ends with the visit of the following day, so
        // the loop leaves the popup on day seven.
        for (var day = 1; day < 7; day++)
        {
            await player.ClaimStreak();
            await player.NextVisit(days: 1);
        }
        player.Picture("last");
        // The seventh day gives a card, and a card is not doubled.
        Assert.False(player.CanPress("Double"));
        await player.Press("Claim");
        await player.TakePack();
        await player.LeaveStreak();
        Assert.Equal(cards + 1, player.Stored.Cards.Count);

        await player.NextVisit(days: 1);
        Assert.False(player.Sees(Terms.Get("DailyRewards/FirstWeek")));
        await player.Press("Claim");
        await player.SettleStreak();
        // The day after the card starts a new round: its first day is claimed and the next one
        // waits for tomorrow. The text for the first week is gone by then.
        Assert.Equal([EState.ClaimedIdle, EState.NextClaimable, EState.Locked], player.StreakDays.Take(3));
        player.Picture("second");
        await player.LeaveStreak();

        // Two days later means that one day was missed entirely. The first day is offered again,
        // where a visit after one day would have offered the second.
        await player.NextVisit(days: 2);
        Assert.Equal(EState.Active, player.StreakDays.First());
        await player.ClaimStreak();
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaTheory]
    [InlineData("Claim")]
    [InlineData("Double")]
    public async Task A_booster_that_finds_no_room_is_told_of(string button)
    {
        await using var player = Journey.Start(name: $"No room {button}", prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        await player.ClaimStreak();
        // Twenty is the most the bag holds, and the second day's reward is just this booster.
        // Neither button may push the amount above it, nor show a reward that wasn't given.
        await player.Change(club => club.Wallet["STAMINA_REFILL_BOOSTER"] = 20);
        await player.NextVisit(days: 1);

        await player.Press(button);
        await player.See("Your bag is full");
        await player.Pass(1);
        player.Picture();
        Assert.True(player.Sees("20/20"));
        Assert.Empty(player.Seen<RewardsPopupView>());
        await player.Press("Close");
        await player.LeaveStreak();
        Assert.Equal(20, player.Stored.Amount("STAMINA_REFILL_BOOSTER"));
    }

    [AvaloniaFact]
    public async Task A_reward_that_was_left_waits_and_the_next_follows_it()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        var coins = player.Stored.Amount("COINS");
        player.OpenLink("tessaroll://collection");
        // The link has to wait for the open popup: a second later the game is still in the main
        // menu, and only Escape lets it go on to the collection.
        await player.Pass(1);
        Assert.Equal(EGameState.MainMenu, player.State);
        player.Key(Key.Escape);
        await player.Find<CollectionView>();

        await player.Skip(TimeSpan.FromDays(1));
        await player.Press("Home");
        // The first day was never claimed and is still there a day later. Claiming it pays 200
        // coins and brings up the second day at once.
        await player.Press("Claim");
        await player.Until(() => player.StreakDays.Take(2).SequenceEqual([EState.ClaimedIdle, EState.Active]), "be offered the second day");
        Assert.Equal(coins + 200, player.Stored.Amount("COINS"));

        // Twice the popup is closed with the second day unclaimed. Since the player did come, the
        // day must keep waiting and the streak must not begin anew.
        for (var day = 0; day < 2; day++)
        {
            await player.SettleStreak();
            await player.Press("Close");
            await player.SeeHome();
            await player.NextVisit(days: 1);
        }
        await player.Press("Claim");
        await player.SettleStreak();
        // Skip(1) passes over the first day: the second is now claimed and the third on offer.
        Assert.Equal([EState.ClaimedIdle, EState.Active], player.StreakDays.Skip(1).Take(2));
        player.Picture("third");
    }

    [AvaloniaFact]
    public async Task No_video_is_offered_for_the_card_that_follows_a_day_that_was_left()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        await player.ClaimStreak();
        // Shortens the way to the end. From 4 the next visit claims day five and the one after
        // offers day six, whose successor is the card.
        await player.Change(club => club.Streak = club.Streak with { Day = 4 });
        await player.NextVisit(days: 1);
        await player.ClaimStreak();
        await player.NextVisit(days: 1);
        await player.Until(() => player.CanPress("Double"), "be offered a video");
        // Day six, with its video on offer, is left for a day. Claiming it then uncovers the card
        // in the same popup, and the offer must not carry over to it.
        await player.Skip(TimeSpan.FromDays(1));
        await player.Press("Claim");
        await player.SettleStreak();
        Assert.Equal((EState.Active, false), (player.StreakDays.Last(), player.CanPress("Double")));
    }

    [AvaloniaFact]
    public async Task A_day_that_is_kept_waiting_is_doubled_only_once()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        // The video is watched directly, without claiming the day, so the day waits on with its
        // doubling already used.
        await player.While(player.Get<IRewardedVideos>().Show("DailyStreak_placement_1"));
        await player.Skip(TimeSpan.FromDays(1));
        // Fetches the state of the ads again, so that the missing button rests on the new day's
        // data and not on yesterday's.
        await player.While(player.Get<AdsService>().GetAdsData());
        Assert.False(player.CanPress("Double"));
    }

    [AvaloniaFact]
    public async Task The_days_own_reward_follows_the_videos_also_when_the_streak_comes_only_at_the_second_try()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        var coins = player.Stored.Amount("COINS");
        await player.Until(() => player.CanPress("Double"), "be offered a video");
        // The query for the streak fails three times right after the video. The video's 200 must
        // still be followed by the day's own 200, and the cuts must not be reported as failures.
        player.Line.Cut("loginStreakProgress", times: 3);
        await player.Press("Double");
        await player.Find<RewardsPopupView>();
        await player.SettleStreak();
        Assert.Equal((coins + 2 * 200, EState.ClaimedIdle), (player.Stored.Amount("COINS"), player.StreakDays.First()));
        Assert.Equal(0, player.Get<QueryManager>().ReportedFailures);
    }

    [AvaloniaFact]
    public async Task A_claim_that_is_refused_can_be_repeated_and_one_whose_answer_is_lost_counts()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        var coins = player.Stored.Amount("COINS");
        // A refusal changes nothing: the day stays active and the coins stay as they were, so the
        // button can be used again.
        player.Line.Refuse("redeemRewardBundle", times: 1);
        await player.Press("Claim");
        await player.Pass(5);
        Assert.Equal((EState.Active, coins), (player.StreakDays.First(), player.Stored.Amount("COINS")));

        // the server gave it, and the game never heard
        await player.While(player.Get<QueryManager>().Send(new ClaimRewardQuery(player.Get<DailyRewardsService>().LastResponse!.RewardBundleId)));
        player.ExpectError("Unable to claim bundle id");
        await player.ClaimStreak();
        Assert.Equal(coins + 200, player.Stored.Amount("COINS"));
        Assert.Empty(Books.Differences(player));
    }

    [AvaloniaFact]
    public async Task A_pack_is_opened_also_on_a_day_whose_coins_a_video_doubles()
    {
        await using var player = Journey.Start(prepare: server =>
        {
            server.Switches.Streak = true;
            // Replaces the first day's reward before the game starts. The video turns 200 coins
            // into 400, and the pack beside them still has to be opened.
            server.Get<World>().Economy.Streak[0] = [new("COINS", "200"), new("CARD_PACK", "bronze_five")];
        });
        await player.ArriveAtStreak();
        await player.Until(() => player.CanPress("Double"), "be offered a video");
        await player.Press("Double");
        await player.See("+ 400");
        await player.TakePack();
        await player.LeaveStreak();
    }

    [AvaloniaFact]
    public async Task Who_still_looks_at_his_streak_at_midnight_is_offered_the_next_day()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        await player.Press("Claim");
        await player.SettleStreak();
        // Time passes with the popup open and no new visit, so the popup itself has to move on to
        // the second day.
        await player.Skip(TimeSpan.FromDays(1));
        await player.Until(() => player.StreakDays.Take(2).SequenceEqual([EState.ClaimedIdle, EState.Active]), "be offered the second day");
        await player.ClaimStreak();
    }

    [AvaloniaFact]
    public async Task A_popup_that_is_closed_while_it_opens_claims_nothing_on_its_way_out()
    {
        await using var player = Journey.Start(motion: true, prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        await player.Press("Close");
        await player.SeeHome();
        // Not awaited, because the popup has to be caught while it is still opening.
        Detached.Run(() => player.Get<DailyRewardsService>().ShowDailyRewardsPopup(DailyRewardsService.ShowDailyRewardsPopupMode.OnlyIfRewardAvailable));
        var popup = await player.Find<DailyRewardsPopup>();
        // Both buttons are looked up before the first click, as the popup may be going away by the
        // second. Raising the event directly reaches them even when a pointer couldn't.
        foreach (var button in new[] { "Close", "Claim" }.Select(name => popup.FindControl<Button>(name)!).ToList())
        {
            button.RaiseEvent(new(Button.ClickEvent));
            await player.Pass(0.13);
        }
        await player.Pass(2);
        Assert.Equal(0, player.Line.Count("redeemRewardBundle"));
    }

    [AvaloniaFact]
    public async Task The_streak_is_asked_for_again_at_midnight_and_after_a_failure_but_not_after_a_sign_out()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Streak = true);
        await player.ArriveAtStreak();
        await player.ClaimStreak();
        var streak = player.Get<DailyRewardsService>();
        // The line is cut only inside this block, so the request at midnight fails and later ones
        // can succeed.
        using (player.Line.Cut("loginStreakProgress"))
        {
            await player.Skip(TimeSpan.FromDays(1));
            await player.Rest(31);
        }
        // After the failure no answer is kept, so yesterday's streak can't pass for today's.
        Assert.Null(streak.LastResponse);
        Assert.Equal(0, player.Get<QueryManager>().ReportedFailures);
        var asked = player.Line.Count("loginStreakProgress");
        await player.Skip(TimeSpan.FromMinutes(2));
        await player.Rest(31);
        // Two minutes later exactly one more request has gone out, and it brought the second day.
        Assert.Equal((2, asked + 1), (streak.LastResponse?.CurrentDay, player.Line.Count("loginStreakProgress")));

        player.Line.Refuse("loginStreakProgress", times: 1);
        await player.While(streak.RequestDailyRewards());
        // The refused request would be tried again like the one before. After the sign-out it must
        // not be: the refused one makes asked + 2, and three minutes add nothing.
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.Skip(TimeSpan.FromMinutes(3));
        await player.Rest(31);
        Assert.Equal(asked + 2, player.Line.Count("loginStreakProgress"));
    }

    /// <summary>
    /// On day three with 90 minutes to the next reward, 1.5 hours and the four days from day four
    /// to day seven remain, 97.5 hours. If day three itself still waits, five whole days remain,
    /// 120 hours. A plain Theory is enough, as no view is created.
    /// </summary>
    [Theory]
    [InlineData("", 90, 4 * 24 + 1.5)]
    [InlineData("waiting", null, 5 * 24)]
    public void The_first_streak_ends_with_its_seventh_day(string bundle, int? minutes, double hours) =>
        Assert.Equal(hours, DailyRewardsPopup.FirstStreakLeft(new() { CurrentDay = 3, RewardBundleId = bundle, NextRewardAvailableInMinutes = minutes }).TotalHours);
}
