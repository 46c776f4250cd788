/*
 * Headless tests that walk the running client through player profiles: finding and liking another
 * player, exchanging a pinned card, and scrolling a long feed. A test starts its own Journey,
 * signs in, reaches a screen through OpenFeed or OpenOwn, and then acts by touch, key or button
 * name. Results are checked on the screen, in the count of requests on player.Line, and in what a
 * second player reads from the server. The waits and passes between steps matter, because a press
 * sent before its screen has settled would land on the screen below.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.VisualTree;

namespace Velmora.Tests;

public class ProfileJourneys
{
    /// <summary>
    /// Runs in both languages, because buttons and texts are looked up by their wording. The like
    /// is followed both ways: first given from the feed, then received and seen on the own profile.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Two_players_find_and_like_each_other(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.Find<SignupView>();
        // OtherPlayer.Join takes this journey, so its server has to be known before the second
        // player can join.
        await player.Until(() => player.Server != null, "find the server");
        using var other = await OtherPlayer.Join(player);
        await player.SignIn();
        await OpenFeed(player);
        var cell = await player.Find<PlayerProfilePanel>(cell => cell.Profile?.UserId == other.Id);
        player.Picture("feed", large: true);

        await player.Touch(cell);
        await player.Touch(cell);
        await player.Find<PlayerProfileView>(view => view.ViewState == EViewState.Opened);
        await player.Pass(0.5);
        player.Picture("other");
        // Pressed twice on purpose: the counts below allow only one like request to leave the
        // client.
        await player.Press("Like", times: 2);
        player.Picture("liked");
        await player.Keys(Key.Escape);
        await player.Until(() => !player.Seen<PlayerProfileView>().Any(), "close the profile");
        Assert.Contains(Likes(1), Journey.TextsIn(cell));
        // The zero shows that a profile opened from the feed is not asked for again. The one shows
        // that the second press on Like sent nothing.
        Assert.Equal((0, 1), (player.Line.Count("getPlayerProfile"), player.Line.Count("likeUserProfile")));
        // Asked through the other player's own connection, so this is the server's count and not
        // the number that the client drew.
        Assert.Equal(1, (await other.Get(new GetUserProfileQuery(other.Id))).Likes);

        // After the profile closes, the keyboard must still work in the feed: the focus has to
        // land inside a profile cell.
        await player.Keys(Key.Down);
        Assert.NotNull(player.Focused!.FindAncestorOfType<PlayerProfilePanel>());

        // The like comes in before the own profile is opened, so the count that is looked for
        // below has to come from the server.
        await other.Get(new LikeUserQuery(player.Stored.Id));
        await player.Keys(Key.Escape);
        await OpenOwn(player);
        await player.See(Likes(1));
        Assert.False(player.CanPress("Like"));
        player.Picture("own", large: true);
        await player.Press("Settings");
        await player.Find<SettingsView>();
        // Going on to the settings must take the profile away too, not leave it lying beneath.
        await player.Until(() => !player.Seen<PlayerProfileView>().Any(), "leave the profile");
    }

    /// <summary>
    /// Follows one exchange through its detours: a card is chosen, dropped, and chosen again for
    /// another slot. Only the confirmed exchange may reach the server and the analytics.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_star_player_is_exchanged_in_his_place_and_others_see_it(string language)
    {
        await using var player = Journey.Start(language: language);
        await player.SignIn();
        List<EditProfileAnalyticEvent> edits = [];
        using var listening = player.Get<Bus>().Subscribe<EditProfileAnalyticEvent>(edits.Add);
        var header = await OpenOwn(player);
        var pinned = header.CardIds;
        var slots = header.GetVisualDescendants().OfType<CardHolderComponent>().ToList();
        // Kept before the exchange, since slot 1 holds another card afterwards and the analytic
        // event is compared with the old name.
        var outgoing = slots[1].Card!.CardData!;

        await player.Touch(slots[0]);
        var choice = await player.Find<CardCell>();
        // The choice must offer exactly the stored cards that are not pinned yet. Both sides are
        // sorted, so the order on the screen doesn't matter here.
        Assert.Equal(player.Stored.Cards.Select(card => card.Id).Except(pinned).Order(), player.Seen<CollectionUI>().Single().AllCards.Select(card => card.CardData.UserCardId).Order());
        await player.Touch(choice);
        await player.Press("Filter");
        await player.Find<FilterCollectionUI>();
        // Escape goes back one step at a time. The first closes the filter and keeps the chosen
        // card, so Confirm is still there; the next drops the card but stays in editing, so only
        // Cancel is left.
        await player.Keys(Key.Escape);
        Assert.True(player.CanPress("Confirm"));
        await player.Keys(Key.Escape);
        Assert.True(player.CanPress("Cancel") && !player.CanPress("Confirm"));
        // The slot changes from the first to the second, so the exchange must follow the latest
        // touch. A client that remembered slot 0 would fail the comparison of the top cards.
        await player.Touch(slots[1]);
        await player.Touch(choice);
        var incoming = choice.Card.CardData!;
        await player.Pass(0.5);
        player.Picture("swap", large: true);
        await player.Keys(Key.Enter);
        await player.Pass(1);

        using var other = await OtherPlayer.Join(player);
        // The order is compared as well: the new card takes the middle place and its neighbours
        // stay where they were.
        Assert.Equal([pinned[0], incoming.UserCardId, pinned[2]], (await other.Get(new GetUserProfileQuery(player.Stored.Id))).TopCards.Select(card => card.UserCardId));
        Assert.Equal([(outgoing.CardName, incoming.CardName)], edits.Select(edit => (edit.FromPlayerName, edit.ToPlayerName)));

        // Editing is begun again and left by closing the profile. The next visit must not start in
        // the middle of it, which a Cancel button would show.
        await player.Touch(slots[2]);
        await player.Press("Close");
        await OpenOwn(player);
        Assert.False(player.CanPress("Cancel"));
    }

    /// <summary>
    /// The profile is left in two ways, by Escape and by a link to another screen. In both cases it
    /// must be gone from above the leaderboard.
    /// </summary>
    [AvaloniaFact]
    public async Task A_profile_lies_over_the_leaderboard_and_a_link_leads_away_from_it()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("More");
        await player.Press("Leaderboard");
        await player.Find<VelmoraLeaderboardView>(board => board.ViewState == EViewState.Opened);
        await player.Press("Profile");
        await player.See("Club stars");
        await player.Pass(0.5);
        player.Picture();
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Club stars");

        await player.Press("Profile");
        await player.See("Club stars");
        player.OpenLink("tessaroll://explore");
        await player.Find<ExploreProfileView>();
        await player.Pass(1);
        await player.NoLongerSee("Club stars");
    }

    /// <summary>
    /// Walks 500 steps through a world that has 200 other profiles to show, so the feed has to
    /// start over while it lets go of old entries.
    /// </summary>
    [AvaloniaFact]
    public async Task The_feed_goes_through_five_hundred_profiles_without_growing_or_jumping()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var feed = await OpenFeed(player);
        List<string> walked = [];
        while (walked.Count < 500)
        {
            // on a busy machine these keys are faster than the next page
            await player.Until(() => feed.Profiles[^1].UserId != walked.LastOrDefault(), "get the next page");
            player.Key(Key.Down);
            await player.Pass(0.03);
            var cell = player.Focused!.FindAncestorOfType<PlayerProfilePanel>()!;
            Assert.True(player.IsOnTop(cell));
            walked.Add(cell.Profile!.UserId);
        }
        // 200 different ids, and each step equal to the one 200 later: walked[0] is walked[200],
        // walked[299] is walked[499]. So nobody is skipped, doubled or moved when the feed starts
        // over.
        Assert.Equal(200, walked.Distinct().Count());
        Assert.Equal(walked[..300], walked[200..]);
        // The list is held at 100 entries, and only a handful of cells exist for them, so neither
        // grows with the distance walked.
        Assert.Equal(100, feed.Profiles.Count);
        Assert.InRange(feed.GetVisualDescendants().OfType<PlayerProfilePanel>().Count(), 3, 8);
        player.Picture();
    }

    /// <summary>
    /// New profiles at the end push old ones out at the start, which shifts all indexes. This
    /// happens here in the middle of a drag, and the cell under the hand must not notice.
    /// </summary>
    [AvaloniaFact]
    public async Task A_club_stays_under_the_hand_that_drags_it_while_the_feed_forgets_its_first_ones()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var feed = await OpenFeed(player);
        async Task WalkUntil(Func<bool> isThere)
        {
            for (; !isThere(); await player.Pass(0.03)) player.Key(Key.Down);
        }
        // At 100 entries the feed is full, so the next page is the one that makes it forget its
        // first.
        await WalkUntil(() => feed.Profiles.Count == 100);
        var (first, asked) = (feed.Profiles[0], player.Line.Count("getSocialProfileBatch"));
        // The hold is set before the page is asked for, so the answer can't slip in before the
        // drag has begun.
        using var wait = player.Line.Hold("getSocialProfileBatch");
        await WalkUntil(() => player.Line.Count("getSocialProfileBatch") > asked);
        // The hand stays down after this move until Drop, and the position of the cell is measured
        // only now, with the hand at 1400.
        await player.Drag(new(720, 1700), new Point(720, 1400));
        var cell = player.Focused!.FindAncestorOfType<PlayerProfilePanel>() ?? player.Seen<PlayerProfilePanel>().First();
        var (club, top) = (cell.Profile, cell.TranslatePoint(default, feed)!.Value.Y);

        wait.Dispose();
        // The first entry becoming another object is the sign that the page has arrived and old
        // ones were dropped.
        await player.Until(() => feed.Profiles[0] != first, "forget the first clubs");
        await player.MoveTo(new(720, 1200));
        await player.Pass(0.3);
        await player.Drop();

        Assert.Same(club, cell.Profile);
        // The hand went from 1400 to 1200, so the cell must lie 200 higher, give or take 2. A jump
        // caused by the dropped entries would show here.
        Assert.Equal(top - 200, cell.TranslatePoint(default, feed)!.Value.Y, tolerance: 2);
        // The release ends a drag and must not count as a touch that opens the profile.
        Assert.Empty(player.Seen<PlayerProfileView>());
    }

    /// <summary>
    /// Three visits, the last after a restart on the same folder, must bring 60 different profiles
    /// in all. A page shown twice would lower that number.
    /// </summary>
    [AvaloniaFact]
    public async Task Each_visit_begins_with_another_page_also_after_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        List<PlayerProfile> seen = [];
        // The inner block ends the first journey before the second opens the same folder. The
        // second doesn't sign in, so it also relies on the account being kept there.
        await using (var player = Journey.Start(folder))
        {
            await player.SignIn();
            seen.AddRange((await OpenFeed(player)).Profiles);
            await player.Press("Close");
            seen.AddRange((await OpenFeed(player)).Profiles);
        }
        await using (var player = Journey.Start(folder))
        {
            await player.SeeHome();
            seen.AddRange((await OpenFeed(player)).Profiles);
        }
        Assert.Equal(60, seen.DistinctBy(profile => profile.UserId).Count());
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Holds back or refuses the profile and feed requests in turn. In each case the player must be
    /// able to leave, and the feed must recover once the server answers again.
    /// </summary>
    [AvaloniaFact]
    public async Task A_slow_or_refusing_server_holds_nobody()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        player.AllowError("Invalid response");
        player.AllowError("Player profile is null");
        using (player.Line.Hold("getPlayerProfile"))
        {
            await player.Press("Profile");
            await player.Press("Close");
        }
        using (player.Line.Refuse("getPlayerProfile"))
        {
            await player.Press("Profile");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            await player.Until(() => !player.Seen<PlayerProfileView>().Any(), "be back home");
        }

        await OpenFeed(player);
        using (player.Line.Hold("getSocialProfileBatch"))
        {
            await player.Press("Close");
            await OpenFeed(player);
            // The feed screen has opened although its page is still held back, so opening it
            // doesn't wait for the server.
            Assert.False(player.Get<SocialService>().IsReady);
        }
        // Gives the page that was held a moment to arrive, so that it doesn't mix with the
        // refusals that follow.
        await player.Pass(1);
        using (player.Line.Refuse("getSocialProfileBatch"))
        {
            await player.Press("Close");
            await OpenFeed(player);
            await player.See("No other clubs");
            await player.Keys(Key.Escape);
            await player.SeeHome();
            await player.Pass(1);
        }
        // The hold lasts for this one statement: the loading sign must show during it, and a
        // profile must appear after it.
        using (player.Line.Hold("getSocialProfileBatch")) Assert.True((await OpenFeed(player)).FindControl<Control>("Loading")!.IsVisible);
        await player.Find<PlayerProfilePanel>();
    }

    [AvaloniaFact]
    public async Task The_own_profile_stays_his_own_when_another_is_called_for_before_it_has_come()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.SeeHome();
        using (player.Line.Hold("getPlayerProfile"))
        {
            await player.Press("Profile");
            await player.Find<PlayerProfileView>();
            // Started without waiting for it, because the first request is still held and the two
            // calls are meant to overlap.
            Detached.Run(() => player.Get<IViewService>().ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo("another", CanEditProfile: false)));
            await player.Pass(0.1);
        }
        await player.Find<PlayerProfilePanel>(header => header.Profile?.UserId == player.Stored.Id);
        await player.Pass(0.5);
        // The id alone isn't enough: the buttons must be those of the own profile too, with
        // Settings and without Like.
        Assert.Equal((false, true), (player.CanPress("Like"), player.CanPress("Settings")));
    }

    static string Likes(int count) => Terms.Get("Social/Profile/Likes", ("PARAM_VALUE", count));

    /// <summary>
    /// Presses More only once home is open and ready to play, and then gives the feed half a second
    /// to come to rest.
    /// </summary>
    static async Task<ExploreProfilePanel> OpenFeed(Journey player)
    {
        await player.Find<HomeView>(home => home.IsOpen && home.ReadyToPlay);
        await player.Press("More");
        await player.Press("Explore");
        var feed = await player.Find<ExploreProfilePanel>();
        await player.Pass(0.5);
        return feed;
    }

    /// <summary>
    /// Waits for a header that carries the player's own id, so a panel that is still empty or shows
    /// somebody else is not returned.
    /// </summary>
    static async Task<PlayerProfilePanel> OpenOwn(Journey player)
    {
        await player.SeeHome();
        await player.Press("Profile");
        var header = await player.Find<PlayerProfilePanel>(header => header.Profile?.UserId == player.Stored.Id);
        await player.Pass(0.5);
        return header;
    }
}
