using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Avalonia.Interactivity;
using Avalonia.VisualTree;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>
/// Scrolls what is in it by the wheel, by dragging as with a finger, and by the arrows and page keys that nothing else in its view wants.
/// Each way it glides to its rest; a press stops it.
/// </summary>
public sealed class ScrollArea : ScrollViewer
{
    /// <summary>What one notch of the wheel moves.</summary>
    const double WheelStep = 320;

    /// <summary>A press that moved this far scrolls, and is no click any more.</summary>
    const double Tolerance = 24;

    /// <summary>Seconds in which a glide covers most of its way.</summary>
    const double GlideTime = 0.12;

    /// <summary>The same for what was thrown.</summary>
    const double ThrowTime = 0.4;

    [Inject] readonly Frames _frames = null!;

    VelmoraBaseView? _view;
    IDisposable? _motion;
    Vector _target;
    double _time;
    Vector _lastOffset;

    CancellationTokenSource? _focusing;

    /// <summary>The item that was asked for before the list had a size.</summary>
    int? _earlyFocus;

    IPointer? _pointer;
    Point _pressedAt;
    Vector _pressedOffset;
    Vector _speed;
    bool _isDragging;

    public ScrollArea()
    {
        // a press that came too soon for a button may begin a pull all the same
        AddHandler(PointerPressedEvent, Press, RoutingStrategies.Tunnel, handledEventsToo: true);
        AddHandler(PointerMovedEvent, Drag, RoutingStrategies.Tunnel);
        AddHandler(PointerReleasedEvent, Release, RoutingStrategies.Tunnel);
        AddHandler(PointerWheelChangedEvent, Wheel, RoutingStrategies.Tunnel);
    }

    /// <summary>A mouse that presses an item and moves carries it off; it scrolls by the wheel, and between the items.</summary>
    public bool MouseCarriesItems { get; set; }

    public bool IsGliding => _motion != null;

    /// <summary>It is on its way to an item, and can't be dragged.</summary>
    public new bool IsAnimating => _focusing != null;

    /// <summary>Puts an item of the panel or <see cref="RecyclingGrid"/> inside in the middle, as far as the list's ends allow.</summary>
    public void SetImmediateFocus(int itemIndex)
    {
        Rest();
        UpdateLayout();
        if (Viewport == default) _earlyFocus = itemIndex;
        else Offset = FocusOf(itemIndex);
    }

    /// <summary>As <see cref="SetImmediateFocus"/>, in motion. It ends on arrival, or when the wheel or another focus takes over.</summary>
    public async Task SetFocus(int itemIndex, TimeSpan duration)
    {
        var start = Offset;
        SetImmediateFocus(itemIndex);
        var way = Offset - start;
        Offset = start;
        var focusing = _focusing = new();
        try
        {
            await _frames.TweenAsync(0, 1, duration, share => Offset = start + way * share, new QuadraticEaseOut(), focusing.Token);
        }
        catch (OperationCanceledException)
        {
            // the list has something else to do
        }
        if (_focusing == focusing) _focusing = null;
    }

    /// <summary>For a list whose items have all moved by so much: what is in sight stays there, and a glide or drag goes on.</summary>
    public void Shift(double down)
    {
        var way = new Vector(0, down);
        (_target, _pressedOffset) = (_target + way, _pressedOffset + way);
        Offset += way;
        _lastOffset = Offset;
    }

    protected override void OnScrollChanged(ScrollChangedEventArgs e)
    {
        base.OnScrollChanged(e);
        if (_earlyFocus is not { } item || Viewport == default) return;
        Rest();
        Offset = FocusOf(item);
    }

    protected override void OnPointerCaptureLost(PointerCaptureLostEventArgs e)
    {
        base.OnPointerCaptureLost(e);
        if (_isDragging) Rest();
    }

