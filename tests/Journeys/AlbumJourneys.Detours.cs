/*
 * Follows the player into and out of the album by side doors, and delays, holds or refuses single
 * answers through player.Line while he does so. Progress, Placement and Layout name the requests
 * that are meddled with. Begin takes the player to his starting state, EnterBoard and OpenSet lead
 * further in, and what the server has stored is then compared with what is on the screen. Switches
 * and made-up answers have to be set before the step that reads them, so their place in a test
 * matters.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>Other ways in and out, answers that come late or not at all, and the switches.</summary>
public partial class AlbumJourneys
{
    [AvaloniaFact]
    public async Task A_card_on_the_pitch_is_led_to_its_sets_and_placed_by_keys_alone()
    {
        await using var player = Journey.Start();
        await Begin(player);
        await player.OpenSquad();
        await player.InspectOnPitch("weak");
        await player.Press("CollectionSetOption");
        await player.Press("ToSet");
        var board = await player.Find<CollectionBoard>(shown => shown.ActiveTile?.TileSet?.Id == Keepers);
        // Leaves the set and comes back, so that Enter acts on a tile chosen by key and not merely
        // on the one the player was led to.
        await player.Keys(Key.Right);
        Assert.NotEqual(Keepers, board.ActiveTile?.TileSet?.Id);

        await player.Keys(Key.Left, Key.Enter);
        await player.PressByKeys("Place");
        await player.See("1 of 3 placed");
        Assert.Equal(Keepers, player.Stored.Card("weak").Set);
        await player.Keys(Key.Escape);
        await OnBoard(player);
        Assert.True(player.CanPress("Home"));
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_card_that_is_looked_at_before_the_album_has_come_knows_its_sets_as_soon_as_it_has()
    {
        await using var player = Journey.Start();
        // Keeps the album's progress back while the card is opened. Leaving the block lets it
        // through, and the card that is already open must then offer ToSet without being opened
        // again.
        using (player.Line.Hold(Progress))
        {
            await player.SignInWithKnownEleven();
            await player.OpenSquad();
            await player.InspectOnPitch("weak");
            await player.Press("CollectionSetOption");
            await player.Pass(1);
        }
        await player.Press("ToSet");
        await player.Find<CollectionBoard>(shown => shown.ActiveTile?.TileSet?.Id == Keepers);
    }

    /// <summary>
    /// Upgrades the same card twice, once from the list of cards to place and once from an open
    /// set. Each view must show the new level on return, 2 and then 3, without being reopened.
    /// </summary>
    [AvaloniaFact]
    public async Task A_card_that_gets_better_on_the_way_is_shown_so_in_the_album()
    {
        await using var player = Journey.Start();
        // The experience set here and the coins given below have to last for both upgrades.
        await Begin(player, stored => stored.Card("good").Xp = 7500);
        await player.Have(coins: 50_000, gems: 0);
        await EnterBoard(player);
        await player.Press("CardsToPlace");
        await player.PressInList("good");
        await Upgrade();
        Assert.Equal(2, (await player.Find<CardCell>(cell => cell.Card.FootballerData?.FootballerId == "good")).Card.CardData!.Level);
        await player.Keys(Key.Escape);

        await OpenSet(player, Keepers);
        await player.Touch(await player.Find<CollectionSlot>(slot => slot.Footballer?.FootballerId == "good"));
        await Upgrade();
        Assert.Equal(3, player.Seen<CollectionSlot>().Single(slot => slot.Footballer?.FootballerId == "good").FindControl<CardHolderComponent>("Holder")!.Card!.CardData!.Level);

        // Starts with the card open in the inspector and ends with the inspector closed, so the
        // caller can look at the view underneath.
        async Task Upgrade()
        {
            await player.Press("UpgradeOption");
            await player.Press("Upgrade");
            await CardInspectorJourneys.WatchUpgrade(player);
            await player.Keys(Key.Escape);
            await player.LeaveInspector();
        }
    }

    [AvaloniaFact]
    public async Task A_full_set_is_news_on_the_collectors_board()
    {
        await using var player = Journey.Start();
        // Two of three cards are in, so placing one more fills the set.
        await Begin(player, stored => stored.Card("weak").Set = stored.Card("good").Set = Keepers);
        await EnterBoard(player);
        // Other screens may hold such a button too, so the one on top is taken. The same control
        // is watched to the end.
        var news = (await player.Find<LeaderboardButton>(player.IsOnTop)).FindControl<Control>("Notification")!;
        await player.Press("Leaderboard");
        await player.See("Collectors");
        await player.Pass(2);
        await player.Keys(Key.Escape);
        await player.NoLongerSee("Collectors");
        // Looking at the board must clear the mark. Otherwise the wait below could be satisfied by
        // old news.
        Assert.False(news.IsVisible);

        await OpenSet(player, Keepers);
        await player.Press("Place");
        await player.Press("Done");
        await player.Until(() => news.IsVisible, "see that the rank has changed", seconds: 20);
    }

    [AvaloniaFact]
    public async Task The_album_is_seen_until_home_comes_but_opens_no_set_any_more()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var board = await EnterBoard(player);
        // Read while the album is still open, as the click comes after it has been left.
        var tile = player.Middle(player.Seen<HexagonTile>().First(tile => tile.IsDiscovered));
        // Slow answers stretch the moment in which the album is no longer alive but still seen,
        // because home hasn't come yet.
        using (player.Line.Slow(0.8))
        {
            await player.Press("Home");
            await player.Until(() => !board.IsAlive(), "leave the album");
            await player.Pass(0.2);
            Assert.True(board.IsEffectivelyVisible);
            player.Picture();
            player.Click(tile);
            await player.SeeHome();
        }
        // Shows that the late click did no harm: a set opened by it would now lie in the way.
        await player.Press("Shop");
        await player.Find<ShopView>();
    }

    /// <summary>
    /// One placement completes both the set and the ring, and the player leaves at once. Whichever
    /// way he goes, he must end with 400 coins and 5 cards more, neither missing nor paid twice.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("Home")]
    [InlineData("AllCards")]
    public async Task Who_leaves_while_the_ring_lights_up_is_paid_once_all_the_same(string way)
    {
        await using var player = Journey.Start(name: $"Album left for {way}", motion: true);
        await Begin(player, stored =>
        {
            FillRingButKeepers(player, stored);
            stored.Card("weak").Set = stored.Card("good").Set = Keepers;
        });
        var (coins, cards) = (player.Stored.Amount("COINS"), player.Stored.Cards.Count);
        await OpenSet(player, Keepers);
        await player.Press("Place");
        await player.Press("Done");
        await player.Press(way);
        // From home the pack shows up only after going back to the collection, while AllCards
        // stays within it and shows the pack there.
        if (way == "Home")
        {
            await player.SeeHome();
            await player.Press("Collection");
        }
        await player.TakePack();
        await player.Pass(2);
        Assert.Equal((coins + 400, cards + 5), (player.Stored.Amount("COINS"), player.Stored.Cards.Count));
        if (way == "AllCards")
        {
            // The list was opened before the pack was taken, so it must have taken in the new
            // cards by itself.
            Assert.Equal(cards + 5, (await player.Find<CollectionUI>()).CollectionList.Count);
            await player.Press("GoToBoard");
        }
        await OnBoard(player);
        Assert.True(player.CanPress("Home") && player.Seen<HexagonRewardTile>().Any(heart => heart.IsCompleted));
        await AssertAgreement(player);
    }

    /// <summary>
    /// One refusal is made good by asking again, and 400 coins arrive without a word. Two refusals
    /// end the attempt: no coins, and the player reads an error. The expected error is derived from
    /// paid being 0.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(1, 400)]
    [InlineData(2, 0)]
    public async Task A_reward_that_couldnt_be_listed_is_asked_for_again_or_the_player_is_told(int refusals, int paid)
    {
        await using var player = Journey.Start(name: $"Album list refused {refusals}");
        await Begin(player, stored => stored.Card("weak").Set = stored.Card("good").Set = Keepers);
        var coins = player.Stored.Amount("COINS");
        await OpenSet(player, Keepers);
        player.Line.Refuse("pendingRewardBundles", times: refusals);
        await player.Press("Place");
        await player.Press("Done");
        await OnBoard(player);
        await player.Pass(1);
        Assert.Equal((coins + paid, paid == 0), (player.Stored.Amount("COINS"), player.Sees(Terms.Get("MarketMenu/GeneralError"))));
    }

    /// <summary>
    /// Lets the two answers that both know of the new card overtake each other. With Progress held,
    /// the placement is answered first; with Placement held, the progress is asked for after the
    /// card was placed. Either way the count must be 1, not 0 or 2.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(Progress)]
    [InlineData(Placement)]
    public async Task A_card_counts_once_whichever_answer_comes_late(string late)
    {
        await using var player = Journey.Start(name: $"Album late {late[..3]}");
        await Begin(player);
        var (album, panel) = (player.Get<CollectionService>(), await OpenSet(player, Keepers));
        using (player.Line.Hold(late))
        {
            // Asked before placing in one case and after it in the other, so the held answer is
            // the one that arrives last.
            if (late == Progress) await AskForProgress();
            await player.Press("Place");
            await player.Pass(0.5);
            if (late == Placement) await AskForProgress();
        }
        await player.Pass(1);
        Assert.Equal(1, panel.PlacedCard);
        Assert.True(player.Sees("1 of 3 placed"));

        Task AskForProgress()
        {
            // Not awaited, because a held answer would block the test inside the block that holds
            // it. The half second lets the request get under way.
            Detached.Run(() => album.FetchCollectionUserProgression(force: true));
            return player.Pass(0.5);
        }
    }

    /// <summary>
    /// Serves a made-up layout of three flowers: one in the middle, one apart that is still to
    /// come, and one at 1, 1 that has no valid place. The last must be reported and left out, so
    /// two are shown.
    /// </summary>
    [AvaloniaFact]
    public async Task A_board_opens_with_a_flower_that_is_apart_and_still_to_come_and_without_one_that_has_no_place()
    {
        await using var player = Journey.Start();
        // Announced in advance, as the error comes while the layout is being read.
        player.ExpectError("Invalid coordinates for tile: 3");
        object[] tiles = [Heart(1, 0, 0, Keepers), Petal(Keepers, 1), Heart(2, 5, -5, Trio, "COMING_SOON"), Petal(Trio, 4, "COMING_SOON"), Heart(3, 1, 1, Anybody)];
        var sets = new[] { Keepers, Trio }.Select(id => new { id, amountOfCards = 3, locaKeyName = $"Set{id}" });
        // Has to be in place before Begin, or the game would get the usual layout.
        player.Line.Answer(Layout, new { data = new { init = new { collections = new { maps = new[] { new { locaKeyName = "board-1", tiles } }, sets } } } });
        await Begin(player);
        var board = await EnterBoard(player);
        Assert.Equal(2, player.Seen<HexagonTileSet>().Count());
        // Two steps right cross the gap between the flowers, which brings Trio close enough to be
        // touched.
        await player.Keys(Key.Right, Key.Right);
        await player.Pass(1.5);
        await player.Touch(board.FindTileOfSet(Trio)!);
        await player.See(Terms.Get("CollectionBoard/ComingSoon"));
        player.Picture();

        static object Heart(int tileId, int x, int y, int setId, string status = "AVAILABLE") => new
        {
            tileId,
            status,
            tileType = "REWARD",
            requiredSetIds = new[] { setId },
            coordinates = new { x, y },
            completionRewards = new[] { new { kind = "GEMS", value = "40" } },
        };
        // Puts the tile at x, -x, in one row with the hearts at 0, 0 and 5, -5. Keepers lies at 1,
        // -1 and Trio at 4, -4, each next to its heart.
        static object Petal(int setId, int x, string status = "AVAILABLE") => new { tileId = setId, setId, status, tileType = "SET", coordinates = new { x, y = -x } };
    }

    [AvaloniaFact]
    public async Task In_debug_mode_the_server_hears_of_no_placement_and_the_cheat_shows_every_set()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => stored.Card("best").Set = Keepers);
        var (attempts, replaced) = (player.Hear<PlacedCard>(), player.Hear<ReplacedCard>());
        // Both switches are set before the album is entered, so the board is built with them.
        player.Get<CollectionBoardService>().ActivateDebugMode();
        player.Get<CollectionService>().ToggleBoardDiscovered();
        await EnterBoard(player);
        Assert.All(player.Seen<HexagonTile>(), tile => Assert.True(tile.IsDiscovered));
        player.Picture();

        await OpenSet(player, Keepers);
        await player.Press("Place");
        await player.See("2 of 3 placed");
        await player.Touch(await player.Find<CollectionSlot>(slot => slot.Footballer?.FootballerId == "best"));
        await player.Press("ReplaceInSet");
        await player.PressInList("good");
        await player.Press("ConfirmSwap");
        await player.See("is in the set now");
        // Placing and swapping still publish their events inside the game, one each, but no
        // placement request goes out.
        Assert.Equal((1, 1, 0), (attempts.Count, replaced.Count, player.Line.Count(Placement)));
    }

    [AvaloniaFact]
    public async Task With_the_album_switched_off_there_are_only_the_cards()
    {
        await using var player = Journey.Start();
        await Begin(player);
        // Switched off after sign-in but before the collection is opened, which is when it is
        // looked at. The button must then lead to the list of cards instead of a board.
        player.Get<PlayerManager>().Experiments["collectionsExperiment"]["collectionsEnabled"] = "false";
        await player.Press("Collection");
        var list = await player.Find<CollectionUI>();
        await player.Pass(0.5);
        player.Picture();
        Assert.False(player.CanPress("GoToBoard") || player.CanPress("Boards"));
        Assert.Null(player.Get<CollectionBoardService>().ActiveBoard);
        // With no album there is nothing to count, so no card may get an icon.
        Assert.All(list.CollectionList, card => Assert.Null(CollectionCountIcon.For(card.CardData, player.Get<CollectionService>(), onCard: true)));

        await player.PressInList("good");
        Assert.Equal(CardInspectorMode.Upgrade, (await player.Find<CardInspectorView>()).Mode);
        Assert.False(player.CanPress("CollectionSetOption"));
    }
}
