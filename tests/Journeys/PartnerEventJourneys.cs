/*
 * Plays a timed event in which two players add up their points: joining by a first win, pairing by
 * a code, the end with or without a prize, and the change to the next event. AtHome starts a
 * journey with the event switched on, and Open presses the tile at home and waits for the expected
 * state of the event's screen. WinLeagueMatches adds wins without playing them on screen, so
 * ComeHomeAgain usually follows to let the home screen take notice. Many tests hold, refuse, slow
 * or cut single answers of the server to see what the screen makes of it.
 */
using System.Runtime.CompilerServices;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Input.Platform;
using Velmora.Server.Matches.Engine;
using static Velmora.Game.Social.LeaderboardEventView.EViewState;

namespace Velmora.Tests;

/// <summary>A journey begins twelve hours before the end of an event for wins; one for opened packs follows.</summary>
public class PartnerEventJourneys
{
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_win_unlocks_the_event_and_a_friend_takes_the_players_code(string language)
    {
        await using var player = await AtHome("PartnerInvites", language);
        // Both lists fill as the events are published, so they must be set up before the first of
        // them can occur.
        var (unlocked, hinted) = (player.Overhear<UnlockLeaderboardAnalyticEvent>(), player.Overhear<LeaderboardEventAssistantAnalyticEvent>());
        await player.Pass(2);
        player.Picture("home-locked");
        await Open(player, Locked);
        player.Picture("locked", large: language == "en");
        // The prizes open different screens: the third rank a preview of rewards, the first rank
        // the popup of a pack.
        await player.Press("LockedRank3");
        await player.Find<RewardsPreviewView>();
        await player.Keys(Key.Escape);
        await player.Press("LockedRank1");
        await player.Find<SquadBuildingDailyDealPopup>();
        await player.Pass(1);
        player.Picture("pack");
        // The first Escape closes the popup, the second the event's screen, so that the player is
        // home for what follows.
        await player.Keys(Key.Escape, Key.Escape);

        await player.WinLeagueMatches(15);
        await player.ComeHomeAgain();
        var tile = await player.Find<HomeLeaderboardEventWidget>();
        // The tile first comes back still locked and opens before the player's eyes, so both
        // states are checked in this order.
        Assert.Contains("locked", tile.Classes);
        await player.Until(() => !tile.Classes.Contains("locked"), "see the tile open");
        Assert.Equal([new("Winning ways", 11)], unlocked);
        // One point for each win: 15 wins are shown as a gain of 15.
        Assert.Equal("+15", tile.FindControl<TextBlock>("GainedPoints")!.Text);

        await Open(player, NoPartner);
        player.Picture("joined", large: language == "en");
        await player.PressByKeys("Invite");
        await player.Press("CopyCode");
        player.Picture("share");
        // The code is taken from the clipboard, not from the service, so the friend can only join
        // if copying worked.
        var code = (await TopLevel.GetTopLevel(player.Stage)!.Clipboard!.TryGetTextAsync())!;
        await player.Press("ShareCode");
        await player.See($"{Terms.Get("Social/Event/Share", ("PARAM_VALUE", Terms.Get("Social/Event/Titles/WIN_ANY_MATCH")))} {code}");
        await player.Keys(Key.Escape, Key.Escape);
        // Closing the share screens must lead back to the event and not past it.
        await In(player, NoPartner);
        await player.Keys(Key.Escape);
        await player.Until(() => hinted.Count == 1, "hear the assistant");
        await player.ComeHomeAgain();
        await player.Pass(3);
        // The assistant speaks when the player leaves the event without a partner. Another
        // homecoming and three seconds must not make it speak again.
        Assert.Single(hinted);

        using var friend = await OtherPlayer.Join(player);
        await friend.Get(new AcceptPartnershipQuery(code, Running(player).Id));
        // These 30 wins go to the friend, not to the player.
        await player.WinLeagueMatches(30, friend.Id);
        await player.ComeHomeAgain();
        await player.Pass(2);
        player.Picture("home");
        await Open(player, WithPartner);
        await player.See($"{friend.Stored.Name} (+ {Terms.Get("Leagues/Summary/Points_Required", ("0", 30))})");
        player.Picture("paired");
        var theirs = (await friend.Get(new FetchActiveLeaderboardEventQuery())).Leaderboard!.UserPosition!;
        // Seen from the friend's side: his 30 points and the player's 15 make 45, the partner's
        // share is 15, and both hold the same rank.
        Assert.Equal((45, 15, Board(player).UserPosition!.User!.Rank), (theirs.TotalPoints, theirs.Partner!.UserPoints, theirs.User!.Rank));
    }

