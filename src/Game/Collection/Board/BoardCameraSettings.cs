namespace Velmora.Game.Collection;

/// <summary>How the board's camera moves. Twice the field of view shows the board half as large.</summary>
public sealed record BoardCameraSettings
{
    /// <summary>One flower fills the stage.</summary>
    public double StartingFieldOfView { get; init; }

    public double MinFieldOfView { get; init; }

    public double MaxFieldOfView { get; init; }

    /// <summary>A throw loses this part of its speed in a second, as a power of e.</summary>
    public double InertiaDecay { get; init; }

    /// <summary>A throw has the speed of the drag's last steps: so many.</summary>
    public int MaxVelocityCount { get; init; }

    /// <summary>A zoom or a flight makes this part of its remaining way in a second, as a power of e.</summary>
    public double ZoomSpeed { get; init; }

    /// <summary>The same for a flight from set to set.</summary>
    public double ScrollingZoomSpeed { get; init; }

    /// <summary>Seconds before the flight to the first set that a card fits.</summary>
    public double TimeBeforeStartScrolling { get; init; }
}
