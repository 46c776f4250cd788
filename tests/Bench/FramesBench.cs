/*
 * Measures what the interface's thread spends between ticks while a sitting player goes through a
 * season, a pack, a match, two kinds of drag and a long list. Measure sets the order and brings up
 * the screen that each play needs; Count wraps the play, notes the thread's time at each tick and
 * prints one line. The drags share Circle, which moves the held mouse frame by frame and lets go
 * at the end.
 */
using Avalonia;

namespace Velmora.Tests;

/// <summary>
/// All that the interface's thread does from one frame to the next: input, the game, answers, layout, and noting what is to be drawn. The pixels
/// are another thread's work. Frames in which a screen or popup comes or goes are counted apart.
/// </summary>
static class FramesBench
{
    const int Cards = 1000;

    /// <summary>A screen that has come is noted for drawing in the frames after.</summary>
    const int FramesOfChange = 3;

    public static async Task Measure(Sitting player)
    {
        await Count("season", player, player.PlaySeason);
        await Count("pack", player, () => player.OpenPack("card_pack_legendary"));
        await Visit(player, EGameState.Squad);
        await Count("drag", player, () => DragCards(player));
        await Count("match", player, player.PlayMatch);
        await Visit(player, EGameState.MainMenu);
        player.Get<CollectionService>().ToggleBoardDiscovered();
        await Visit(player, EGameState.Collection);
        await Count("board", player, () => DragBoard(player));
        // The long list comes last because the added cards stay with the player, and would weigh
        // on the other counts.
        await player.Own(Cards);
        await Visit(player, EGameState.SquadCollection);
        await Count($"list of {Cards} cards", player, () => Scroll(player));
    }

    static async Task Visit(Sitting player, EGameState state)
    {
        await player.Go(state);
        await Task.Delay(2000);
    }

    static async Task DragCards(Sitting player)
    {
        var place = player.View<SquadBuildingView>(EViewKey.Squad).GetHitzoneTransformFromPitchArea(EPitchAreaType.CM)!;
        for (var drag = 0; drag < 3; drag++)
        {
            // The centre is in the window's units, while the mouse reckons with a width of 1440:
            // in a window 540 wide, 270 becomes 720.
            player.Mouse.Hold(place.TranslatePoint(new Rect(place.Bounds.Size).Center, player.Window)!.Value * 1440 / player.Window.Width);
            await Circle(player, new(720, 1000), _ => { });
        }
    }

    static async Task DragBoard(Sitting player)
    {
        for (var drag = 0; drag < 3; drag++)
        {
            player.Mouse.Hold(new(720, 1740));
            await Circle(player, new(720, 1280), frame =>
            {
                // Eight turns one way, at frames 0 to 70, and eight back, at 80 to 150.
                if (frame % 10 == 0) player.Mouse.Wheel(frame < 80 ? -1 : 1);
            });
        }
    }

    static async Task Circle(Sitting player, Point middle, Action<int> beside)
    {
        for (var frame = 0; frame < 160; frame++)
        {
            // At frame 0 the sine is 0 and the cosine 1, so the circle begins straight below its
            // middle: for the board at 1280 + 460 = 1740, just where the mouse was pressed. 160
            // steps of 0.06 make about one and a half rounds.
            var (sin, cos) = Math.SinCos(frame * 0.06);
            player.Mouse.Move(middle + new Point(480 * sin, 460 * cos));
            beside(frame);
            await player.Frames.Next();
        }
        player.Mouse.Drop();
        await Task.Delay(800);
    }

    /// <summary>By the wheel, and now and then a whole screenful by a key.</summary>
    static async Task Scroll(Sitting player)
    {
        player.Mouse.Move(new(720, 1280));
        for (var frame = 1; frame <= 600; frame++)
        {
            if (frame % 100 == 0) player.Mouse.Key(frame % 200 == 0 ? Avalonia.Input.Key.Home : Avalonia.Input.Key.PageDown);
            else if (frame % 10 == 0) player.Mouse.Wheel(-1);
            await player.Frames.Next();
        }
    }

    static async Task Count(string name, Sitting player, Func<Task> play)
    {
        List<double> work = [], changes = [];
        var views = player.Get<VelmoraViewRoot>().Children;
        // With the smallest long as its start, changedAt + FramesOfChange neither overflows nor
        // reaches a frame number, so no frame counts as a change before the first one comes.
        var (last, changedAt) = (ThreadTime.Milliseconds, long.MinValue);
        views.CollectionChanged += Changed;
        using (player.Frames.OnTick(Note)) await play();
        views.CollectionChanged -= Changed;
        work.Sort();
        Console.WriteLine($"frames, {name}: {work.Count} take {work.Average():0.0} ms each, 99 % under {work[work.Count * 99 / 100]:0.0} ms, the longest {work[^1]:0} ms"
            + (changes.Count > 0 ? $"; with a change of screen at most {changes.Max():0} ms" : ""));

        void Changed(object? sender, EventArgs change) => changedAt = player.Frames.Count;

        void Note()
        {
            // A change at frame 100 sends the ticks up to 103 into changes. The clock is read
            // again after the adding, so that the noting itself is not charged to the next frame.
            var now = ThreadTime.Milliseconds;
            (player.Frames.Count <= changedAt + FramesOfChange ? changes : work).Add(now - last);
            last = ThreadTime.Milliseconds;
        }
    }
}
