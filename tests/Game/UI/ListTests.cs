/*
 * Drives a RecyclingGrid in a ScrollArea with real input events but with time turned by hand. Pass
 * moves the clock, steps the frames and runs the dispatcher, so glides and animations advance only
 * when a test says so. The window is 400 by 600 and the grid has four columns, which gives cells
 * 100 wide and, at 100 high, six rows in view. Cells show their item's number and add it to a list
 * when clicked, so the tests can tell what is seen and what was pressed.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Threading;

namespace Velmora.Tests;

public class ListTests
{
    readonly HandClock _clock = new();
    readonly Frames _frames;
    readonly RecyclingGrid _grid = new() { Columns = 4 };
    readonly ScrollArea _area;
    readonly Window _window;
    readonly List<int> _pressed = [];

    public ListTests()
    {
        _frames = new Frames(_clock);
        _area = new ScrollArea { Content = _grid };
        // The frames are handed over before the window is shown, so the area runs on the test's
        // clock from its first layout.
        _area.InjectWith(_frames);
        _window = new Window { Width = 400, Height = 600, Content = _area };
        _window.Show();
    }

    [AvaloniaFact]
    public void A_long_list_has_cells_only_for_what_is_seen()
    {
        Show(1000);
        Assert.Equal("0 1 2 3", Seen(row: 0));
        var cells = _grid.Children.Count;

        // Ten notches move the list by 3200, which is 32 rows, so row 32 with items 128 to 131 now
        // stands at the top.
        _window.MouseWheel(new Point(200, 300), new Vector(0, -10));
        Pass(3);
        Assert.Equal(3200, _area.Offset.Y);
        Assert.Equal("128 129 130 131", Seen(row: 32));
        Assert.Equal("148 149 150 151", Seen(row: 37));
        // Six rows of four need at least 24 cells; the upper limit leaves room for a few rows
        // beyond the view. The same count after scrolling shows that cells were used again.
        Assert.InRange(cells, 24, 40);
        Assert.Equal(cells, _grid.Children.Count);

        // The list shrinks while scrolled far down, so the grid must come back to rows that exist
        // and hide the cells left over.
        Show(6);
        Assert.Equal("4 5", Seen(row: 1));
        Assert.Equal(6, _grid.Children.Count(cell => cell.IsVisible));
    }

    [AvaloniaFact]
    public void The_keys_walk_through_the_whole_list()
    {
        Show(1000);
        _grid.Focus();
        // The first key only enters the list, at item 0. From then on Down and Up move by 4, the
        // number of columns, and PageUp by 24, the six rows in view: 995 becomes 971. Enter
        // presses the focused cell, which tells where the focus is.
        foreach (var (key, expected) in new[] { (Key.Down, 0), (Key.Right, 1), (Key.Down, 5), (Key.End, 999), (Key.Up, 995), (Key.PageUp, 971), (Key.Home, 0) })
        {
            _window.KeyPress(key, RawInputModifiers.None, PhysicalKey.None, null);
            Pass(0.1);
            _window.KeyPress(Key.Enter, RawInputModifiers.None, PhysicalKey.None, null);
            _window.KeyRelease(Key.Enter, RawInputModifiers.None, PhysicalKey.None, null);
            Assert.Equal(expected, _pressed[^1]);
        }
    }

    [AvaloniaFact]
    public void A_drag_scrolls_and_presses_nothing()
    {
        Show(1000);
        var place = new Point(50, 350);
        Pull(place);
        Assert.Equal(300, _area.Offset.Y);
        _window.MouseUp(place - new Point(0, 300), MouseButton.Left);
        Pass(0.1);
        Assert.True(_area.Offset.Y > 320, "It should glide on.");

        // This click comes while the list glides. It only stops the glide and presses nothing; the
        // next one, on a list at rest, presses its cell.
        Click(place);
        var rest = _area.Offset.Y;
        Pass(1);
        Assert.Equal(rest, _area.Offset.Y);
        Assert.Empty(_pressed);

        Click(place);
        Assert.Single(_pressed);
    }

    [AvaloniaFact]
    public void A_quick_pull_counts_although_a_quick_press_there_would_not()
    {
        // Haste gets the same clock as the list, so that both go by the turned time and not by the
        // real one.
        new Haste { Clock = _clock }.Attach(_window);
        Show(1000);
        var place = new Point(50, 350);
        Pull(place);
        _window.MouseUp(place - new Point(0, 300), MouseButton.Left);
        Pass(0.2);

        // The list still glides here. The offset must be read just before the pull, whose press
        // catches the list, so that exactly 300 are added to it.
        var offset = _area.Offset.Y;
        Pull(place);
        Assert.Equal(offset + 300, _area.Offset.Y);
        _window.MouseUp(place - new Point(0, 300), MouseButton.Left);
        Assert.Empty(_pressed);
    }

    [AvaloniaFact]
    public void A_list_that_is_put_to_its_top_while_it_glides_stays_there()
    {
        Show(1000);
        _window.MouseWheel(new Point(200, 300), new Vector(0, -10));
        Pass(0.1);
        // Going home must also end the glide, or the frames that follow would carry the list away
        // again.
        _area.ScrollToHome();
        Pass(2);
        Assert.Equal(0, _area.Offset.Y);
    }

    /// <summary>
    /// Item 41 is in row 10, whose middle is at 1050; less half the view of 600 / 2 that is 750.
    /// Item 2 would give -250 and is held at 0. Item 99 would give 2150 and is held at 1900, as the
    /// 25 rows are 2500 high.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(2, 0)]
    [InlineData(41, 750)]
    [InlineData(99, 1900)]
    public void A_focused_item_stands_in_the_middle_as_far_as_the_ends_allow(int item, double offset)
    {
        Show(100);
        _area.SetImmediateFocus(item);
        Assert.Equal(offset, _area.Offset.Y);

        // Item 60 puts the list at 1250, a start that differs from all three goals. Half-way in
        // time the list must have left it and not yet have arrived.
        _area.SetImmediateFocus(60);
        // The task is not awaited, because it could only end once Pass turns the clock.
        _ = _area.SetFocus(item, TimeSpan.FromSeconds(1));
        Pass(0.5);
        Assert.InRange(Math.Abs(_area.Offset.Y - offset), 1, Math.Abs(1250 - offset) - 1);
        Pass(0.6);
        Assert.Equal(offset, _area.Offset.Y);
        Assert.False(_area.IsAnimating);
    }

    [AvaloniaFact]
    public void The_wheel_takes_over_from_a_focus_whose_wait_ends()
    {
        Show(1000);
        var focus = _area.SetFocus(999, TimeSpan.FromSeconds(10));
        Pass(0.1);
        _window.MouseWheel(new Point(200, 300), new Vector(0, 10));
        Pass(2);

        // Whoever waits for the focus is let go without an exception or a cancellation, although
        // the list never reached item 999.
        Assert.True(focus.IsCompletedSuccessfully);
        Assert.Equal(0, _area.Offset.Y);
    }

    [AvaloniaFact]
    public void A_list_that_is_not_shown_yet_keeps_its_focus_for_then()
    {
        var rows = new StackPanel();
        rows.Children.AddRange(Enumerable.Range(0, 20).Select(_ => new Border { Height = 200 }));
        var area = new ScrollArea { Content = rows };
        // There is no layout yet to work out an offset from. Once shown, item 10 has its middle at
        // 10 * 200 + 100 = 2100, which less 300 gives 1800.
        area.SetImmediateFocus(10);

        _window.Content = area;
        Pass(0.1);

        Assert.Equal(1800, area.Offset.Y);
    }

    void Show(int count)
    {
        _grid.Show([.. Enumerable.Range(0, count)], CreateCell, (cell, item) => cell.Content = item);
        Pass(0.1);
    }

    Button CreateCell()
    {
        var cell = new Button();
        // The content is read at the click, not when the cell is made, because a used cell shows
        // another item later.
        cell.Click += (_, _) => _pressed.Add((int)cell.Content!);
        return cell;
    }

    /// <summary>
    /// Cells are found by where they stand, since the order of the children says nothing about
    /// place once cells are used again.
    /// </summary>
    string Seen(int row) => string.Join(' ', _grid.Children.OfType<Button>()
        .Where(cell => cell.IsVisible && cell.Bounds.Y == row * 100).OrderBy(cell => cell.Bounds.X).Select(cell => cell.Content));

    /// <summary>
    /// Drags upwards by 10 steps of 30 in a tenth of a second and leaves the button down; the
    /// caller lets go, which sets off the glide.
    /// </summary>
    void Pull(Point place)
    {
        _window.MouseMove(place);
        _window.MouseDown(place, MouseButton.Left);
        for (var step = 1; step <= 10; step++)
        {
            _window.MouseMove(place - new Point(0, step * 30));
            Pass(0.01);
        }
    }

    /// <summary>
    /// No time passes between press and release, so a gliding list cannot move on in between.
    /// </summary>
    void Click(Point place)
    {
        _window.MouseMove(place);
        _window.MouseDown(place, MouseButton.Left);
        _window.MouseUp(place, MouseButton.Left);
    }

    /// <summary>
    /// Turns time in steps of a hundredth of a second. The clock goes first so that the step sees
    /// the new time, and the jobs last so that layout follows what the step has moved.
    /// </summary>
    void Pass(double seconds)
    {
        for (var frame = 0; frame < seconds * 100; frame++)
        {
            _clock.Turn(TimeSpan.FromSeconds(0.01));
            _frames.Step();
            Dispatcher.UIThread.RunJobs();
        }
    }
}