    protected override void OnAttachedToVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnAttachedToVisualTree(e);
        _view = this.FindAncestorOfType<VelmoraBaseView>();
        _view?.KeyDown += OnKeyInView;
    }

    protected override void OnDetachedFromVisualTree(VisualTreeAttachmentEventArgs e)
    {
        base.OnDetachedFromVisualTree(e);
        _view?.KeyDown -= OnKeyInView;
        Rest();
    }

    /// <summary>Where two areas lie side by side, the one with the focus in it comes first.</summary>
    protected override void OnKeyDown(KeyEventArgs e) => ScrollByKey(e);

    void OnKeyInView(object? sender, KeyEventArgs press)
    {
        if (!_view!.Reaches(this)) return;
        (Content as RecyclingGrid)?.WalkByKey(press);
        if (!press.Handled) ScrollByKey(press);
    }

    void ScrollByKey(KeyEventArgs press)
    {
        var way = press.Key switch { Key.Up => -WheelStep, Key.Down => WheelStep, Key.PageUp => -Viewport.Height, Key.PageDown => Viewport.Height, _ => 0 };
        if (way == 0 || ScrollBarMaximum.Y == 0) return;
        press.Handled = true;
        Glide(Within((IsGliding && !_isDragging ? _target : Offset) + new Vector(0, way)), GlideTime);
    }

    void Wheel(object? sender, PointerWheelEventArgs e)
    {
        var notches = e.Delta.X == 0 && ScrollBarMaximum.Y == 0 ? new Vector(e.Delta.Y, 0) : e.Delta;
        var start = _motion != null && !_isDragging ? _target : Offset;
        var target = Within(start - notches * WheelStep);
        if (target == Offset) return;
        e.Handled = true;
        Glide(target, GlideTime);
    }

    void Press(object? sender, PointerPressedEventArgs e)
    {
        if (IsAnimating || !e.Properties.IsLeftButtonPressed || IsDraggedItself(e.Source as Visual)) return;
        if (MouseCarriesItems && !IsGliding && e.Pointer.Type == PointerType.Mouse && (e.Source as Visual)?.FindAncestorOfType<Button>(includeSelf: true) != null) return;
        // a finger scrolls as the mouse does
        e.PreventGestureRecognition();
        // the press that stops the list opens nothing
        e.Handled |= _motion != null;
        Rest();
        (_pointer, _pressedAt, _pressedOffset) = (e.Pointer, e.GetPosition(this), Offset);
    }

    void Drag(object? sender, PointerEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        var way = _pressedAt - e.GetPosition(this);
        if (!_isDragging)
        {
            if (!IsScroll(way)) return;
            _isDragging = true;
            e.Pointer.Capture(this);
            _lastOffset = Offset;
            _motion = _frames?.OnAnimate(TakeSpeed);
        }
        Offset = Within(_pressedOffset + way);
        e.Handled = true;
    }

    void Release(object? sender, PointerReleasedEventArgs e)
    {
        if (e.Pointer != _pointer) return;
        var speed = _speed;
        e.Handled = _isDragging;
        _isDragging = false;
        _pointer = null;
        if (e.Handled) Glide(Within(Offset + speed * ThrowTime), ThrowTime);
    }

    void Glide(Vector target, double time)
    {
        Rest();
        (_target, _time, _lastOffset) = (target, time, Offset);
        _motion = _frames?.OnAnimate(Move);
        if (_motion == null) Offset = target;
    }

    void Move()
    {
        var way = Within(_target) - Offset;
        // somebody else has scrolled
        if (Offset != _lastOffset) Rest();
        else if (way.Length < 1)
        {
            Offset += way;
            Rest();
        }
        else Offset += way * (1 - Math.Exp(-_frames!.Delta / _time));
        _lastOffset = Offset;
    }

    void TakeSpeed()
    {
        if (_frames!.Delta <= 0) return;
        _speed = (_speed + (Offset - _lastOffset) / _frames.Delta) / 2;
        _lastOffset = Offset;
    }

    void Rest()
    {
        _motion?.Dispose();
        _motion = null;
        _pointer = null;
        _isDragging = false;
        _speed = default;
        _earlyFocus = null;
        _focusing?.Cancel();
        _focusing = null;
    }

    Vector FocusOf(int itemIndex)
    {
        var list = (Panel)Content!;
        var place = list is RecyclingGrid grid ? grid.PlaceOf(itemIndex) : list.Children[itemIndex].Bounds;
        return Within(place.Center + new Point(list.Margin.Left + Padding.Left, list.Margin.Top + Padding.Top) - new Rect(Viewport).Center);
    }

    /// <summary>Far enough, and in a direction in which there is more to see.</summary>
    bool IsScroll(Vector way) =>
        Math.Abs(way.Y) > Math.Abs(way.X)
            ? Math.Abs(way.Y) > Tolerance && ScrollBarMaximum.Y > 0
            : Math.Abs(way.X) > Tolerance && ScrollBarMaximum.X > 0;

    Vector Within(Vector offset) => new(Math.Clamp(offset.X, 0, ScrollBarMaximum.X), Math.Clamp(offset.Y, 0, ScrollBarMaximum.Y));

    static bool IsDraggedItself(Visual? source) => source != null && source.GetSelfAndVisualAncestors().Any(part => part is Thumb or ScrollBar or TextBox);
}
