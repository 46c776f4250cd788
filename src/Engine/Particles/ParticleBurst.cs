using Avalonia.Media;

namespace Velmora.Engine;

/// <summary>How a handful of small things flies apart. Lengths are in units of the stage, times in seconds, angles in degrees.</summary>
public sealed record ParticleBurst(ParticleSheet Sheet, int Count)
{
    /// <summary>Each particle takes one of them.</summary>
    public IReadOnlyList<Color> Colors { get; init; } = [Avalonia.Media.Colors.White];

    public double Size { get; init; } = 30;
    public double Life { get; init; } = 1;

    /// <summary>At the start, for the fastest.</summary>
    public double Speed { get; init; } = 1000;

    /// <summary>They start upwards, within this angle; 360 sends them everywhere.</summary>
    public double Spread { get; init; } = 360;

    public double Gravity { get; init; }

    /// <summary>The air takes this part of the speed in a second, as a power of e.</summary>
    public double Drag { get; init; }

    /// <summary>Turns in a second, for the fastest.</summary>
    public double Spin { get; init; }

    /// <summary>Light on light gets brighter.</summary>
    public bool Glows { get; init; }
}
