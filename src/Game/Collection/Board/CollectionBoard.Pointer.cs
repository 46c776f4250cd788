using Avalonia;
using Avalonia.Input;
using Velmora.Game.App;

namespace Velmora.Game.Collection;

// Drag, wheel, pinch and click. The bus tells them wherever they happen: they count only when they began on the board itself.
public sealed partial class CollectionBoard
{
    /// <summary>A press that has moved further is no click.</summary>
    const double ClickTolerance = 24;

    /// <summary>A drag that stood still for so many seconds before its end throws nothing.</summary>
    const double LongestPause = 0.1;

    bool _isPressed, _isMovingCamera;
    Vector _dragged;
    double _lastDragTime;
    Vector? _wheelAnchor;

    public void OnZoomButtonClicked(bool isZoomIn)
    {
        SkipIntro();
        _camera.ZoomToLimit(isZoomIn);
        FollowCamera();
    }

    protected override void OnPointerPressed(PointerPressedEventArgs e)
    {
        base.OnPointerPressed(e);
        if (!e.Pointer.IsPrimary || !e.Properties.IsLeftButtonPressed || SkipIntro()) return;
        (_isPressed, _isMovingCamera, _dragged) = (true, false, default);
        _camera.Catch();
        ShowCursor(null);
    }

    protected override void OnPointerWheelChanged(PointerWheelEventArgs e) => _wheelAnchor = e.GetPosition(this) - MiddleOfStage;

    void OnZoom(ZoomEvent zoom)
    {
        var anchor = _wheelAnchor;
        _wheelAnchor = null;
        if (!CanInteract || anchor == null && !_isPressed) return;
        _isMovingCamera |= _isPressed;
        _camera.Zoom(zoom.Delta, anchor ?? default);
        FollowCamera();
    }

    /// <summary>What the first finger did before the pinch is no throw.</summary>
    void OnCancelZoom()
    {
        if (_isPressed) _camera.Catch();
    }

    void OnSwipe(InputTouchSwipingEvent swipe)
    {
        if (!_isPressed) return;
        _dragged += swipe.Delta;
        _isMovingCamera |= _dragged.Length > ClickTolerance;
        if (!CanInteract) return;
        LeaveActiveTileSet();
        _camera.Drag(swipe.Delta, _frames.Delta);
        _lastDragTime = _frames.RealTime;
        FollowCamera();
    }

    void OnTouchRelease(InputTouchHoldReleaseEvent release)
    {
        if (!_isPressed) return;
        _isPressed = false;
        if (_isMovingCamera && _frames.RealTime - _lastDragTime <= LongestPause)
        {
            _camera.Throw();
            FollowCamera();
        }
        if (!_isMovingCamera && release.Raycast.List2D.Count == 0 && release.Raycast.List3D.OfType<Hexagon>().FirstOrDefault() is { } hexagon) Choose(hexagon);
    }

    /// <summary>Opens a discovered set; every other tile says what it still waits for. While the board leads to a set, only that one answers.</summary>
    void Choose(Hexagon hexagon)
    {
        if (ActiveTile == null ? !CanInteract : hexagon != ActiveTile) return;
        if (hexagon is HexagonTile { IsDiscovered: true, TileSet: { } set } tile)
        {
            Messaging.Hide();
            OpenedSet?.Invoke(set);
            FlyTo(FlowerOf(tile).Plan, Settings.ZoomSpeed);
        }
        else if (ActiveTile == null && hexagon is not HexagonRewardTile { IsCompleted: true })
        {
            _sounds.Post("AUE_UI_COLLECTIONBOARD_ONVALIDATE");
            Messaging.Show(hexagon is HexagonRewardTile ? ETileClickedType.Reward : hexagon.IsComingSoon ? ETileClickedType.ComingSoon : ETileClickedType.Undiscovered, hexagon);
            ShowCamera();
        }
    }
}
