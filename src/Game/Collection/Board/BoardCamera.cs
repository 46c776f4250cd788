using Avalonia;

namespace Velmora.Game.Collection;

/// <summary>The place of the board that lies in the middle of the stage, and how large it is shown. What takes time goes on in <see cref="Step"/>.</summary>
public sealed class BoardCamera(BoardCameraSettings settings, Rect bounds)
{
    /// <summary>Fingers that close by this much widen the view by the factor e.</summary>
    const double PinchLength = 360;

    /// <summary>Units of the board in a second. A throw ends at this speed, and a flight lands with it.</summary>
    const double SlowestMove = 40;

    const double SlowestZoom = 2;

    readonly Queue<(Vector Step, double Seconds)> _recentVelocity = [];

    Vector _velocity;
    (Point Target, double Speed)? _flight;
    (double Target, Vector Anchor)? _zoom;
    bool _isZooming;

    public Point Position { get; private set; }

    public double FieldOfView { get; private set; } = settings.MaxFieldOfView;

    /// <summary>Units of the stage for one of the board.</summary>
    public double Scale => settings.StartingFieldOfView / FieldOfView;

    /// <summary>0 is nearest, 1 farthest.</summary>
    public double ZoomRatioPercentage => (FieldOfView - settings.MinFieldOfView) / (settings.MaxFieldOfView - settings.MinFieldOfView);

    public EBoundType ClosestBound => ZoomRatioPercentage > 0.5 ? EBoundType.Max : EBoundType.Min;

    public bool IsMoving => _velocity != default || _flight != null || _zoom != null;

    public void Put(Point position, double fieldOfView)
    {
        Stop();
        (Position, FieldOfView) = (Inside(position), Limited(fieldOfView));
    }

    /// <summary>The board follows the pointer, and whatever moved it before gives up.</summary>
    /// <param name="delta">On the stage.</param>
    public void Drag(Vector delta, double seconds)
    {
        if (_flight != null) Stop();
        var step = -delta / Scale;
        (Position, _velocity) = (Inside(Position + step), default);
        _recentVelocity.Enqueue((step, seconds));
        if (_recentVelocity.Count > settings.MaxVelocityCount) _recentVelocity.Dequeue();
    }

    /// <summary>The drag has ended: the board slides on.</summary>
    public void Throw()
    {
        var seconds = _recentVelocity.Sum(recent => recent.Seconds);
        if (seconds > 0) _velocity = _recentVelocity.Aggregate(default(Vector), (way, recent) => way + recent.Step) / seconds;
        _recentVelocity.Clear();
    }

    /// <summary>A hand rests on the board: it neither slides nor remembers a drag.</summary>
    public void Catch()
    {
        _velocity = default;
        _recentVelocity.Clear();
    }

    /// <param name="delta">Positive makes the board smaller.</param>
    /// <param name="anchor">From the middle of the stage to the place that stays where it is.</param>
    public void Zoom(double delta, Vector anchor = default)
    {
        var from = _flight == null && !_isZooming && _zoom is { } running ? running.Target : FieldOfView;
        (_zoom, _flight, _isZooming) = ((Limited(from * Math.Exp(delta / PinchLength)), anchor), null, false);
    }

    /// <summary>Does nothing while it is still on its way to a limit.</summary>
    public void ZoomToLimit(bool isZoomIn)
    {
        if (!_isZooming) (_zoom, _isZooming) = ((isZoomIn ? settings.MinFieldOfView : settings.MaxFieldOfView, default), true);
    }

    /// <summary>Goes there, and as near as one looks at a flower.</summary>
    public void FlyTo(Point target, double speed)
    {
        Stop();
        (_flight, _zoom) = ((Inside(target), speed), (settings.StartingFieldOfView, default));
    }

    /// <summary>Goes there and keeps its distance.</summary>
    public void PanTo(Point target) => (_flight, _velocity) = ((Inside(target), settings.ZoomSpeed), default);

    public void Step(double seconds)
    {
        Slide(seconds);
        Approach(seconds);
        Fly(seconds);
    }

    void Stop() => (_velocity, _flight, _zoom, _isZooming) = (default, null, null, false);

    void Slide(double seconds)
    {
        var free = Position + _velocity * seconds;
        Position = Inside(free);
        _velocity = new Vector(free.X == Position.X ? _velocity.X : 0, free.Y == Position.Y ? _velocity.Y : 0) * Math.Exp(-settings.InertiaDecay * seconds);
        if (_velocity.Length < SlowestMove) _velocity = default;
    }

    void Approach(double seconds)
    {
        if (_zoom is not var (target, anchor)) return;
        var anchored = Position + anchor / Scale;
        var share = Share(Math.Abs(target - FieldOfView), settings.ZoomSpeed, SlowestZoom, seconds);
        FieldOfView = share < 1 ? FieldOfView + (target - FieldOfView) * share : target;
        Position = Inside(anchored - anchor / Scale);
        if (share >= 1) (_zoom, _isZooming) = (null, false);
    }

    void Fly(double seconds)
    {
        if (_flight is not var (target, speed)) return;
        Vector way = target - Position;
        var share = Share(way.Length, speed, SlowestMove, seconds);
        (Position, _flight) = share < 1 ? (Position + way * share, _flight) : (target, null);
    }

    /// <summary>How much of the remaining way one frame makes: less and less, but it arrives.</summary>
    static double Share(double remaining, double speed, double slowest, double seconds) =>
        remaining == 0 ? 1 : 1 - Math.Exp(-speed * seconds) + slowest * seconds / remaining;

    Point Inside(Point place) => new(Math.Clamp(place.X, bounds.Left, bounds.Right), Math.Clamp(place.Y, bounds.Top, bounds.Bottom));

    double Limited(double fieldOfView) => Math.Clamp(fieldOfView, settings.MinFieldOfView, settings.MaxFieldOfView);
}
