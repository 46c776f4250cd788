/*
 * Tests how the game follows links of its own scheme: at the start, before sign-in, while running,
 * and from the settings. Most tests start a Journey, sign in, hand over a link with OpenLink and
 * look for the view or state it should lead to. Several first bring the game into a situation
 * where the link must wait, such as a season, a match or a pack being opened, then end that
 * situation and check what becomes of the link. The last test needs no game and checks only how
 * LinkPage finds a link in a text.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class LinkJourneys
{
    /// <summary>
    /// The page's spelling matters: "shop/packs" opens the shop, while "Shop" with a capital is
    /// expected to leave the player at home.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("shop/packs", EGameState.Shop, typeof(ShopView))]
    [InlineData("collection", EGameState.Collection, typeof(CollectionView))]
    [InlineData("squad-builder", EGameState.Squad, typeof(SquadBuildingView))]
    [InlineData("leagues", EGameState.QuickMatch, typeof(LeagueSelectionView))]
    [InlineData("Shop", EGameState.MainMenu, typeof(HomeView))]
    public async Task A_link_at_the_start_opens_its_screen_and_home_lies_behind_it(string page, EGameState state, Type view)
    {
        var folder = Directory.CreateTempSubdirectory("velmora-").FullName;
        // This first journey only leaves a signed-in player in the folder. The second starts from
        // the same folder and so gets to its screen without signing in.
        await using (var before = Journey.Start(folder)) await before.SignIn();
        await using (var player = Journey.Start(folder, $"Link-{state}"))
        {
            player.OpenLink($"tessaroll://{page}");
            // The exact type is compared, so a view derived from the expected one would not count.
            await player.Find<VelmoraBaseView>(shown => shown.GetType() == view && shown.IsOpen);
            await player.Pass(3);
            player.Picture();
            Assert.Equal(state, player.State);

            // The same link is opened again on the screen it leads to. Neither the state nor the
            // visibility of the tabs may change.
            var tabs = player.Get<BarsService>().TabBarVisibility;
            var wereShown = tabs.Value;
            player.OpenLink($"tessaroll://{page}");
            await player.Pass(1);
            Assert.Equal((state, wereShown), (player.State, tabs.Value));

            await player.Go(EGameState.MainMenu);
            await player.SeeHome();
            await player.Pass(1);
            Assert.Equal(EGameState.MainMenu, player.State);
        }
        // Deleted only after both journeys are disposed, as both work in this folder.
        Directory.Delete(folder, recursive: true);
    }

    [AvaloniaFact]
    public async Task A_link_before_the_sign_in_waits_for_the_club_to_be_named()
    {
        await using var player = Journey.Start();
        await player.Find<SignupView>();
        player.OpenLink("tessaroll://shop");
        await player.Press("PlayAsGuest");
        await player.Press("AsGuest");
        await player.Find<UserInfoView>();
        // A second link arrives while the first still waits. The collection is expected after the
        // club is named, so the later link decides.
        player.OpenLink("tessaroll://collection");
        await player.Press("LetsPlay");
        await player.Find<CollectionView>();
    }

    [AvaloniaFact]
    public async Task A_running_game_follows_at_once_but_leaves_neither_match_nor_season()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // A web address goes first, and the game's own link right after it must still open the
        // collection.
        player.OpenLink("https://example.test/shop");
        player.OpenLink("tessaroll://collection");
        await player.Find<CollectionView>();
        await player.Go(EGameState.MainMenu);

        var season = await player.PlaySeason();
        // The season stays open for two seconds despite the link. The link is kept, though: going
        // to the main menu then brings the squad builder without another call.
        player.OpenLink("tessaroll://squad-builder");
        await player.Pass(2);
        Assert.True(season.IsOpen);
        await player.While(player.Go(EGameState.MainMenu));
        await player.Find<SquadBuildingView>();
        await player.Go(EGameState.MainMenu);

        await player.StartMatch();
        await player.Reach(EGameState.FirstHalf);
        player.OpenLink("tessaroll://shop");
        await player.Pass(2);
        Assert.Equal(EGameState.FirstHalf, player.State);
    }

    /// <summary>
    /// "shop" leads to another screen, while "home" is already the screen beneath. The views on top
    /// must go in both cases, even when there is nowhere to move to.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("shop", typeof(ShopView))]
    [InlineData("home", typeof(HomeView))]
    public async Task A_link_clears_away_what_lies_over_the_screen(string page, Type view)
    {
        await using var player = Journey.Start(name: $"LinkOver-{page}");
        await player.SignIn();
        var views = player.Get<IViewService>();
        await player.Press("WeeklyBoard");
        await player.Find<VelmoraLeaderboardView>(board => board.IsOpen);
        // A second view is laid over the leaderboard, so that more than one layer has to be
        // cleared.
        await player.While(views.ShowViewAsync(EViewKey.PlayerProfile, new PlayerProfileViewInfo(player.Stored.Id, CanEditProfile: true)));
        player.OpenLink($"tessaroll://{page}");
        await player.Pass(3);
        player.Picture();
        Assert.False(views.TryGetView(EViewKey.Leaderboard, out _) || views.TryGetView(EViewKey.PlayerProfile, out _));
        await player.Find<VelmoraBaseView>(shown => shown.GetType() == view && shown.IsOpen);
        Assert.True(player.CanPress("Leagues"), "the bars are back");
    }

    [AvaloniaFact]
    public async Task A_link_waits_until_a_pack_has_been_opened()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Not awaited here, because the claim runs on while the popup and the pack are dealt with.
        // It is awaited after TakePack.
        var claim = player.Get<RewardsService>().ClaimReward(await player.Win("TEST", "", ("CARD_PACK", "bronze_five")));
        await player.Find<RewardsPopupView>(popup => popup.IsOpen);
        player.OpenLink("tessaroll://shop");
        await player.OpenPack();
        // The pack is open but not yet taken, so the link must not have moved the player.
        Assert.Equal(EGameState.MainMenu, player.State);
        await player.TakePack();
        await player.While(claim);
        await player.Find<ShopView>();
    }

    [AvaloniaFact]
    public async Task A_gift_that_had_to_wait_is_not_used_up_by_the_drills()
    {
        await using var player = Journey.Start(prepare: server => server.Switches.Drills = true);
        await player.SignIn();
        var links = player.Get<DeepLinkService>();
        // Raised and not lowered again in this test, so the link keeps waiting while the drills
        // open. IsDeepLink must then still be true.
        links.IgnoreDeepLinkCount++;
        player.OpenLink("tessaroll://talent-scout/a1");
        await player.While(player.Go(EGameState.DailyDrills));
        await player.Find<DailyDrillsView>(drills => drills.IsOpen);
        Assert.True(links.IsDeepLink);
    }

    [AvaloniaFact]
    public async Task A_link_from_a_screen_without_tabs_leaves_a_way_home()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        // Each pair is followed link upon link, without going home in between. The second screen
        // must still offer a Home button, and pressing it readies the player for the next pair.
        foreach (var (from, to) in new[] { ("talent-scout", "squad-builder"), ("talent-scout", "collection"), ("leagues", "explore"), ("divisions", "collection") })
        {
            foreach (var page in new[] { from, to })
            {
                player.OpenLink($"tessaroll://{page}");
                await player.Pass(3);
            }
            player.Picture(to);
            await player.Press("Home");
            await player.SeeHome();
        }
    }

    [AvaloniaFact]
    public async Task A_link_out_of_an_open_filter_brings_no_tabs_to_a_screen_without_them()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        await player.Press("Collection");
        await player.Press("AllCards");
        await player.Press("Filter");
        // The link is opened while the filter is still up, so leaving the collection must not
        // bring its tab label onto the leagues screen.
        player.OpenLink("tessaroll://leagues");
        await player.Find<LeagueSelectionView>(leagues => leagues.IsOpen);
        await player.Pass(1);
        player.Picture();
        Assert.False(player.Sees(Terms.Get("Navigation/Collection")));
    }

    [AvaloniaFact]
    public async Task A_link_that_was_parked_is_followed_once()
    {
        await using var player = Journey.Start();
        await player.SignIn();
        var remembered = player.Get<ClientGameStateService>();
        // The link is written straight into the remembered state instead of being opened. Coming
        // back from the settings is what makes the game follow it.
        await player.While(remembered.UpdateClientGameState(state => state.DeeplinkUrl = "tessaroll://shop"));
        await player.OpenSettings();
        await player.Press("Back");
        await player.Find<ShopView>();
        await player.Press("Home");
        await player.SeeHome();
        // as home does for a new club, which the last player's link must not lead anywhere
        player.Get<DeepLinkService>().SaveCurrentDeeplink();
        await player.Pass(1);
        var stored = remembered.GetClientGameState();
        await player.While(stored);
        Assert.Equal(("", EGameState.MainMenu), ((await stored)!.DeeplinkUrl, player.State));
    }

    [AvaloniaFact]
    public async Task The_settings_take_a_pasted_link_and_say_when_it_is_none()
    {
        await using var player = Journey.Start(language: "de");
        await player.SignIn();
        // Runs until Copy is pressed, which leaves the player's own invitation on the clipboard
        // for Ctrl+V below.
        var invitation = player.Get<FriendsReferralService>().InviteFriend();
        await player.Press(Terms.Get("Common/Copy"));
        await player.While(invitation);
        await player.OpenSettings();
        await player.Write("Link", "");
        player.Key(Key.V, RawInputModifiers.Control);
        await player.Pass(0.1);
        // Announced before Enter, since accepting one's own invitation is expected to log this
        // error as well as show the toast.
        player.ExpectError("Accept Friend Invitation error");
        await player.Keys(Key.Enter);
        await player.See(Terms.Get("InviteFriends/InviteFriends_Toast_NotAccepted"));

        await player.OpenSettings();
        await player.Write("Link", "https://example.test/shop");
        await player.Press("OpenLink");
        await player.See("kein Link");
        player.Picture();
        // The spaces around the link must not matter, and Enter must do the same as the button.
        await player.Write("Link", " tessaroll://shop ");
        await player.Keys(Key.Enter);
        await player.Find<ShopView>();
    }

    /// <summary>
    /// The path picks the page and "_p" becomes its last part: "/gift?_p=a1-b2" gives
    /// "talent-scout/a1-b2". Words before the address and a line break after it are left out. A
    /// path that leads to no page gives null even with "_p".
    /// </summary>
    [Theory]
    [InlineData("For you! http://127.0.0.1:5080/gift?_p=a1-b2", "tessaroll://talent-scout/a1-b2")]
    [InlineData("https://club.test/game/invite?_p=c3\n", "tessaroll://friends-referral/c3")]
    [InlineData("https://club.test/terms?_p=c3", null)]
    [InlineData("", null)]
    public void A_shared_text_holds_its_link(string text, string? link) => Assert.Equal(link, LinkPage.FindLink(text));
}