    [AvaloniaFact]
    public async Task A_friends_code_lets_a_player_in_after_a_slip_and_a_refusal()
    {
        await using var player = await AtHome();
        using var friend = await OtherPlayer.Join(player);
        // The friend alone has points; the player has won nothing, so the event is still locked
        // for him.
        await player.WinLeagueMatches(4, friend.Id);
        var code = (await friend.Get(new FetchActiveLeaderboardEventQuery())).Leaderboard!.InviteCode;
        var confirmed = player.Overhear<LeaderboardEventPartneredConfirmedAnalyticEvent>();
        await Open(player, Locked);
        await player.Press("Enter a code");
        // A quote and a brace could break a request into which they were pasted raw. The expected
        // answer is the ordinary one for an unknown code.
        player.Type("\"} nobody");
        // The answer is held back until the player has closed the entry with Escape. It arrives
        // when the block ends and must then show nothing.
        using (player.Line.Hold("PartnerByInviteCode"))
        {
            await player.Keys(Key.Enter, Key.Escape);
            await In(player, Locked);
        }
        await player.Pass(1);
        Assert.False(player.Sees("Nobody with this code"));
        await player.Press("Enter a code");
        player.Type("\"} nobody");
        await player.Keys(Key.Enter);
        await player.See("Nobody with this code");
        player.Picture("slip");
        await player.Keys(Key.Escape);
        await In(player, Locked);

        await player.Press("Enter a code");
        // Spaces around the code and small letters must not keep it from being found.
        player.Type($" {code.ToLowerInvariant()} ");
        await player.Keys(Key.Enter);
        await player.See($"Team up with {friend.Stored.Name}?");
        // Someone still hammering Enter after the search must not accept the partner by accident:
        // Cancel has to be there afterwards.
        await HurryOn(player);
        player.Picture("confirm");
        await player.Press("Cancel");
        // Nothing is typed again, so the entry must have kept the code after the Cancel.
        await player.Press("Search");
        player.ExpectError("AcceptPartnership");
        // A refused acceptance shows an error and leaves the question open, so that the next
        // Confirm needs no new search.
        using (player.Line.Refuse("acceptRotating"))
        {
            await player.Press("Confirm");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
        }
        // Pressed twice in a row, yet the count below allows only one confirmation.
        await player.Press("Confirm", times: 2);
        await In(player, WithPartner);
        // The pair has the friend's 4 points and none from the player.
        Assert.Equal((4, 1), (Board(player).UserPosition!.TotalPoints, confirmed.Count));

        await player.Touch(await player.Find<LeaderboardEventUserPosition>(row => !row.Classes.Contains("MyPlayer") && player.IsOnTop(row)));
        await player.Find<PlayerProfileView>(profile => profile.ViewState == EViewState.Opened);
        await player.Keys(Key.Escape);
        // Waits until the profile is really gone, because the next Escape is meant for the event's
        // screen.
        await player.Until(() => player.CanPress("Close") && !player.Seen<PlayerProfileView>().Any(), "be back at the event");
        await player.Keys(Key.Escape);
        Assert.Empty(player.Seen<LeaderboardEventView>());
    }

