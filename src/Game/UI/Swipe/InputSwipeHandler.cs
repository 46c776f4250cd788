using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Game.App;

namespace Velmora.Game.UI;

public enum ESwipeDirection
{
    Right = 0,
    Left = 1,
    Up = 2,
}

/// <summary>
/// Everything inside can be swiped over, with the mouse as with a finger. A swipe counts when it goes far enough or ends fast;
/// <see cref="GoToDirection"/> does the same for a button.
/// </summary>
public sealed class InputSwipeHandler : Decorator
{
    /// <summary>A press that moved this far is a swipe, and no click any more.</summary>
    const double Tolerance = 24;

    /// <summary>The parts of the width and of the height that make a swipe.</summary>
    const double WayAcross = 0.25, WayUp = 0.15;

    /// <summary>Widths in a second that make a short swipe count.</summary>
    const double FlickSpeed = 0.8;

    /// <summary>Seconds. No swipe counts as quicker, or a hand that trembles in a press would make one.</summary>
    const double ShortestFlick = 0.1;

    /// <summary>Degrees by which a path must turn for its speed to be taken anew.</summary>
    const double DirectionChangeAngle = 60;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    IPointer? _pointer;
    Point _start;
    Point _last;
    double _startTime;
    bool _isSwiping;

    public InputSwipeHandler()
    {
        // a press that came too soon for a button may begin a swipe all the same
        AddHandler(PointerPressedEvent, Press, RoutingStrategies.Tunnel, handledEventsToo: true);
        AddHandler(PointerMovedEvent, Drag, RoutingStrategies.Tunnel);
        AddHandler(PointerReleasedEvent, Release, RoutingStrategies.Tunnel);
    }

    /// <summary>How far the swipe has come: 1 or more in its direction makes it count. X is negative to the left, Y upwards.</summary>
    public event Action<Vector>? Swiping;

    /// <summary>Follows every swipe that began; without a direction it did not count.</summary>
    public event Action<ESwipeDirection?>? Swiped;

    /// <summary>Where the pointer has gone since the press, whatever of it counts.</summary>
    public Vector Way => _last - _start;

    public bool UseSwipeUp { get; set; }
    public bool UseSwipeLeft { get; set; } = true;
    public bool UseSwipeRight { get; set; } = true;

    /// <summary>Degrees beside straight up within which a swipe goes up.</summary>
    public double SwipeUpAngle { get; set; } = 45;

    /// <summary>When set, only presses on this part of the content begin a swipe.</summary>
    public Control? SpecificHitZone { get; set; }

    /// <summary>The event that is posted when a swipe begins.</summary>
    public string? SwipeSound { get; set; }

    /// <summary>The choice of a side in a versus event: a sound rises with the way.</summary>
    public bool IsVIPEventView { get; set; }

    public void GoToDirection(ESwipeDirection direction)
    {
        _bus.Publish(new SwipableScreenBeginSwipeEvent());
        _bus.Publish(new SwipableScreenInputEnter());
        Publish(direction switch { ESwipeDirection.Up => new(0, -1), ESwipeDirection.Left => new(-1, 0), _ => new(1, 0) });
        End(direction);
    }

    protected override void OnPointerCaptureLost(PointerCaptureLostEventArgs e)
    {
        base.OnPointerCaptureLost(e);
        if (_isSwiping) End(null);
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        if (_isSwiping) End(null);
    }

    void Press(object? sender, PointerPressedEventArgs e)
    {
        if (_isSwiping || !e.Properties.IsLeftButtonPressed) return;
        if (SpecificHitZone != null && e.Source != SpecificHitZone && !SpecificHitZone.IsVisualAncestorOf(e.Source as Visual)) return;
        _pointer = e.Pointer;
        _start = _last = e.GetPosition(this);
        _bus.Publish(new SwipableScreenInputEnter());
    }

    void Drag(object? sender, PointerEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        var place = e.GetPosition(this);
        var way = place - _start;
        if (!_isSwiping)
        {
            if (((Vector)way).Length < Tolerance) return;
            e.Pointer.Capture(this);
            Begin();
        }
        if (Angle(place - _last, _last - _start) > DirectionChangeAngle) _startTime = _frames.RealTime;
        _last = place;
        e.Handled = true;
        var progress = Measure(way);
        if (IsVIPEventView) _sounds.SetParameter(AudioIds.GAME_PARAMETERS.AUDIOPARAM_DISTANCEFROMEDGE, (float)progress.Length * 100);
        Swiping?.Invoke(progress);
        Publish(progress);
    }

    void Begin()
    {
        _isSwiping = true;
        // however long he held it first
        _startTime = _frames.RealTime;
        if (SwipeSound != null) _sounds.Post(SwipeSound);
        if (IsVIPEventView) _sounds.Post("AUE_AMB_VIPEVENT_EVENT_CHOICEONGOING_LOOP_START");
        _bus.Publish(new SwipableScreenBeginSwipeEvent());
    }

    void Publish(Vector progress)
    {
        if (DirectionOf(progress) is { } direction)
            _bus.Publish(new SwipableScreenInputEvent((float)progress.X, (float)-progress.Y, direction == ESwipeDirection.Up, direction));
    }

    void Release(object? sender, PointerReleasedEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        _pointer = null;
        if (!_isSwiping) return;
        e.Handled = true;
        var way = e.GetPosition(this) - _start;
        var progress = Measure(way);
        var isFast = ((Vector)way).Length / Math.Max(_frames.RealTime - _startTime, ShortestFlick) > FlickSpeed * Bounds.Width;
        End(Math.Max(Math.Abs(progress.X), Math.Abs(progress.Y)) >= 1 || isFast ? DirectionOf(progress) : null);
    }

    void End(ESwipeDirection? direction)
    {
        _isSwiping = false;
        _pointer = null;
        if (IsVIPEventView) _sounds.Post("AUE_AMB_VIPEVENT_EVENT_CHOICEONGOING_LOOP_STOP");
        _bus.Publish(new SwipableScreenInputExit(direction != null, direction ?? default));
        Swiped?.Invoke(direction);
    }

    /// <summary>The part of the way in the one direction that counts; nothing where no swipe leads.</summary>
    Vector Measure(Vector way)
    {
        if (UseSwipeUp && Angle(new(way.X, Math.Abs(way.Y)), Vector.UnitY) < SwipeUpAngle) return new(0, Math.Min(0, way.Y / (WayUp * Bounds.Height)));
        return way.X < 0 ? UseSwipeLeft ? new(way.X / (WayAcross * Bounds.Width), 0) : default
            : UseSwipeRight ? new(way.X / (WayAcross * Bounds.Width), 0) : default;
    }

    /// <summary>In degrees; 0 when one of the two has no length.</summary>
    static double Angle(Vector one, Vector other) =>
        one == default || other == default ? 0 : double.RadiansToDegrees(Math.Abs(Math.Atan2(Vector.Cross(one, other), Vector.Dot(one, other))));

    static ESwipeDirection? DirectionOf(Vector progress) =>
        progress.Y < 0 ? ESwipeDirection.Up : progress.X < 0 ? ESwipeDirection.Left : progress.X > 0 ? ESwipeDirection.Right : null;
}
