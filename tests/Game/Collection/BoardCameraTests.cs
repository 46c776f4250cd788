/*
 * Drives the board's camera through drags, throws, zooms and flights, and checks where it ends up.
 * The camera has no clock of its own: Drag and Step are told how long a frame lasts, and Settle
 * steps it through two seconds. One camera per test is put at the origin with a field of view of
 * 30.
 */
using Avalonia;

namespace Velmora.Tests;

public class BoardCameraTests
{
    const double Frame = 1.0 / 60;

    readonly BoardCamera _camera = new(
        new() { StartingFieldOfView = 30, MinFieldOfView = 20, MaxFieldOfView = 80, InertiaDecay = 4, MaxVelocityCount = 5, ZoomSpeed = 8 }, new(-1000, -1000, 2000, 2000));

    public BoardCameraTests() => _camera.Put(default, 30);

    /// <summary>
    /// The way grows with the field of view, relative to the starting 30: at 60 a drag of 100 moves
    /// the camera by -200. A drag of -900 would reach 1800 and stops at the edge, 1000.
    /// </summary>
    [Theory]
    [InlineData(30, 100, -100)]
    [InlineData(60, 100, -200)]
    [InlineData(60, -900, 1000)]
    public void A_drag_goes_further_from_afar_but_not_over_the_edge(double fieldOfView, double dragged, double reached)
    {
        _camera.Put(default, fieldOfView);
        _camera.Drag(new(dragged, dragged), Frame);
        Assert.Equal(new(reached, reached), _camera.Position);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void A_throw_has_the_speed_of_the_last_steps_on_every_display(int rate)
    {
        // Five steps one way and five back end at the origin. Just the last five count for the
        // speed of 1200, which dies away at a rate of 4, so the camera coasts about 1200 / 4 =
        // 300.
        for (var step = 0; step < 10; step++) _camera.Drag(new((step < 5 ? 1200.0 : -1200) / rate, 0), 1.0 / rate);
        _camera.Throw();
        Settle(1.0 / rate);
        Assert.InRange(_camera.Position.X, 280, 320);

        // A throw uses up the recorded steps, so a second one without a drag moves nothing.
        _camera.Throw();
        Assert.False(_camera.IsMoving);
    }

    [Theory]
    [InlineData(-5000, 0, EBoundType.Min)]
    [InlineData(5000, 1, EBoundType.Max)]
    public void A_zoom_stops_at_its_limit(double delta, double ratio, EBoundType bound)
    {
        _camera.Zoom(delta);
        Settle();
        Assert.Equal((ratio, bound), (_camera.ZoomRatioPercentage, _camera.ClosestBound));
    }

    [Fact]
    public void The_zoom_button_is_deaf_until_its_zoom_has_ended()
    {
        _camera.ZoomToLimit(isZoomIn: false);
        _camera.Step(Frame);
        // This call falls into the running zoom and must be ignored, hence the 80 below.
        _camera.ZoomToLimit(isZoomIn: true);
        Settle();
        Assert.Equal(80, _camera.FieldOfView);
        _camera.ZoomToLimit(isZoomIn: true);
        Settle();
        Assert.Equal(20, _camera.FieldOfView);
    }

    [Fact]
    public void A_flight_lands_exactly_unless_a_drag_takes_over()
    {
        _camera.Put(default, 80);
        _camera.FlyTo(new(700, -300), 6);
        Settle();
        Assert.Equal((new Point(700, -300), 30.0), (_camera.Position, _camera.FieldOfView));

        _camera.FlyTo(default, 6);
        _camera.Step(Frame);
        // The drag ends the flight at once, without a further Step.
        _camera.Drag(new(1, 0), Frame);
        Assert.False(_camera.IsMoving);
    }

    void Settle(double frame = Frame)
    {
        for (var time = 0.0; time < 2; time += frame) _camera.Step(frame);
        Assert.False(_camera.IsMoving);
    }
}