    /// <summary>
    /// 200 wins reach a prize with a pack, 20 wins one of 300 coins.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(200, true)]
    [InlineData(20, false)]
    public async Task The_prize_survives_a_close_and_a_failed_claim_and_is_given_once(int wins, bool isPack)
    {
        await using var player = await AtHome($"PartnerPrize-{wins}");
        var closed = player.Overhear<LeaderboardEventClaimedAnalyticEvent>();
        await FinishWith(player, wins);
        // Noted before the claim, to compare what was given and the rank that is reported.
        var (cards, coins, rank) = (player.Stored.Cards.Count, player.Money.Coins, Board(player).UserPosition!.User!.Rank);
        await Open(player, EventFinishedWithRewards);
        player.Picture("won");
        // Leaving without a claim must not use up the prize; the next Open expects it again.
        await player.Keys(Key.Escape);
        await player.ComeHomeAgain();

        await Open(player, EventFinishedWithRewards);
        // Each claim in this block is refused. The player sees the error, can close the screen and
        // finds the prize still waiting.
        using (player.Line.Refuse("redeemRewardBundle"))
        {
            await player.Press("Claim");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
        }
        await player.Press("Close");
        await Open(player, EventFinishedWithRewards);
        // Only a single request is refused here. The empty list below shows that a failed claim is
        // not reported as a finished one.
        using (player.Line.Refuse("redeemRewardBundle", times: 1)) await player.Press("Claim");
        await player.Pass(1);
        Assert.Empty(closed);
        // The double press must give the prize once: five cards or 300 coins, and one report.
        await player.Press("Claim", times: 2);
        if (isPack) await player.TakePack();
        await player.See("Pack party");
        await player.Pass(3);

        Assert.Equal([new("Winning ways", rank, true, false)], closed);
        Assert.Equal(isPack ? (cards + 5, coins) : (cards, coins + 300), (player.Stored.Cards.Count, player.Money.Coins));
        Assert.Empty(Books.Differences(player));
        await player.ComeHomeAgain();
        // The claimed event must not come back at the next homecoming.
        await player.See("Pack party");
    }

    [AvaloniaFact]
    public async Task An_event_without_a_prize_makes_way_and_a_deed_in_the_next_is_cheered()
    {
        await using var player = await AtHome(motion: true);
        await FinishWith(player, wins: 1);
        // One answer arrives late, when the player has already moved on to the next event. After
        // the four seconds further down it must not have brought the ended event back.
        player.Line.Slow(4, "getRotatingPlayerEvent", times: 1);
        await Open(player, EventFinishedWithoutRewards);
        player.Picture("nothing");
        await player.Press("Got it");
        await player.See("Pack party");
        await player.Pass(4);
        Assert.Equal("Pack party", Running(player).Name);

        // An upgrade is not the deed this event counts, so no toast may appear. The opened pack
        // below is the counterpart.
        player.Get<Bus>().Publish(new UpgradeCompleted());
        await player.Pass(1);
        Assert.Empty(player.Seen<LeaderboardEventToastNotifComponent>());
        var pack = await player.Win("SHOP_REWARDS", "bronze_five", ("CARD_PACK", "bronze_five"));
        var claim = player.Get<RewardsService>().ClaimReward(pack, Showing.Bought);
        await player.Find<LeaderboardEventToastNotifComponent>();
        await player.Pass(1);
        player.Picture("toast");
        await player.Until(() => !player.Seen<LeaderboardEventToastNotifComponent>().Any(), "see the toast go");
        await player.TakePack();
        await player.While(claim);
        await Open(player, NoPartner);
        // The one opened pack gave one point, and that also unlocked the event, as the state
        // without a partner shows.
        Assert.Equal(1, Board(player).UserPosition!.TotalPoints);
    }

    [AvaloniaFact]
    public async Task Nobody_suggests_a_partner_for_an_event_that_is_over()
    {
        await using var player = await AtHome();
        var hinted = player.Overhear<LeaderboardEventAssistantAnalyticEvent>();
        await player.WinLeagueMatches(1);
        await player.ComeHomeAgain();
        await Open(player, NoPartner);
        // While the answers are held, the game cannot learn the result. It has to see from the
        // clock that the event is over, and show it as not yet counted.
        using (player.Line.Hold("getRotatingPlayerEvent"))
        {
            await player.Skip(TimeSpan.FromDays(1));
            await player.Keys(Key.Escape);
            await player.See("Over");
            await player.Pass(2);
            await Open(player, EventFinishedNotProcessedRewards);
            player.Picture();
        }
        // Leaving without a partner would normally bring the assistant's hint, but not once the
        // event is over.
        Assert.Empty(hinted);
        // When the block ends the answers come through, and the open screen changes by itself. A
        // single win earns no prize.
        await In(player, EventFinishedWithoutRewards);
    }

