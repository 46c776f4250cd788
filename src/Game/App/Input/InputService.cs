using Avalonia;
using R3;

namespace Velmora.Game.App;

/// <summary>Turns what the pointer does on the stage into messages: tap, double tap, hold, swipe, zoom. <see cref="InputManager"/> feeds it.</summary>
public sealed class InputService(Bus bus, Frames frames) : ITickableService
{
    const double HoldTime = 0.4;
    const double DoubleTapTime = 0.35;
    const double ZoomRest = 0.2;

    /// <summary>A press that moved this far is no tap any more.</summary>
    const double Tolerance = 24;

    /// <summary>A swipe moves further than this in one frame.</summary>
    const double SwipeStep = 20;

    readonly ReactiveProperty<int> _locks = new(0);

    Visual? _stage;
    Func<Point, InputRaycast> _look = _ => InputRaycast.Nothing;
    Point _startTouchPos;
    Point _curTouchPos;
    Vector _frameDelta;
    Vector _swipeDirection;
    InputRaycast _raycast = InputRaycast.Nothing;
    InputRaycast _raycastOrigin = InputRaycast.Nothing;
    bool _isPressed;
    bool _isUndecided;
    bool _isFinger;
    bool _isDragging;
    int _inputBlocked;
    double _pressTime;
    double _lastTapTime = double.MinValue;
    Point _lastTapPos;
    double _frameZoom;
    double? _lastZoomTime;
    Point? _secondaryCurTouchPos;
    double _fingerDistance;
    int _resets;

    /// <summary>No view can be reached, by pointer or keys.</summary>
    public Observable<bool> IsLocked => _locks.Select(count => count > 0);

    public bool IsBlocked => _inputBlocked > 0;

    bool HasMoved => Distance(_startTouchPos, _curTouchPos) > Tolerance;

    /// <param name="look">Tells what lies at a place of the stage.</param>
    public void Init(Visual stage, Func<Point, InputRaycast> look) => (_stage, _look) = (stage, look);

    public Point GetCurTouchPos() => _curTouchPos;

    /// <summary>The place under the pointer in the units of a pitch or a board, however that is moved or scaled.</summary>
    public Point GetWorldPosFromTouch(Visual space) => _stage?.TranslatePoint(_curTouchPos, space) ?? _curTouchPos;

    /// <summary>What lies under the pointer, or lay there when it was pressed.</summary>
    public InputRaycast GetTouchRaycast(bool fromOrigin) => fromOrigin ? _raycastOrigin : _raycast;

    /// <summary>Silences the messages about cards and tiles, while buttons go on working. Each block must be lifted once.</summary>
    public void SetInputBlock(bool value) => _inputBlocked = Math.Max(0, _inputBlocked + (value ? 1 : -1));

    /// <summary>Until the result is disposed, no view takes a press or a key. Only dialogs do.</summary>
    public IDisposable Block()
    {
        var resets = _resets;
        SetInputBlock(true);
        _locks.Value++;
        return Disposable.Create(() =>
        {
            if (resets != _resets) return;
            SetInputBlock(false);
            _locks.Value--;
        });
    }

    public void ResetInputBlock()
    {
        _resets++;
        _locks.Value = _inputBlocked = 0;
    }

    /// <param name="isFinger">A mouse holds things as soon as it moves, or when it rests on them. A finger must rest first, since moving scrolls.</param>
    public void Press(Point position, bool isFinger = false)
    {
        Release();
        _startTouchPos = _curTouchPos = position;
        _raycast = _raycastOrigin = _look(position);
        _isPressed = true;
        _isUndecided = _inputBlocked == 0;
        _isFinger = isFinger;
        _pressTime = frames.RealTime;
    }

    public void Move(Point position)
    {
        if (_isPressed) _frameDelta += position - _curTouchPos;
        _curTouchPos = position;
    }

    public void Release()
    {
        if (!_isPressed) return;
        TellMovement();
        _isPressed = false;
        _raycast = _look(_curTouchPos);
        var direction = _swipeDirection;
        _swipeDirection = default;
        var isHeard = _isDragging || _inputBlocked == 0;
        _isDragging = false;
        if (isHeard) bus.Publish(new InputTouchHoldReleaseEvent(_curTouchPos, _raycast));
        if (_inputBlocked > 0) return;
        if (direction != default) bus.Publish(new InputTouchSwipeEvent(_startTouchPos, _raycastOrigin, direction));
        else if (_isUndecided && !HasMoved) Tap();
    }

    /// <summary>A second finger makes the press a pinch.</summary>
    public void PressSecondary(Point position)
    {
        if (_inputBlocked > 0) return;
        _isUndecided = false;
        _secondaryCurTouchPos = position;
        _fingerDistance = Distance(_curTouchPos, position);
    }

    public void MoveSecondary(Point position)
    {
        if (_secondaryCurTouchPos != null) _secondaryCurTouchPos = position;
    }

    public void ReleaseSecondary()
    {
        _secondaryCurTouchPos = null;
        bus.Publish(new CancelZoomEvent());
    }

    public void Zoom(double delta)
    {
        if (_inputBlocked == 0) _frameZoom += delta;
    }

    public void Tick()
    {
        TellMovement();
        TellZoom();
        TellPinch();
        if (_isPressed && _isUndecided && (frames.RealTime - _pressTime >= HoldTime || !_isFinger && HasMoved)) Hold();
        if (_isDragging) _raycast = _look(_curTouchPos);
    }

    void Tap()
    {
        bus.Publish(new InputTouchPressEvent(_curTouchPos, _raycast));
        var isSecond = frames.RealTime - _lastTapTime < DoubleTapTime && Distance(_lastTapPos, _curTouchPos) <= Tolerance;
        _lastTapTime = isSecond ? double.MinValue : frames.RealTime;
        _lastTapPos = _curTouchPos;
        if (isSecond) bus.Publish(new InputDoubleTapEvent(_curTouchPos, _raycast));
    }

    void Hold()
    {
        _isUndecided = false;
        if (_inputBlocked > 0 || _isFinger && HasMoved) return;
        _isDragging = true;
        bus.Publish(new InputTouchHoldStartEvent(_startTouchPos, _raycastOrigin));
    }

    void TellMovement()
    {
        if (_frameDelta == default) return;
        var delta = _frameDelta;
        _frameDelta = default;
        if (_swipeDirection == default) _swipeDirection = new Vector(Direction(delta.X), Direction(delta.Y));
        if (_secondaryCurTouchPos == null) bus.Publish(new InputTouchSwipingEvent(delta));
    }

    void TellPinch()
    {
        if (_secondaryCurTouchPos is not { } second) return;
        var before = _fingerDistance;
        _fingerDistance = Distance(_curTouchPos, second);
        if (_fingerDistance != before) bus.Publish(new ZoomEvent(before - _fingerDistance));
    }

    void TellZoom()
    {
        if (_frameZoom != 0)
        {
            var delta = _frameZoom;
            _frameZoom = 0;
            _lastZoomTime = frames.RealTime;
            bus.Publish(new ZoomEvent(delta));
        }
        else if (frames.RealTime - _lastZoomTime >= ZoomRest)
        {
            _lastZoomTime = null;
            bus.Publish(new CancelZoomEvent());
        }
    }

    static double Direction(double step) => Math.Abs(step) > SwipeStep ? Math.Sign(step) : 0;

    static double Distance(Point one, Point other) => ((Vector)(one - other)).Length;
}
