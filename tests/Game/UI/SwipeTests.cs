/*
 * Plays mouse gestures on an InputSwipeHandler in a headless window and checks the direction it
 * reports, the messages on the bus and the card that follows it. xUnit builds a new instance for
 * each test case, so the clock, zone and recorded swipes start fresh. Swipe sends press, moves and
 * release while turning the clock between them; Pass then steps the frames that carry the card's
 * animation.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Headless;
using Avalonia.Headless.XUnit;
using Avalonia.Input;
using Avalonia.Media;

namespace Velmora.Tests;

public sealed class SwipeTests : IDisposable
{
    readonly HandClock _clock = new();
    readonly InputSwipeHandler _zone = new() { UseSwipeUp = true, UseSwipeLeft = false };
    /// <summary>
    /// A null entry stands for a drag that ended without counting as a swipe, which differs from no
    /// entry at all.
    /// </summary>
    readonly List<ESwipeDirection?> _swiped = [];
    readonly SoundPlayer _silence = new(() => SoundTables.Read(Path.Combine(DataFolder.Content, "sounds")), Path.GetTempPath(), SoundDriver.None);
    readonly Bus _bus = new();
    readonly Frames _frames;
    readonly Window _window;

    public SwipeTests()
    {
        _frames = new Frames(_clock);
        _zone.InjectWith(_frames, _silence, _bus);
        _zone.Swiped += _swiped.Add;
        // The button fills the zone, so each gesture starts on a control that wants the press for
        // itself.
        _zone.Child = new Button { Background = Brushes.Black, HorizontalAlignment = Avalonia.Layout.HorizontalAlignment.Stretch, VerticalAlignment = Avalonia.Layout.VerticalAlignment.Stretch };
        _window = new Window { Width = 1000, Height = 1000, Content = _zone };
        _window.Show();
    }

    /// <summary>
    /// Distance or speed is enough: 100 units in 2 s is neither, but with 0.05 s the last 50 units
    /// run at 1000 a second. Left is switched off in the zone, so -300 gives null, and y grows
    /// downward, so -300 there is Up.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(300, 20, 2, ESwipeDirection.Right)]
    [InlineData(100, 0, 2, null)]
    [InlineData(100, 0, 0.05, ESwipeDirection.Right)]
    [InlineData(-300, 0, 2, null)]
    [InlineData(-60, -300, 2, ESwipeDirection.Up)]
    [InlineData(0, 300, 0.05, null)]
    public void A_swipe_counts_when_it_is_long_or_fast_and_leads_somewhere(double x, double y, double seconds, ESwipeDirection? expected)
    {
        Swipe(new(x, y), seconds);

        Assert.Equal([expected], _swiped);
    }

    [AvaloniaFact]
    public void A_press_stays_a_press()
    {
        var pressed = 0;
        ((Button)_zone.Child!).Click += (_, _) => pressed++;

        // A wobble of 5 units remains a click and records nothing, not even null; the long drag
        // records a swipe and must not click.
        Swipe(new(5, 5), 0.1);
        Swipe(new(300, 0), 0.1);

        Assert.Equal(1, pressed);
        Assert.Single(_swiped);
    }

    [AvaloniaFact]
    public void What_was_held_for_long_can_still_be_flicked()
    {
        // Over the whole 2.05 s this is about 49 units a second, as slow as the 100-unit drag that
        // is refused above. It passes only because the speed comes from the late movement, not
        // from the time since the press.
        Swipe(new(100, 0), 0.05, held: 2);

        Assert.Equal([ESwipeDirection.Right], _swiped);
    }

    [AvaloniaFact]
    public async Task What_was_swiped_leaves_and_what_was_not_comes_back()
    {
        var card = new SwipableObject();
        List<ESwipeDirection> left = [];
        card.InjectWith(_frames, _bus);
        card.Follow(_zone);
        card.SwipeAnimCompleted += left.Add;

        // Too slow to count, so the card returns: M31 is the horizontal offset of the transform
        // and must be back at exactly 0.
        Swipe(new(100, 0), 2);
        await Pass();
        Assert.Empty(left);
        Assert.Equal(0, card.RenderTransform!.Value.M31);

        _zone.GoToDirection(ESwipeDirection.Up);
        await Pass();
        Assert.Equal([ESwipeDirection.Up], left);
        // M32 is the vertical offset; below -1000 the card has moved up by more than the window's
        // height.
        Assert.True(card.RenderTransform.Value.M32 < -1000);
    }

    /// <summary>
    /// With 400 units upward, 146 sideways is about 20 degrees off the vertical and 336 about 40.
    /// The limit of 30 lies between them, so the first goes Up and the second Right.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(146, -400, ESwipeDirection.Up)]
    [InlineData(336, -400, ESwipeDirection.Right)]
    public void The_bus_hears_a_swipe_from_press_to_end_and_the_angle_decides_where_it_goes(double x, double y, ESwipeDirection expected)
    {
        List<object> heard = [];
        _bus.Subscribe<SwipableScreenInputEnter>(message => heard.Add(message));
        _bus.Subscribe<SwipableScreenBeginSwipeEvent>(message => heard.Add(message));
        _bus.Subscribe<SwipableScreenInputEvent>(message => heard.Add(message.Direction));
        _bus.Subscribe<SwipableScreenInputExit>(message => heard.Add(message));
        _zone.SwipeUpAngle = 30;

        Swipe(new(x, y), 2);

        // Swipe makes two moves, and the direction is heard twice between the begin and exit
        // messages.
        Assert.Equal([new SwipableScreenInputEnter(), new SwipableScreenBeginSwipeEvent(), expected, expected, new SwipableScreenInputExit(true, expected)], heard);
    }

    public void Dispose() => _silence.Dispose();

    void Swipe(Vector way, double seconds, double held = 0)
    {
        // Starting in the middle of the 1000 by 1000 window leaves room for the longest way used
        // here without leaving it.
        var start = new Point(500, 500);
        _window.MouseDown(start, MouseButton.Left);
        _clock.Turn(TimeSpan.FromSeconds(held));
        // Half the way is covered after the hold and the rest after the given seconds, so held
        // delays the first movement without slowing the last one.
        _window.MouseMove(start + way / 2);
        _clock.Turn(TimeSpan.FromSeconds(seconds));
        _window.MouseMove(start + way);
        _window.MouseUp(start + way, MouseButton.Left);
    }

    async Task Pass()
    {
        for (var i = 0; i < 60; i++)
        {
            _clock.Turn(TimeSpan.FromSeconds(1.0 / 60));
            _frames.Step();
            // Yielding lets awaiting code continue between frames; the 60 steps add up to one
            // second.
            await Task.Yield();
        }
    }
}