    [AvaloniaFact]
    public async Task Whose_code_was_entered_while_he_was_at_home_finds_his_partner()
    {
        await using var player = await AtHome();
        await player.WinLeagueMatches(1);
        await player.ComeHomeAgain();
        await Open(player, NoPartner);
        await player.Keys(Key.Escape);
        using var friend = await OtherPlayer.Join(player);
        await friend.Get(new AcceptPartnershipQuery(Board(player).InviteCode, Running(player).Id));
        // The player has not come home anew since the friend accepted, so opening the event must
        // itself fetch the partner.
        await Open(player, WithPartner);
    }

    [AvaloniaFact]
    public async Task Whose_code_is_entered_while_he_looks_at_it_finds_his_partner_behind_it()
    {
        await using var player = await AtHome();
        await player.WinLeagueMatches(1);
        await player.ComeHomeAgain();
        await Open(player, NoPartner);
        await player.Press("Invite");
        using var friend = await OtherPlayer.Join(player);
        await friend.Get(new AcceptPartnershipQuery(Board(player).InviteCode, Running(player).Id));
        // The partner arrives while the share screen covers the event; going back has to show him.
        await player.Press("Back");
        await In(player, WithPartner);
    }

    [AvaloniaFact]
    public async Task A_lost_answer_does_not_end_the_event()
    {
        await using var player = await AtHome();
        // The name matches the start of several requests, so the whole refresh fails. The tile
        // must stay, since a lost answer says nothing about the event.
        using (player.Line.Cut("getRotating"))
        {
            await player.While(QueryManager.Quietly(player.Get<LeaderboardService>().RefreshWidget));
            await player.Pass(1);
            Assert.NotEmpty(player.Seen<HomeLeaderboardEventWidget>());
        }
    }

    [AvaloniaFact]
    public async Task Whose_event_ends_before_his_eyes_gets_its_prize_there()
    {
        await using var player = await AtHome();
        await player.WinLeagueMatches(20);
        await player.ComeHomeAgain();
        await Open(player, NoPartner);
        // The entry for a code lies over the event when it ends, and must not keep the prize from
        // being shown.
        await player.Press("EnterCode");
        await player.Skip(TimeSpan.FromDays(1));
        await In(player, EventFinishedWithRewards);
        player.Picture();
        await player.Press("Claim");
        await player.See("Pack party");
        Assert.True(await HasDot(player));
    }

    [AvaloniaFact]
    public async Task The_next_event_is_news_also_to_who_has_only_looked_at_the_last()
    {
        await using var player = await AtHome();
        await Open(player, Locked);
        await player.Keys(Key.Escape);
        await player.Skip(TimeSpan.FromDays(1));
        await player.See("Pack party");
        // The player never joined the first event, so there is no result to show him. The next one
        // takes its place at once and carries the dot.
        Assert.True(await HasDot(player));
        await Open(player, Locked);
        // This event is replaced while its screen is open. The player has thus already seen its
        // successor, and no dot may greet him at home.
        await player.Skip(TimeSpan.FromDays(7));
        await player.Until(() => !player.Sees("Pack party"), "see the next one on the same screen");
        await player.Keys(Key.Escape);
        Assert.False(await HasDot(player));
    }

    [AvaloniaFact]
    public async Task Without_word_of_the_running_event_the_last_ended_one_is_shown()
    {
        await using var player = await AtHome();
        await player.WinLeagueMatches(1);
        await player.Skip(TimeSpan.FromDays(1));
        // Only the request for the running event is refused, so what is known of the ended one has
        // to do.
        using (player.Line.Refuse("getRotatingPlayerActiveEvent")) await player.ComeHomeAgain();
        await Open(player, EventFinishedWithoutRewards);
    }

    [AvaloniaFact]
    public async Task A_waiting_prize_goes_before_the_running_event_also_when_home_never_saw_the_player_join()
    {
        await using var player = await AtHome();
        await player.WinLeagueMatches(200);
        // The day passes before any homecoming, so home learns of the joining and of the end at
        // the same time.
        await player.Skip(TimeSpan.FromDays(1));
        await player.ComeHomeAgain();
        await Open(player, EventFinishedWithRewards);
    }

