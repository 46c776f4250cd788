/*
 * Tries the album's board by mouse, fingers, wheel and keys, and checks where the camera ends up
 * and what opens. A test usually calls Begin, which can first change what is stored for the
 * player, then EnterBoard, which returns once the board can be used. Positions on the screen come
 * from player.Middle and move with the camera, so they are read again after every move. Many
 * checks wait first, because throws, zooms and rewards run over time.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

/// <summary>The board under the player's hands.</summary>
public partial class AlbumJourneys
{
    /// <summary>
    /// With the camera at its default position the reward tile in the centre lies here, and its
    /// right neighbour 433 further on at the nearest zoom.
    /// </summary>
    static readonly Point Middle = new(720, 1280);

    [AvaloniaFact]
    public async Task The_board_opens_follows_drag_and_wheel_and_then_rests()
    {
        await using var player = Journey.Start(motion: true);
        await Begin(player);
        await player.Press("Collection");
        var board = await player.Find<CollectionBoard>();
        await player.Film("intro", 1.6, pictures: 8);
        await OnBoard(player);
        player.Picture("near", large: true);
        // The starting point is kept as a value, because the tile's middle changes as soon as the
        // board is dragged.
        var (tile, start) = (board.FindTileOfSet(Keepers)!, player.Middle(board.FindTileOfSet(Keepers)!));

        await player.Drag(start, start + new Vector(-300, 200));
        // Holding still before letting go takes the speed out of the drag, so the tile must stay
        // where it was put, within the tolerance of AssertNear.
        await player.Pass(0.3);
        await player.Drop();
        await player.Pass(0.5);
        AssertNear(start + new Vector(-300, 200), player.Middle(tile));
        Assert.Empty(player.Seen<CollectionSetPanel>());

        // This time the hand lets go while moving: 200 in 0.1 s. The board must glide on, by more
        // than another 200, and then come to rest by itself.
        await player.Drag(Middle, Middle + new Vector(200, 0), seconds: 0.1);
        await player.Drop();
        var thrown = player.Middle(tile);
        await player.Until(() => !player.Frames.IsMoving, "see the board come to rest", seconds: 3);
        Assert.True(player.Middle(tile).X > thrown.X + 200);

        var pointed = player.Middle(tile);
        player.Wheel(-2, pointed);
        await player.Pass(1);
        Assert.True(board.FieldOfView > 40);
        // The wheel zooms about the pointer, so the tile under it may not slide away.
        AssertNear(pointed, player.Middle(tile));

        await player.Press("Zoom");
        await player.Pass(1.5);
        Assert.Equal(EBoundType.Max, board.ClosestBound);
        // From far away the names are hidden, and nothing may keep moving.
        Assert.False(player.Sees("Safe hands") || player.Frames.IsMoving);
        player.Picture("far", large: true);

        var left = (board.CameraPosition, board.FieldOfView);
        await player.Press("Home");
        await player.Find<HomeView>(home => home.ReadyToPlay);
        await player.Press("Collection");
        await OnBoard(player);
        // Looked up again, since coming back may have made a new board. Position and zoom must be
        // as they were left.
        board = await player.Find<CollectionBoard>();
        Assert.Equal(left, (board.CameraPosition, board.FieldOfView));
    }

    /// <summary>
    /// Whatever is pressed, the board must be free at once. A click or a key only ends the intro
    /// and leaves the camera at its default, while NextCard also does its own work and moves it.
    /// </summary>
    [AvaloniaTheory]
    [InlineData("click")]
    [InlineData("key")]
    [InlineData("NextCard")]
    public async Task A_press_ends_the_intro_which_then_leaves_the_camera_alone(string press)
    {
        await using var player = Journey.Start(name: $"Album intro {press}", motion: true);
        await Begin(player);
        await player.Press("Collection");
        await player.Find<HexagonTileSet>();
        var board = await player.Find<CollectionBoard>();
        Assert.False(board.CanInteract);
        // A set tile lies under this click. It may end the intro but not open the set, which is
        // checked at the end.
        if (press == "click") player.Click(Middle + new Vector(433, 0));
        else if (press == "key") player.Key(Key.Space);
        else await player.Press(press);
        Assert.True(board.CanInteract);

        // Long enough for a leftover of the intro to show itself, by fading tiles again or moving
        // the camera.
        await player.Pass(4);
        Assert.Equal(49, player.Seen<Hexagon>().Count(tile => tile.Opacity == 1));
        Assert.Equal((EBoundType.Min, press == "NextCard"), (board.ClosestBound, board.CameraPosition != default));
        Assert.Empty(player.Seen<CollectionSetPanel>());
    }

    [AvaloniaFact]
    public async Task Two_fingers_zoom_to_the_limit_and_open_nothing()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var (board, input) = (await EnterBoard(player), player.Get<InputService>());
        var first = player.Middle(board.FindTileOfSet(Keepers)!);
        await player.Hold(first);
        // The second finger is fed straight to the input service. The gap grows from 200 to 1400,
        // sevenfold, so the zoom asked for goes beyond the limit and must stop at it.
        input.PressSecondary(first + new Vector(0, 200));
        input.MoveSecondary(first + new Vector(0, 1400));
        await player.Pass(1.5);
        // The first finger is still down on a tile. Lifting it afterwards must not count as a
        // click on that tile.
        input.ReleaseSecondary();
        await player.Drop();
        await player.Pass(1);
        Assert.Equal((player.Get<CollectionService>().Config.Camera.MinFieldOfView, default), (board.FieldOfView, board.CameraPosition));
        Assert.Empty(player.Seen<CollectionSetPanel>());
    }

    /// <summary>
    /// Moves a tile to the spot where its set's Place button will appear, so the first click opens
    /// the set and the second lands on the button. The second must be ignored.
    /// </summary>
    [AvaloniaFact]
    public async Task A_double_click_on_a_tile_places_no_card()
    {
        await using var player = Journey.Start(motion: true);
        await Begin(player);
        var board = await EnterBoard(player);
        board.OpenTutorialTile();
        // Opened once only to learn where the button lies.
        var panel = await player.Find<CollectionSetPanel>(shown => shown.OpenedSet?.Id == 308);
        await player.Pass(1);
        var place = player.Middle(player.Seen<Button>().First(button => button.Name == "Place"));
        await player.Keys(Key.Escape);
        await player.Pass(1);
        // the tile comes to lie where the button will be
        await player.Drag(player.Middle(board.FindTileOfSet(308)!), place);
        await player.Pass(0.3);
        await player.Drop();

        for (var click = 0; click < 2; click++)
        {
            player.Click(place);
            await player.Pass(0.2);
        }
        await player.Pass(1);
        Assert.Equal((308, 0), (panel.OpenedSet?.Id, player.Line.Count(Placement)));
        // The same click, a second later, does place the card. That shows the button really was
        // under the double click.
        player.Click(place);
        await player.Until(() => panel.PlacedCard == 1, "place the card");
    }

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_click_opens_a_found_set_and_other_tiles_say_what_they_wait_for(string language)
    {
        await using var player = Journey.Start(name: $"Album tiles {language}", language: language);
        await Begin(player, stored => stored.Card("best").Set = Keepers);
        var board = await EnterBoard(player);
        var keepers = board.FindTileOfSet(Keepers)!;
        // One card is stored in the set, so one of its three slots is lit.
        Assert.Equal([true, false, false], keepers.TileSlots.Select(slot => slot.IsLit));
        Assert.Equal("2", Journey.TextsIn(keepers).Last());
        Assert.Equal("3+", Journey.TextsIn(board.FindTileOfSet(Anybody)!).Last());

        await player.Touch(Middle);
        await player.See(Terms.Get("CollectionBoard/RewardTile"));
        player.Picture("heart");
        await player.Keys(Key.OemMinus, Key.Subtract, Key.OemMinus);
        await player.Pass(1);
        await player.Touch(board.FindTileOfSet(Trio)!);
        await player.See(Terms.Get("CollectionBoard/Undiscovered"), seconds: 1);
        player.Picture("hidden");
        await player.NoLongerSee(Terms.Get("CollectionBoard/Undiscovered"), seconds: 4);

        // no hand is quite still
        await player.Drag(player.Middle(keepers), player.Middle(keepers) + new Vector(6, 4), seconds: 0.05);
        await player.Drop();
        // The hand moved by 6 and 4, about 7.2 in all, which must still count as a click.
        await player.Find<CollectionSetPanel>(panel => panel.OpenedSet?.Id == Keepers);
        await player.Pass(2);
        var behind = (board.CameraPosition, board.FieldOfView);
        // The pointer is at the edge, beside the open set. The board behind must not zoom.
        player.Wheel(-3, new(20, 1280));
        await player.Pass(0.5);
        Assert.Equal(behind, (board.CameraPosition, board.FieldOfView));
    }

    /// <summary>
    /// First checks one known step, then walks at random until the cursor has been on every tile. A
    /// tile that no arrow leads to would leave the count below 49.
    /// </summary>
    [AvaloniaFact]
    public async Task The_arrow_keys_reach_every_tile_and_enter_opens_it()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var board = await EnterBoard(player);
        await player.Keys(Key.Right, Key.Enter);
        var panel = await player.Find<CollectionSetPanel>();
        Assert.Equal(new Point(433, 0), board.FindTileOfSet(panel.OpenedSet!.Id)!.Position, (one, other) => Point.Distance(one, other) < 1);
        await player.Keys(Key.Escape);
        await player.Pass(0.5);
        player.Picture();

        var tiles = player.Seen<Hexagon>().ToList();
        // The fixed seed gives the same walk in each run, so a failure can be repeated.
        var (reached, dice) = (new HashSet<Hexagon>(), new Random(1));
        for (var press = 0; press < 3000 && reached.Count < tiles.Count; press++)
        {
            player.Key(dice.GetItems([Key.Left, Key.Right, Key.Up, Key.Down], 1)[0]);
            // Single also checks that exactly one tile carries the cursor after each key.
            reached.Add(tiles.Single(tile => tile.Classes.Contains("cursor")));
        }
        Assert.Equal(49, reached.Count);
        await player.Pass(1.5);
        Assert.True(player.IsOnTop(tiles.Single(tile => tile.Classes.Contains("cursor"))));
    }

    /// <summary>
    /// Every other set of the ring is filled and Keepers holds one card, so the two placed here
    /// complete both the set and the ring. The order matters: slots light up, the set completes,
    /// the heart opens, and the coins arrive only then.
    /// </summary>
    [AvaloniaFact]
    public async Task A_full_set_and_its_ring_light_up_before_they_pay()
    {
        await using var player = Journey.Start(motion: true);
        await Begin(player, stored =>
        {
            FillRingButKeepers(player, stored);
            stored.Card("weak").Set = Keepers;
        });
        var found = player.Hear<CollectionSetDiscoveredAnalyticEvent>();
        var board = await EnterBoard(player);
        var (tile, heart) = (board.FindTileOfSet(Keepers)!, player.Seen<HexagonRewardTile>().First());
        // Read before anything is placed, to compare with later. The hidden tiles are kept because
        // the reward may uncover some of them.
        var (coins, hidden) = (player.Stored.Amount("COINS"), player.Seen<HexagonTile>().Where(one => !one.IsDiscovered).ToList());
        await player.Touch(tile);
        var panel = await player.Find<CollectionSetPanel>();
        for (var placed = 1; placed <= 2; placed++)
        {
            await player.Pass(1);
            await player.Press("Place");
            await player.Until(() => panel.PlacedCard == placed, "place a card");
        }
        await player.Press("Done");

        // Waiting for 1, then 2, then 3 proves the slots light up one after another. If they came
        // on together, the first wait would run out.
        foreach (var lit in new[] { 1, 2, 3 }) await player.Until(() => tile.TileSlots.Count(slot => slot.IsLit) == lit, $"see {lit} slots lit", seconds: 1);
        Assert.False(board.CanInteract || tile.IsCompleted);
        await player.Film("set", 0.8, pictures: 4);
        Assert.Equal((true, false, coins), (tile.IsCompleted, heart.IsCompleted, player.Stored.Amount("COINS")));
        await player.Until(() => heart.IsCompleted, "see the heart open");
        // The 400 coins are there while the board is still locked, so the player can't act between
        // the reward and its show.
        Assert.Equal((false, coins + 400), (board.CanInteract, player.Stored.Amount("COINS")));
        await player.Film("heart", 0.8, pictures: 4);
        await player.TakePack();
        await OnBoard(player);
        await player.Pass(3);
        player.Picture("ring");
        await player.Touch(heart);
        Assert.False(player.Sees(Terms.Get("CollectionBoard/RewardTile")));

        Assert.Contains(found, set => set.SetNameThatTriggeredTheDiscovery == "Safe hands");
        // A tile that was hidden before must be shown exactly if the stored album now lists its
        // set.
        Assert.All(hidden, one => Assert.Equal(player.Stored.Album.Discovered.Contains(one.TileSet!.Id), one.IsDiscovered));
        await player.Until(() => !player.Frames.IsMoving, "see the game rest", seconds: 10);
        await AssertAgreement(player);
    }

    [AvaloniaFact]
    public async Task While_a_card_waits_only_the_set_that_lights_up_opens()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var board = await EnterBoard(player);
        await player.Press("NextCard");
        await player.Pass(2);
        Assert.NotEqual(default, board.CameraPosition);
        AssertNear(Middle, player.Middle(player.Seen<HexagonTileSet>().Single(flower => flower.Classes.Contains("available")).Heart));
        player.Picture("flower");

        // Keepers is gone to first although it is second in the list. From there Right leads to
        // 303, and two steps back lead over Keepers to Anybody.
        player.Get<Bus>().Publish(new StartSetScrollingEvent([Anybody, Keepers, 303], 3, null));
        await player.Until(() => board.ActiveTile?.TileSet?.Id == Keepers, "be led to the first set");
        await player.Pass(2);
        await player.Keys(Key.Right);
        Assert.Equal(303, board.ActiveTile?.TileSet?.Id);
        await player.Press("PreviousSet", times: 2);
        Assert.Equal(Anybody, board.ActiveTile?.TileSet?.Id);
        // While the player is led, touching another set or the heart must do nothing. Enter opens
        // the set he has been led to.
        await player.Touch(board.FindTileOfSet(Keepers)!);
        await player.Touch(Middle);
        Assert.False(player.Seen<CollectionSetPanel>().Any() || player.Sees(Terms.Get("CollectionBoard/RewardTile")));
        player.Picture("led");

        await player.Keys(Key.Enter);
        await player.Find<CollectionSetPanel>(panel => panel.OpenedSet?.Id == Anybody);
        await player.Keys(Key.Escape);
        await OnBoard(player);
        Assert.Null(board.ActiveTile);
    }

    [AvaloniaFact]
    public async Task A_stage_event_sends_the_player_to_its_flower_which_is_marked_until_the_end()
    {
        await using var player = Journey.Start();
        await Begin(player);
        var boards = player.Get<CollectionBoardService>();
        await player.PretendStageEvent(TimeSpan.FromSeconds(40));
        // Must be set before the board is entered. The board uses it up and puts it back to -1, so
        // a later visit isn't sent there again.
        boards.OverrideFocusedSetId = Trio;
        var board = await EnterBoard(player);

        Assert.True(player.IsOnTop(board.FindTileOfSet(Trio)!) && player.Sees("World Stage set"));
        Assert.Equal(-1, boards.OverrideFocusedSetId);
        player.Picture();
        // The event lasts 40 s, so after 45 its mark must be gone.
        await player.Rest(45);
        Assert.False(player.Sees("World Stage set"));
    }

    /// <summary>
    /// Presses the button by its translated label, so it works in each language under test, and
    /// waits for the board to be usable before returning it.
    /// </summary>
    static async Task<CollectionBoard> EnterBoard(Journey player)
    {
        await player.Press(Terms.Get("Navigation/Collection"));
        await OnBoard(player);
        return await player.Find<CollectionBoard>();
    }

    /// <summary>
    /// Allows a distance below 4, since positions go through the camera and need not come out
    /// exact.
    /// </summary>
    static void AssertNear(Point expected, Point actual) => Assert.True(Point.Distance(expected, actual) < 4, $"{actual} is not at {expected}");
}
