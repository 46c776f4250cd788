/*
 * Plays card album scenarios through the game's headless interface and checks both what is shown
 * and what the server stores. A typical test starts a Journey, shapes the stored player through
 * Begin, which then forces a fetch of the progress, and opens a set with OpenSet, which publishes
 * an event instead of touching a tile. From there it presses controls by name, while player.Line
 * refuses, delays, holds or replaces server answers where a test needs a failure or a race. Many
 * tests end in AssertAgreement, which compares the client's picture of cards and sets with a fresh
 * fetch. The loaded World is shared by the tests, which only read it.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Velmora.Server.Content;
using StoredPlayer = Velmora.Server.Players.Player;

namespace Velmora.Tests;

/// <summary>The sets of the album, their cards and their rewards. The known eleven owns three keepers, which is what "Safe hands" asks for.</summary>
public partial class AlbumJourneys
{
    /// <summary>
    /// Ids of sets in the loaded content, so they must change together with it. Keepers takes three
    /// cards, and FillRingButKeepers relies on it being in the first flower.
    /// </summary>
    const int Keepers = 301, Anybody = 308, England = 311, Trio = 345;
    /// <summary>
    /// Fragments of request text by which player.Line picks the requests to refuse, lose, hold,
    /// answer or count. They have to match what the client sends, or the simulated trouble hits
    /// nothing.
    /// </summary>
    const string Placement = "addCardToCollectionSet", Progress = "collectionSets {", Layout = "collections {";

    /// <summary>
    /// Loaded once from the content beside the test binaries and shared by the tests, so a test
    /// that changed it would influence the others.
    /// </summary>
    static readonly World World = new(Path.Combine(AppContext.BaseDirectory, "content", "world"));

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task Three_keepers_fill_a_set_which_pays_and_uncovers_its_neighbours(string language)
    {
        await using var player = Journey.Start(name: $"Album set {language}", language: language);
        // The spare is a fourth keeper for three places, which leaves a real choice when the list
        // of candidates opens.
        await Begin(player, stored => Give(stored, "spare", footballer => footballer.Area == "GK"));
        // Taken before the first placement because the checks at the end are differences: 400
        // coins more, and more discovered sets than before.
        var (placements, coins, known) = (player.Hear<CardPlacedAnalyticEvent>(), player.Stored.Amount("COINS"), player.Stored.Album.Discovered.Count);
        await player.Press(Terms.Get("Navigation/Collection"));
        await OnBoard(player);
        player.Picture("board");
        var panel = await OpenSet(player, Keepers);
        player.Picture("candidates");

        // Two presses in quick succession must place one card. A second placement would show as
        // PlacedCard 2 here and would upset the countdown 2, 1, 0 checked below.
        await player.Press("Place", times: 2);
        await player.Until(() => panel.PlacedCard == 1, "place a card");
        await player.Press("PlaceCards");
        await player.Pass(0.5);
        player.Picture("list");
        await player.PressInList("spare");
        await player.Until(() => panel.PlacedCard == 2, "place the card of the list");
        await player.Pass(1.2);
        player.Picture("two");
        await player.Press("Place");
        await player.See(Terms.Get("CollectionBoard/SetComplete_Title"));
        await player.Pass(1);
        player.Picture("full");
        Assert.False(player.CanPress("GetCards"));
        // The set asks for three cards, so the events report 2, 1 and 0 remaining, one event for
        // each card placed: by the button, from the list, and by the button again.
        Assert.Equal([2, 1, 0], placements.Select(placed => placed.CardInSetRemaining));
        Assert.Equal(Keepers, player.Stored.Card("spare").Set);

        await player.Press("Done");
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.COINS) == coins + 400, "be paid");
        await OnBoard(player);
        await player.See(Terms.Get("CollectionBoard/CompletedSets").Replace("{[PARAM_VALUE]}", "1"));
        // A shown reward isn't enough: its bundle must also be gone from the stored player, which
        // means that it was claimed.
        Assert.DoesNotContain(player.Stored.Bundles, bundle => bundle.Kind == "COLLECTION_REWARD");
        Assert.True(player.Stored.Album.Discovered.Count > known);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task Who_presses_Enter_again_and_again_places_no_card()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var panel = await OpenSet(player, Keepers);
        // Enter comes three times with 1.2 seconds before each, and the count must still be 0 at
        // the end, although three fitting keepers are at hand.
        for (var presses = 0; presses < 3; presses++)
        {
            await player.Pass(1.2);
            await player.Keys(Key.Enter);
        }
        await player.Pass(1);
        Assert.Equal(0, panel.PlacedCard);
    }

    [AvaloniaFact]
    public async Task The_next_player_has_an_album_although_the_last_one_was_signed_out_in_his()
    {
        await using var player = Journey.Start();
        // With two of the three places taken in the stored player, a single press of Place
        // completes the set. Other reward tests here use the same start.
        await Begin(player, stored => stored.Card("weak").Set = stored.Card("good").Set = Keepers);
        await OpenSet(player, Keepers);
        // The sign-out comes after the reward is earned but while its request is slowed. The wait
        // of 4 outlasts the delay of 3, so leftovers of the first player can arrive before the
        // next one signs in.
        using (player.Line.Slow(3, "pendingRewardBundles"))
        {
            await player.Press("Place");
            await player.Until(() => player.Get<CollectionRewards>().ObtainedRewardFromCardPlacement.Count > 0, "earn a reward");
            player.Get<Bus>().Publish(new LogOutEvent());
            await player.Pass(4);
        }
        await player.SignIn();
        await player.Press("Collection");
        await OnBoard(player);
    }

    [AvaloniaFact]
    public async Task The_last_set_of_a_ring_opens_its_heart()
    {
        await using var player = Journey.Start(motion: true);
        await Begin(player, stored =>
        {
            // The other sets of the ring are full and Keepers holds two of three cards, so the one
            // card placed below completes both the set and the ring.
            FillRingButKeepers(player, stored);
            stored.Card("weak").Set = stored.Card("good").Set = Keepers;
        });
        // Counted after Begin has handed out the cards that fill the ring, so the later difference
        // of five cards is the pack's alone.
        var (claims, cards, gems) = (player.Hear<CollectionRewardClaimedAnalyticEvent>(), player.Stored.Cards.Count, player.Stored.Amount("GEMS"));
        await OpenSet(player, Keepers);
        await player.Press("Place");
        await player.Film("last card", 1.4, pictures: 8);
        await player.Press("Done");
        await player.TakePack();
        await OnBoard(player);

        // The reports may follow after the board is already at rest, so their number is waited for
        // before their content is checked.
        await player.Until(() => claims.Count == 2, "have the heart's rewards reported");
        Assert.All(claims, claim => Assert.Equal(("Flower_1", 6), (claim.FlowerName, claim.SetsAroundReward.Count)));
        Assert.Equal((cards + 5, gems + 40), (player.Stored.Cards.Count, player.Stored.Amount("GEMS")));
        Assert.True(player.CanPress("Home"));
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_reward_whose_placement_was_never_answered_is_given_at_the_next_visit()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => stored.Card("weak").Set = stored.Card("good").Set = Keepers);
        var coins = player.Stored.Amount("COINS");
        await OpenSet(player, Keepers);
        // The answer is lost but the placement itself takes effect on the server: the set is never
        // completed again below, yet its 400 coins are paid at the next visit.
        using (player.Line.LoseAnswer(Placement))
        {
            await player.Press("Place");
            await player.See(Terms.Get("Popups/ErrorDesc"), seconds: 120);
        }
        await player.Keys(Key.Enter);
        await player.Find<HomeView>(home => home.ReadyToPlay);

        await player.Press("Collection");
        await player.Find<RewardsPopupView>();
        // The condition also acts: each time it is checked it presses Enter, then looks whether
        // the popup is gone. That way the test needn't know how many presses the popup takes.
        await player.Until(() =>
        {
            player.Key(Key.Enter);
            return !player.Seen<RewardsPopupView>().Any();
        }, "take the reward");
        // Equality with exactly 400 more also catches a reward that is paid twice.
        Assert.Equal(coins + 400, player.Stored.Amount("COINS"));
        await OnBoard(player);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_card_that_the_server_refuses_isnt_placed_and_the_set_shows_how_things_are()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var placed = player.Hear<PlacedCard>();
        var panel = await OpenSet(player, Keepers);
        // as if on another machine
        await player.Change(stored => stored.Card("weak").Set = Anybody);

        // The client hasn't heard of the change and still offers the weak card, which the server
        // now holds in another set. That makes the server refuse the placement.
        await player.Press("Place");
        await player.See(Terms.Get("MarketMenu/GeneralError"));
        await player.Until(() => player.CanPress("GetCards"), "end the attempt");
        Assert.Equal((0, 0), (panel.PlacedCard, placed.Count));
        // The refusal must bring the true state: weak has left the candidates and its place is
        // empty. Sorting makes the check independent of the slots' order, and the empty slot reads
        // "Nothing " with a trailing space because it has no footballer.
        Assert.Equal(["Candidate best", "Candidate good", "Nothing "], Slots(player).Order());
        await AssertAgreement(player);
    }

    [AvaloniaTheory]
    [InlineData("en", false)]
    [InlineData("de", true)]
    public async Task A_placed_card_is_replaced_only_when_the_server_agrees(string language, bool isRefused)
    {
        // The language is part of the name, which keeps the two cases apart.
        await using var player = Journey.Start(name: $"Album replace {language}", language: language);
        await Begin(player, stored => stored.Card("best").Set = Keepers);
        var replaced = player.Hear<ReplacedCard>();
        await OpenSet(player, Keepers);
        await player.Touch(await player.Find<CollectionSlot>(slot => slot.Holds == ESlotContent.Placed));
        await player.Press("ReplaceInSet");
        await player.PressInList("good");
        player.Picture("chosen");
        // One refusal is enough for the swap, and later requests, such as those of
        // AssertAgreement, go through again.
        if (isRefused) player.Line.Refuse(Placement, times: 1);

        await player.Press("ConfirmSwap");
        await player.Until(() => player.CanPress("ToSet"), "come back to the card");
        player.Picture("after");
        // Both cases share these checks. Refused: best can still be replaced, the error shows, no
        // event came and the set holds best. Agreed: the button is gone, no error shows, one event
        // came and the set holds good.
        Assert.Equal(isRefused, player.CanPress("ReplaceInSet"));
        Assert.Equal(isRefused, player.Sees(Terms.Get("MarketMenu/GeneralError")));
        Assert.Equal(isRefused ? 0 : 1, replaced.Count);
        await player.Keys(Key.Escape);
        await player.LeaveInspector();
        await player.Find<CollectionSlot>();
        Assert.Equal(isRefused ? "Placed best" : "Placed good", Slots(player).First());
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task From_the_card_list_a_card_leads_to_its_sets_on_a_board_that_was_never_shown()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => stored.Card("best").Set = Keepers);
        await player.Press("Collection");
        await player.Press("AllCards");
        await player.Find<SquadCollectionView>();
        await player.Press("Home");
        await player.Find<HomeView>(home => home.ReadyToPlay);
        // The collection comes back on the card list where it was left, which is why a card can be
        // picked without passing the board.
        await player.Press("Collection");
        await player.PressInList("good");
        player.Picture("inspector");
        Assert.False(player.CanPress("SwapOption"));

        await player.Press("ToSet");
        await player.Find<CollectionSetScrollPanel>();
        await player.Find<CollectionBoard>();
        await player.Pass(2);
        player.Picture("led");
        // While the player is being led to a set the way home is closed. It opens again once the
        // set's panel is left and the board is at rest.
        Assert.False(player.CanPress("Home"));
        await player.Touch(await player.Find<HexagonTile>(tile => tile.Classes.Contains("available")));
        await player.Find<CollectionSetPanel>(panel => panel.OpenedSet?.Id == Keepers);
        await player.Pass(1);
        // The order matters here: the placed card comes first, then the candidates, good before
        // weak.
        Assert.Equal(["Placed best", "Candidate good", "Candidate weak"], Slots(player));

        await player.Keys(Key.Escape);
        await OnBoard(player);
        await player.Press("CardsToPlace");
        await player.Pass(0.5);
        player.Picture("to place");
        await player.Keys(Key.Escape);
        await player.Press("Boards");
        player.Picture("boards");
        await player.Press("CardList");
        await player.Find<SquadCollectionView>();
        await player.Pass(0.5);
        player.Picture("list");
        await player.PressInList("best");
        await player.See("In your set Safe hands");
        await player.Drag("Card", 260);
        await player.Drop();
        await player.Find<CollectionSetPanel>(panel => panel.OpenedSet?.Id == Keepers);
    }

    [AvaloniaFact]
    public async Task A_spare_of_a_placed_card_serves_another_set_and_missing_footballers_are_shown()
    {
        await using var player = Journey.Start();
        // Trio names its footballers one by one, so Players isn't null for it. The second of them
        // is the one owned twice.
        var named = World.Album.Flowers.SelectMany(flower => flower.Sets).Single(set => set.Id == Trio).Of.Players![1];
        // Added directly because Give never picks a footballer who is already owned. One copy is
        // placed in Anybody and the other is free.
        await Begin(player, stored =>
        {
            stored.Cards.Add(new() { Id = "first", Footballer = named, Set = Anybody });
            stored.Cards.Add(new() { Id = "twin", Footballer = named });
        });
        // The free copy is no candidate for Anybody, where the same footballer is already placed,
        // but it is one for Trio below.
        Assert.DoesNotContain(player.Get<CollectionService>().GetPossibleFootballerForSetId(Anybody), card => card.FootballerId == "twin");
        await OpenSet(player, Trio);
        player.Picture("named");
        // The two named footballers who aren't owned appear as wanted, with their ids from the
        // content.
        Assert.Equal(["Candidate twin", "Wanted 10708", "Wanted 10702"], Slots(player));
        await player.Keys(Key.Escape);
        await OpenSet(player, 303);
        player.Picture("five", large: true);
    }

    [AvaloniaFact]
    public async Task New_cards_discover_their_sets()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var (found, known) = (player.Hear<CollectionSetDiscoveredAnalyticEvent>(), player.Stored.Album.Discovered.Count);
        var bundle = await player.Win("MATCH_REWARDS", "match", ("CARD_PACK", "card_pack_legendary"));
        // Started without waiting, because the pack it brings has to be taken while the claim is
        // running. The claim is awaited afterwards.
        var claim = player.Get<RewardsService>().ClaimReward(bundle);
        await player.TakePack();
        await player.While(claim);

        Assert.NotEmpty(found);
        // Events are counted by distinct set name, so a set that is reported twice still matches
        // its single entry in the stored album.
        Assert.Equal(found.DistinctBy(set => set.SetName).Count(), player.Stored.Album.Discovered.Count - known);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_card_that_came_without_a_pack_discovers_its_sets_too()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var trio = World.Album.Flowers.SelectMany(flower => flower.Sets).First(set => set.Id == Trio);
        await player.PretendStageEvent(TimeSpan.FromDays(3));
        player.Get<Bus>().Publish(new RenewedEvent());
        await player.See("World Stage");
        // The card goes straight into the stored player and reaches the client by a refresh of the
        // reserve, so no pack opening can announce its sets. It fits Trio as of the player's own
        // day.
        await player.Change(stored => Give(stored, "scouted", footballer => trio.Of.Fits(footballer, World.Day(player.Now))));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        // the event's banner tells of the album as it is known
        player.Get<Bus>().Publish(new RenewedEvent());
        await player.Pass(1);
        Assert.True(player.Sees("World Stage"));

        await player.Press("Collection");
        await OnBoard(player);
        Assert.True(player.Seen<CollectionBoard>().Single().FindTileOfSet(Trio)!.IsDiscovered);
        await AssertAgreement(player);
    }

    [AvaloniaTheory]
    [InlineData(Layout, "Maps or sets are null")]
    [InlineData(Progress, "Sets are null")]
    public async Task Without_the_album_there_are_the_cards_and_the_next_visit_asks_again(string request, string error)
    {
        await using var player = Journey.Start(name: $"Album fails {error}");
        // The failing request makes the client log this error. It is announced beforehand as part
        // of the scenario.
        player.ExpectError(error);
        // The refusal covers the sign-in and the first visit and ends with the block, so the visit
        // after it can load the album.
        using (player.Line.Refuse(request))
        {
            await player.SignIn();
            await player.Press("Collection");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
            await player.Find<SquadCollectionView>();
            Assert.False(player.CanPress("GoToBoard"));
            await player.Touch(await player.Find<CardCell>());
            await player.Find<CardInspectorView>(view => view.ViewState == EViewState.Opened);
            // If only the progress is missing, the layout still tells which sets exist and the
            // option can be pressed. Without the layout it can't.
            Assert.Equal(request != Layout, player.CanPress("CollectionSetOption"));
            await player.Keys(Key.Escape);
            await player.LeaveInspector();
            await player.Press("Home");
            await player.Find<HomeView>(home => home.ReadyToPlay);
        }
        await player.Press("Collection");
        await OnBoard(player);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task What_changes_while_the_progress_is_on_its_way_is_asked_for_again()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var album = player.Get<CollectionService>();
        // Left running on purpose: the discovery below has to happen before this answer is taken
        // in, which makes the answer outdated.
        var fetch = album.FetchCollectionUserProgression(force: true);
        CardData card = new() { ApplicableCollectionSetIds = [Trio] };
        album.CheckForDiscoveredSet([card], fromShop: true);
        // its mark tells the same number at once and later
        Assert.Equal([Trio], album.GetOpenSetIds(card));
        await player.While(fetch);
        // The fetch has ended, but its answer can't know of the discovery made meanwhile, so the
        // album must not count as ready.
        Assert.False(album.Ready);

        await player.While(album.Fetch());
        // Once the album is ready, a further Fetch sends no progress request, so the count stays
        // as it is.
        var asked = player.Line.Count(Progress);
        await player.While(album.Fetch());
        Assert.True(album.Ready);
        Assert.Equal(asked, player.Line.Count(Progress));
    }

    [AvaloniaFact]
    public async Task The_next_account_sees_nothing_of_a_progress_that_came_late()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => stored.Card("best").Set = Keepers);
        var album = player.Get<CollectionService>();
        // The held answer is released only after the sign-out has reached the login screen, so it
        // arrives when nobody is signed in. Releasing it earlier would test an ordinary fetch.
        var late = player.Line.Hold(Progress);
        var fetch = album.FetchCollectionUserProgression(force: true);
        player.Get<Bus>().Publish(new LogOutEvent());
        await player.See("Play as guest");
        late.Dispose();
        await player.While(fetch);
        // Keepers held a card of the signed-out player, so finding any progress for it would mean
        // that the late answer was taken in.
        Assert.False(album.TryGetUserProgressionSet(Keepers, out _));

        await player.SignIn();
        await player.Press("Collection");
        await OnBoard(player);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_set_is_as_its_last_tile_and_its_last_country_say_and_only_open_sets_count_on_a_badge()
    {
        await using var player = Journey.Start();
        // For a set with two tiles the last one decides: set 1 ends as available, set 2 as still
        // to come. Set 3 has no tile at all.
        object[] tiles = [Tile(1, "COMING_SOON"), Tile(1, "AVAILABLE"), Tile(2, "AVAILABLE"), Tile(2, "COMING_SOON"), Tile(4, "AVAILABLE"), Tile(5, "AVAILABLE")];
        // The last condition with a country name decides. France has an empty name and is passed
        // over, so the set belongs to Spain, not to Italy.
        object[] conditions = [new { countryName = "Italy", countryCode = "IT" }, new { countryName = "Spain", countryCode = "ES" }, new { countryName = "", countryCode = "FR" }];
        var sets = Enumerable.Range(1, 5).Select(id => new { id, conditions });
        // Sets 1 to 3 stand at 0 of 3 and set 4 at 3 of 3. Set 5 gets no entry, which makes it
        // undiscovered.
        var progress = Enumerable.Range(1, 4).Select(id => new { id, completedCards = id == 4 ? 3 : 0, requiredCards = 3 });
        // Both answers have to be in place before the sign-in, which may already ask for them.
        player.Line.Answer(Layout, new { data = new { init = new { collections = new { maps = new[] { new { tiles } }, sets } } } });
        player.Line.Answer(Progress, new { data = new { cards = new { collectionSets = new { sets = progress } } } });
        await player.SignIn();
        var album = player.Get<CollectionService>();
        await player.While(album.Fetch());

        // 2 is still to come, 3 on no tile, 4 full, 5 not discovered
        var card = new CardData { ApplicableCollectionSetIds = [1, 2, 3, 4, 5] };
        Assert.Equal([1], album.GetOpenSetIds(card));
        Assert.Equal(1, CollectionCountIcon.For(card, album, onCard: true)?.Count);
        Assert.True(album.TryGetSetFromSetId(1, out var set) && set.CountryCode == "ES");
        // A card that is placed in a set gets no badge, although set 1 is still open for it.
        card.CollectionSetId = 4;
        Assert.Null(CollectionCountIcon.For(card, album, onCard: true));

        static object Tile(int setId, string status) => new { setId, status, tileType = "SET" };
    }

    [AvaloniaFact]
    public async Task The_album_explains_itself_lets_a_card_go_again_and_shows_the_way_to_more()
    {
        await using var player = Journey.Start();
        await Begin(player);
        // The packs offered for each type of set must reach the client just as the content lists
        // them, in the same order.
        Assert.Equal(World.Album.Types, player.Get<CollectionService>().Config.CollectionSetData.ToDictionary(type => type.Key, type => type.Value.SpecificPackForGetMoreCards.ToArray()));
        await player.Press("Collection");
        await OnBoard(player);
        await player.Press("Info");
        await player.See("Place your cards in sets");
        for (var page = 0; page < 3; page++)
        {
            await player.Pass(3);
            await player.Press("Next");
        }
        await player.Press("CardsToPlace");
        await player.PressInList("striker");
        await player.Press("ToSet");
        // The card arrives while the striker is being led to a set. Stopping must then leave a
        // board that counts the new card and has forgotten the striker.
        await player.Change(stored => Give(stored, "late", footballer => footballer.Area == "ST"));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        await player.Press("StopScrolling");
        await OnBoard(player);
        // The expected number is read after the refresh, so a label that still shows the count
        // without the late card fails.
        Assert.True(player.Sees($"Cards to place: {player.Get<CollectionService>().GetAllCardsNotInASet().Count}"));
        Assert.True(player.CanPress("Home") && player.CanPress("CardsToPlace"));
        Assert.Null(player.Get<CollectionBoardService>().SpecificFootballerToPlace);

        await player.Have(coins: 9000, gems: 900);
        await OpenSet(player, Keepers);
        // Three keepers for three places leave nothing to choose from, so the list stays closed.
        // The pack bought below brings more keepers than places and opens it.
        Assert.False(player.CanPress("PlaceCards"));
        // The shop's answer is held to make the busy state of the button visible. The refresh is
        // detached because it can't end before the hold does, and waiting for it here would block
        // the test.
        using (player.Line.Hold("getShop {"))
        {
            Detached.Run(() => player.Get<ShopService>().GetLatest(forceUpdate: true));
            await player.Press("GetCards");
            await player.Find<Button>(button => button.Name == "GetCards" && button.Classes.Contains("busy"));
        }
        await player.Find<GetCardsPopup>();
        await player.Pass(1);
        player.Picture("packs");
        await player.Press(PackTexts.Title("keepers_two"));
        await player.Press("Buy");
        await player.TakePack();
        await player.See("Cards for this set");
        await player.Pass(1);
        await player.Keys(Key.Escape);
        await player.Until(() => player.CanPress("PlaceCards"), "have more keepers than places");
        await player.Pass(1);
        Assert.False(player.CanPress("Home"));
        await player.Keys(Key.Escape);
        await OnBoard(player);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task A_card_that_comes_late_is_in_the_open_list_of_candidates()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => Give(stored, "spare", footballer => footballer.Area == "GK"));
        await OpenSet(player, Keepers);
        await player.Press("PlaceCards");
        await player.Change(stored => Give(stored, "late", footballer => footballer.Area == "GK"));
        await player.While(player.Get<PlayerManager>().RefreshPlayerReserve());
        // a press on its way was meant for the card that lay here before
        await player.PressInList("late");
        await player.Pass(1);
        Assert.Null(player.Stored.Card("late").Set);
        // The same press counts now, since the card has been at its place in the list for a while.
        await player.PressInList("late");
        await player.Until(() => player.Stored.Card("late").Set == Keepers, "place it");
    }

    [AvaloniaFact]
    public async Task A_reward_whose_claim_failed_also_comes_to_who_returns_to_his_cards_first()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => stored.Card("weak").Set = stored.Card("good").Set = Keepers);
        var coins = player.Stored.Amount("COINS");
        await OpenSet(player, Keepers);
        // Placing works and only the claim is refused, so the set is complete while its 400 coins
        // are still owed.
        using (player.Line.Refuse("redeemRewardBundle"))
        {
            await player.Press("Place");
            await player.Press("Done");
            await player.See(Terms.Get("MarketMenu/GeneralError"));
        }
        // This way leads back to the card list, so the board isn't the first thing shown. The
        // reward must still be paid once the board is opened from there.
        await player.Press("AllCards");
        await player.Press("Home");
        await player.Press("Collection");
        await player.Press("GoToBoard");
        await player.Until(() => player.Stored.Amount("COINS") == coins + 400, "be paid");
    }

    [AvaloniaFact]
    public async Task Who_looks_for_cards_past_midnight_is_offered_the_packs_of_the_new_day()
    {
        await using var player = Journey.Start();
        await Begin(player, stored => Give(stored, "english", footballer => footballer.Country == "GB-ENG"));
        await OpenSet(player, England);
        await player.Press("GetCards");
        await player.Find<GetCardsPopup>();
        // The day changes while the popup is open, so the offer has to renew itself without being
        // opened again.
        await player.Skip(TimeSpan.FromDays(1));
        await player.Pass(5);
        Assert.Contains(PackTexts.Title("league_england"), player.Seen<CardPackButton>().SelectMany(Journey.TextsIn));
    }

    /// <summary>
    /// Signs in with the known eleven and an album without discovered sets. The set is emptied
    /// before prepare runs, so a test may add its own discoveries.
    /// </summary>
    static async Task Begin(Journey player, Action<StoredPlayer>? prepare = null)
    {
        await player.SignInWithKnownEleven(stored =>
        {
            stored.Album.Discovered.Clear();
            prepare?.Invoke(stored);
        });
        // Forced, so that the client takes the progress from the server even if it already has
        // some.
        await player.While(player.Get<CollectionService>().FetchCollectionUserProgression(force: true));
    }

    static void FillRingButKeepers(Journey player, StoredPlayer stored)
    {
        foreach (var set in World.Album.Flowers[0].Sets.Where(set => set.Id != Keepers))
        {
            // Give never repeats a footballer, so a set of three cards gets three different ones,
            // with ids ending in -0, -1 and -2. Goalkeepers are left out, which keeps those for
            // the Keepers set to the known eleven's three.
            for (var i = 0; i < set.Cards; i++) Give(stored, $"{set.Id}-{i}", footballer => set.Of.Fits(footballer, World.Day(player.Now)) && footballer.Area != "GK", set.Id);
            // Cards written into the stored player don't pass through a placement, so the set has
            // to be marked as completed by hand.
            stored.Album.Completed.Add(set.Id);
        }
    }

    /// <summary>
    /// Picks the first footballer in the order of the content who fits and isn't owned yet, so the
    /// same start gives the same card. It throws if nobody is left.
    /// </summary>
    static void Give(StoredPlayer stored, string id, Func<Footballer, bool> fits, int? set = null) =>
        stored.Cards.Add(new() { Id = id, Set = set, Footballer = World.Footballers.First(one => fits(one) && stored.Cards.All(card => card.Footballer != one.Id)).Id });

    /// <summary>
    /// A visible board isn't enough, since presses count only when it accepts input. The limit of
    /// 60 seconds leaves time for scenes that play before it.
    /// </summary>
    static Task OnBoard(Journey player) => player.Until(() => player.Seen<CollectionBoard>().Any(board => board.CanInteract), "have the board at rest", seconds: 60);

    /// <summary>
    /// Waits for the panel of exactly this set, as another set's panel may still be shown, and then
    /// one second more before the caller presses anything.
    /// </summary>
    static async Task<CollectionSetPanel> OpenSet(Journey player, int setId)
    {
        player.Get<Bus>().Publish(new OpenSpecificSetEvent(setId));
        var panel = await player.Find<CollectionSetPanel>(shown => shown.OpenedSet?.Id == setId);
        await player.Pass(1);
        return panel;
    }

    /// <summary>
    /// Describes each slot by its content and card id, such as "Placed best". The slots are read
    /// when the result is enumerated, not when this is called.
    /// </summary>
    static IEnumerable<string> Slots(Journey player) => player.Seen<CollectionSlot>().Select(slot => $"{slot.Holds} {slot.Footballer?.FootballerId}");

    /// <summary>What the game believes, before it asks again, is what the server has.</summary>
    static async Task AssertAgreement(Journey player)
    {
        // Gives requests and updates still under way time to end, so that the comparison sees a
        // settled state.
        await player.Pass(2);
        var (album, store) = (player.Get<CollectionService>(), player.Get<PlayerManager>());
        // Describe builds a full list, so this is a snapshot. A lazy sequence would be read after
        // the fetch and would compare the new state with itself.
        var believed = Describe();
        await player.While(album.FetchCollectionUserProgression(force: true, updatePlayers: true));
        Assert.Equal(Describe(), believed);

        // Set ids are sorted because their order means nothing, while the order of the cards does
        // count. A set without progress gives -1, which tells it apart from a known set with 0
        // cards.
        List<string> Describe() =>
        [
            .. store.UserFootballers.Select(card => $"{card.FootballerId} in {card.CardData.CollectionSetId} fits {string.Join(' ', card.CardData.ApplicableCollectionSetIds.Order())}"),
            .. World.Album.Flowers.SelectMany(flower => flower.Sets).Select(set => $"{set.Id}: {(album.TryGetUserProgressionSet(set.Id, out var progress) ? progress.CompletedCards : -1)}"),
        ];
    }
}
