/*
 * Follows a won match from its result screen through XP and rewards to the squad or the main menu.
 * Win plays the match up to the result; the tests then slow, refuse or cut one of the two requests
 * that follow, or watch ranking and club level. What the client shows is held against the stored
 * player, so that a lost or doubled gain is noticed.
 */
using Avalonia.Headless.XUnit;
using Velmora.Server.Matches.Engine;

namespace Velmora.Tests;

/// <summary>From the result of a match back to the squad: nothing of what it brought is lost or doubled.</summary>
public class MatchEndJourneys
{
    /// <summary>
    /// Constants, because the attributes of the theory below take them as arguments.
    /// </summary>
    const string Xp = "matchXpDistributions", Claim = "redeemRewardBundle";

    [AvaloniaFact]
    public async Task Whatever_is_pressed_while_the_server_is_slow_XP_and_rewards_come_once()
    {
        await using var player = await Win();
        // The slow answer leaves time for the hasty presses below to arrive while the XP request
        // is still under way.
        using var slow = player.Line.Slow(3, Xp);
        await player.Press("Next", times: 2);
        // the key events have a way on of their own
        player.Get<Bus>().Publish(new PostMatchResultNextEvent());
        await player.Press("KeyEvents");
        await player.Find<PostMatchXPAssignationView>();
        Assert.Empty(player.Seen<KeyEventsView>());
        await player.HurryTo(EGameState.Squad);
        await player.Pass(2);

        Assert.Equal((1, 1), (player.Line.Count(Xp), player.Line.Count(Claim)));
        Assert.True(player.Get<PlayerManager>().JustGainedXp);
        AssertOnlyTheSquadIsSeen(player);
        // Pairs of card and XP, sorted on both sides: XP added twice or missing on one side would
        // part them.
        Assert.Equal(player.Stored.Cards.Select(card => (card.Id, card.Xp)).Order(), player.Get<PlayerManager>().UserFootballers.Select(own => (own.FootballerId, own.CardData.Exp)).Order());
        player.Picture();
    }

    [AvaloniaFact]
    public async Task XP_that_is_refused_is_told_and_the_rewards_still_come()
    {
        await using var player = await Win();
        player.ExpectError("GetPostMatchXpProgressionResponse is invalid");
        using var refusal = player.Line.Refuse(Xp);
        await player.Press("KeyEvents");
        await player.Press("Continue");
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        await player.Find<RewardsPopupView>();
        await player.HurryTo(EGameState.Squad);

        // Supporters come with the reward bundle, so they show that it was claimed despite the
        // refused XP.
        Assert.True(player.Stored.Supporters > 0);
        await player.Pass(2);
        AssertOnlyTheSquadIsSeen(player);
    }

    /// <summary>
    /// The two rows break the line at different steps, and the button that leads home differs with
    /// them.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(Xp, "Ok")]
    [InlineData(Claim, "Home")]
    public async Task Rewards_wait_at_home_when_the_line_breaks_after_the_result(string request, string wayHome)
    {
        await using var player = await Win();
        // Allowed and not expected, since this error belongs to the XP request and the second row
        // cuts the claim.
        player.AllowError("GetPostMatchXpProgressionResponse is invalid");
        using var cut = player.Line.Cut(request);
        await player.HurryUntil(() => player.Sees(Terms.Get("MarketMenu/GeneralError")), "hear of the lost line");
        await player.Rest(5);
        // The line has to work again before the way home is pressed, or the rewards couldn't be
        // fetched there.
        cut.Dispose();
        Assert.Equal(0, player.Stored.Supporters);
        await player.Press(wayHome);

        await player.Find<RewardsPopupView>();
        Assert.Equal(EGameState.MainMenu, player.State);
        Assert.True(player.Stored.Supporters > 0);
    }

    [AvaloniaFact]
    public async Task A_win_moves_the_ranking_and_a_new_level_of_the_club_is_reported()
    {
        await using var player = await Win();
        var progression = player.Get<ClubProgressionService>();
        var next = progression.NextLevel!;
        // One supporter short of the next level: if that needs 100, the player has 99, and any
        // gain from the match reaches it.
        await player.Change(stored => stored.Supporters = next.TotalNeededSupporters - 1);
        // Set to true beforehand, so that false at the end can only come from the new level.
        progression.HasSeenClubProgressionView = true;
        List<int> ranks = [];
        player.Get<Bus>().Subscribe<ClubRankedUpAnalyticEvent>(risen => ranks.Add(risen.NewRank));
        await player.FinishMatch();

        // Exactly one rise is reported, and it leads to rank 2.
        Assert.Equal([2], ranks);
        Assert.False(progression.HasSeenClubProgressionView);
        Assert.NotEqual(0, player.Stored.DivisionPoints);
        Assert.Equal(player.Stored.DivisionPoints, player.Get<PlayerManager>().GetUserGlobalRanking()!.CurrentPoints);
    }

    /// <summary>
    /// Toasts and popups may linger and are left out. The names are sorted but not made distinct,
    /// so a second copy of a view fails as well.
    /// </summary>
    static void AssertOnlyTheSquadIsSeen(Journey player) => Assert.Equal(
        ["SquadBuildingView", "TabBarView", "TopBarView"],
        player.Seen<VelmoraBaseView>().Where(view => view is not (ToastNotificationView or PopupView)).Select(view => view.GetType().Name).Order());

    /// <summary>
    /// A goal and a miss give a sure 1:0, and the journey is handed over at PostMatch with nothing
    /// pressed yet.
    /// </summary>
    static async Task<Journey> Win([System.Runtime.CompilerServices.CallerMemberName] string name = "")
    {
        var player = Journey.Start(name: name);
        await player.SignIn();
        player.Arrange([new(MomentKind.Goal)], [new(MomentKind.Miss)]);
        await player.StartMatch();
        await player.HurryTo(EGameState.PostMatch);
        return player;
    }
}