    [AvaloniaFact]
    public async Task A_prize_is_reached_though_its_event_was_closed_on_this_machine()
    {
        await using var player = await AtHome();
        // Marks the event as closed on this machine before it has a prize. The waiting prize must
        // count for more than the mark.
        player.Get<PreferenceStore>().Set(Running(player).Id, 1);
        await player.WinLeagueMatches(20);
        await player.Skip(TimeSpan.FromDays(1));
        await player.ComeHomeAgain();
        await Open(player, EventFinishedWithRewards);
        await player.Press("Claim");
        await player.See("Pack party");
    }

    [AvaloniaFact]
    public async Task After_a_sign_out_the_event_is_news_to_the_next_player()
    {
        await using var player = await AtHome();
        await Open(player, Locked);
        await player.Keys(Key.Escape);
        Assert.False(await HasDot(player));
        // What was seen belongs to the player who signed out, so the dot has to return at the next
        // sign-in.
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.SignIn();
        Assert.True(await HasDot(player));
    }

    [AvaloniaFact]
    public async Task Matches_that_are_played_count_for_the_event_and_the_week()
    {
        await using var player = await AtHome();
        // A goal for the player and none for the other side make this match a win.
        player.Arrange([new(MomentKind.Goal)], []);
        await player.StartMatch();
        await player.FinishMatch();
        await player.While(player.Go(EGameState.MainMenu));
        // Nine matches are skipped as played, so that the next one brings the season to its end.
        await player.SkipToMatch(played: 9);
        var season = await player.PlaySeason();
        await player.HurrySeasonUntil(() => season.CurrentState == Velmora.Game.Seasons.QuickMatchView.State.EndOfSeason, "end the season");
        await player.ComeHomeAgain();

        await Open(player, NoPartner);
        var week = player.Get<LeaderboardService>().Leaderboards[ELeaderboardType.WEEKLY_LEAGUE_POINTS];
        // The event has 2 points, one for each win, while the weekly board counts in its own way
        // and stands at 3.
        Assert.Equal((2, 3), (Board(player).UserPosition!.TotalPoints, week.UserPosition!.Score));
    }

    [AvaloniaFact]
    public async Task A_tap_sends_the_cheer_away_and_opens_nothing()
    {
        await using var player = await AtHome(motion: true);
        await player.Skip(TimeSpan.FromDays(1));
        await player.ComeHomeAgain();
        await player.See("Pack party");
        // Publishing the event is enough for the toast; no pack has to be opened for it.
        player.Get<Bus>().Publish(new OpenedPack());
        var toast = await player.Find<LeaderboardEventToastNotifComponent>();
        await player.Pass(0.6);
        await player.Touch(toast);
        await player.Pass(0.4);
        // Both must hold: the toast is gone, and the tap did not go through to open the event.
        Assert.False(toast.IsAlive() || player.Seen<LeaderboardEventView>().Any());
    }

    [AvaloniaTheory]
    [InlineData("PartnerEvent")]
    [InlineData("WeeklyBoard")]
    public async Task A_board_does_not_follow_the_player_to_the_shop(string tile)
    {
        await using var player = await AtHome();
        await player.Press(tile);
        await player.Pass(2);
        player.OpenLink("tessaroll://shop");
        await player.Reach(EGameState.Shop);
        await player.Pass(2);
        Assert.False(player.Seen<LeaderboardEventView>().Any() || player.Seen<VelmoraLeaderboardView>().Any());
        // The press works only if nothing of the board still covers the shop.
        await player.Press("More");
    }

    [AvaloniaFact]
    public async Task The_answer_to_a_search_does_not_follow_the_player_to_the_shop()
    {
        await using var player = await AtHome();
        await Open(player, Locked);
        await player.Press("Enter a code");
        player.Type("nobody");
        // The answer comes only after the shop has been reached, when the entry that asked for it
        // is no longer on screen.
        using (player.Line.Hold("PartnerByInviteCode"))
        {
            await player.Keys(Key.Enter);
            player.OpenLink("tessaroll://shop");
            await player.Reach(EGameState.Shop);
        }
        await player.Pass(1);
        Assert.False(player.Sees("Nobody with this code"));
    }

