using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Interactivity;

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

    [Inject] readonly Frames _frames = null!;

    IPointer? _pointer;
    Point _start;
    Point _last;
    double _startTime;
    bool _isSwiping;

    public InputSwipeHandler()
    {
        AddHandler(PointerPressedEvent, Press, RoutingStrategies.Tunnel);
        AddHandler(PointerMovedEvent, Drag, RoutingStrategies.Tunnel);
        AddHandler(PointerReleasedEvent, Release, RoutingStrategies.Tunnel);
    }

    /// <summary>How far the swipe has come: 1 or more in its direction makes it count. X is negative to the left, Y upwards.</summary>
    public event Action<Vector>? Swiping;

    /// <summary>Follows every swipe that began; without a direction it did not count.</summary>
    public event Action<ESwipeDirection?>? Swiped;

    public bool UseSwipeUp { get; set; }
    public bool UseSwipeLeft { get; set; } = true;
    public bool UseSwipeRight { get; set; } = true;

    public void GoToDirection(ESwipeDirection direction) => Swiped?.Invoke(direction);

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
        _pointer = e.Pointer;
        _start = _last = e.GetPosition(this);
        _startTime = _frames.RealTime;
    }

    void Drag(object? sender, PointerEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        var place = e.GetPosition(this);
        var way = place - _start;
        if (!_isSwiping)
        {
            if (((Vector)way).Length < Tolerance) return;
            _isSwiping = true;
            e.Pointer.Capture(this);
        }
        // who turns back starts anew, as far as speed is concerned
        if (Vector.Dot(place - _last, way) < 0) _startTime = _frames.RealTime;
        _last = place;
        e.Handled = true;
        Swiping?.Invoke(Measure(way));
    }

    void Release(object? sender, PointerReleasedEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        _pointer = null;
        if (!_isSwiping) return;
        e.Handled = true;
        var way = e.GetPosition(this) - _start;
        var progress = Measure(way);
        var isFast = ((Vector)way).Length / Math.Max(_frames.RealTime - _startTime, 0.001) > FlickSpeed * Bounds.Width;
        End(Math.Max(Math.Abs(progress.X), Math.Abs(progress.Y)) >= 1 || isFast ? DirectionOf(progress) : null);
    }

    void End(ESwipeDirection? direction)
    {
        _isSwiping = false;
        _pointer = null;
        Swiped?.Invoke(direction);
    }

    /// <summary>The part of the way in the one direction that counts; nothing where no swipe leads.</summary>
    Vector Measure(Vector way)
    {
        if (UseSwipeUp && Math.Abs(way.Y) > Math.Abs(way.X)) return new(0, Math.Min(0, way.Y / (WayUp * Bounds.Height)));
        return way.X < 0 ? UseSwipeLeft ? new(way.X / (WayAcross * Bounds.Width), 0) : default
            : UseSwipeRight ? new(way.X / (WayAcross * Bounds.Width), 0) : default;
    }

    static ESwipeDirection? DirectionOf(Vector progress) =>
        progress.Y < 0 ? ESwipeDirection.Up : progress.X < 0 ? ESwipeDirection.Left : progress.X > 0 ? ESwipeDirection.Right : null;
}
