/*
 * Trials of events and a weekly board that run out while the player is in the game. Each signs in,
 * moves the time on with Skip and checks that the screens follow: no cheer for a late deed, a
 * prize for the finished event, the board of the new week. In the last two, home is not entered
 * again after the skip; Rest only lets time pass there, so the open screen has to notice the end
 * by itself.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>Each fails today, and passes with mends.diff.</summary>
public class RewardTrials
{
    [AvaloniaFact]
    public async Task An_event_that_is_over_cheers_no_deed()
    {
        await using var player = Journey.Start(motion: true, prepare: server => server.Switches.PartnerEvent = true);
        await player.SignIn();
        await player.Find<HomeLeaderboardEventWidget>();
        await player.Skip(TimeSpan.FromDays(1));
        await player.ComeHomeAgain();
        await player.See("Pack party");
        await OpenPack();
        await player.ComeHomeAgain();
        await player.Skip(TimeSpan.FromDays(3));
        await player.ComeHomeAgain();
        await player.See("Over");
        await player.Pass(8);
        // A toast can come and go between two checks, so each frame is looked at, and the flag
        // stays true once one was seen.
        var cheered = false;
        using var watching = player.Frames.OnTick(() => cheered |= player.Seen<LeaderboardEventToastNotifComponent>().Any());
        await OpenPack();
        await player.Pass(4);
        Assert.False(cheered);

        async Task OpenPack()
        {
            var pack = await player.Win("SHOP_REWARDS", "bronze_five", ("CARD_PACK", "bronze_five"));
            // Not awaited at once, because the claim goes on while the pack is being taken.
            var claim = player.Get<RewardsService>().ClaimReward(pack, isShopReward: true);
            await player.TakePack();
            await player.While(claim);
        }
    }

    [AvaloniaFact]
    public async Task An_event_that_ends_while_home_stays_open_gives_its_prize()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.PartnerEvent = true);
        await player.SignIn();
        await player.WinLeagueMatches(200);
        await player.ComeHomeAgain();
        await player.Find<HomeLeaderboardEventWidget>();
        await player.Skip(TimeSpan.FromDays(1));
        await player.Rest(300);
        await player.See("Over");
        await player.Press("PartnerEvent");
        // The finished state alone wouldn't do: the matches won before the end must have left a
        // prize to collect.
        await player.Find<LeaderboardEventView>(view => view.State == LeaderboardEventView.EViewState.EventFinishedWithRewards);
    }

    [AvaloniaFact]
    public async Task A_week_that_ends_while_home_stays_open_is_not_shown_as_this_one()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Skip(TimeSpan.FromDays(7));
        await player.Rest(300);
        await player.Press("WeeklyBoard");
        await player.Find<VelmoraLeaderboardView>(view => view.ViewState == EViewState.Opened);
        await player.Pass(3);
        // An end that lies behind the server's time would mean that last week's board is still
        // shown.
        Assert.True(player.Get<LeaderboardService>().Leaderboards[ELeaderboardType.WEEKLY_LEAGUE_POINTS].EndTime > player.Get<DateTimeUtil>().GetServerTime());
    }
}