    [AvaloniaFact]
    public async Task An_event_whose_ranks_are_still_counted_is_not_closed()
    {
        await using var player = await AtHome();
        // An event that is completed but whose rewards are not worked out yet. The @ lets a C#
        // keyword serve as a name; the field is still called event.
        var counting = new { status = "COMPLETED", leaderboard = new { rewardsProcessed = false }, @event = new { id = "slow", activityType = "UPGRADE_CARD" } };
        player.Line.Answer("getRotatingPlayerEvent", new { data = new { events = new { getRotatingPlayerEvent = counting } } });
        await player.ComeHomeAgain();
        await Open(player, EventFinishedNotProcessedRewards);
        await player.Press("Got it");
        // The button must not put this event aside, since its prize may still come.
        await Open(player, EventFinishedNotProcessedRewards);
    }

    [AvaloniaFact]
    public async Task A_stage_event_lends_the_screen_its_light()
    {
        // AtHome sets just the one switch, so this journey prepares its server itself.
        await using var player = Journey.Start(prepare: server =>
        {
            Journey.InStageEvent(server);
            server.Switches.PartnerEvent = server.Switches.Drills = true;
        });
        await player.SignIn();
        await player.Pass(3);
        player.Picture("home", large: true);
        await Open(player, Locked);
        // The grandparent is checked so that an image of the same name on another screen, such as
        // home, does not count.
        Assert.NotNull((await player.Find<Image>(image => image.Name == "StageBackground" && image.Parent?.Parent is LeaderboardEventView)).Source);
        player.Picture();
    }

    /// <summary>
    /// The name defaults to that of the calling test. Theories whose cases differ in more than the
    /// language pass a name of their own.
    /// </summary>
    static async Task<Journey> AtHome([CallerMemberName] string name = "", string language = "en", bool motion = false)
    {
        var player = Journey.Start(name: name, language: language, motion: motion, prepare: server => server.Switches.PartnerEvent = true);
        await player.SignIn();
        await player.Find<HomeLeaderboardEventWidget>();
        return player;
    }

    /// <summary>
    /// The first homecoming lets the game see the player in the event before it ends. A day then
    /// passes its end, and the second homecoming shows it as over.
    /// </summary>
    static async Task FinishWith(Journey player, int wins)
    {
        await player.WinLeagueMatches(wins);
        await player.ComeHomeAgain();
        await player.Find<HomeLeaderboardEventWidget>();
        await player.Skip(TimeSpan.FromDays(1));
        await player.ComeHomeAgain();
        await player.See("Over");
    }

    /// <summary>
    /// Must be called at home, where the tile can be pressed. It fails if the screen does not reach
    /// the given state.
    /// </summary>
    static async Task Open(Journey player, LeaderboardEventView.EViewState state)
    {
        await player.Press("PartnerEvent");
        await In(player, state);
        await player.Pass(1);
    }

    /// <summary>
    /// Needs the tile on screen, so any open event has to be closed first.
    /// </summary>
    static async Task<bool> HasDot(Journey player) => (await player.Find<HomeLeaderboardEventWidget>()).FindControl<Control>("Notification")!.IsVisible;

    /// <summary>Presses Enter more often than anybody reads.</summary>
    static async Task HurryOn(Journey player)
    {
        // Five presses with 0.35 seconds after each stretch over 1.75 seconds.
        for (var press = 0; press < 5; press++)
        {
            await player.Keys(Key.Enter);
            await player.Pass(0.35);
        }
    }

    /// <summary>
    /// Waits for the state and does not just check it, so a screen that is still loading may arrive
    /// there late.
    /// </summary>
    static Task In(Journey player, LeaderboardEventView.EViewState state) => player.Find<LeaderboardEventView>(view => view.State == state);

    /// <summary>
    /// Read anew at each call, so it follows the change from one event to the next. It throws when
    /// there is no event.
    /// </summary>
    static Event Running(Journey player) => player.Get<LeaderboardService>().ActiveEvent!.Event!;

    static Leaderboard Board(Journey player) => player.Get<LeaderboardService>().ActiveEvent!.Leaderboard!;
}
