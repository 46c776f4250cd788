namespace Velmora.Game.Framework;

/// <summary>How long things move. Styles and code both read these; whoever wants no waiting sets them to zero before the theme is loaded.</summary>
public static class Durations
{
    /// <summary>Press, hover, focus, and everything that closes.</summary>
    public static TimeSpan Quick { get; set; } = TimeSpan.FromSeconds(0.12);

    /// <summary>What opens: popup, toast, drawer, tab, switch.</summary>
    public static TimeSpan Move { get; set; } = TimeSpan.FromSeconds(0.26);

    /// <summary>A card turns over, a number counts up, a gauge fills.</summary>
    public static TimeSpan Reveal { get; set; } = TimeSpan.FromSeconds(0.5);

    /// <summary>The great moments: legendary card, level-up, title won.</summary>
    public static TimeSpan Feast { get; set; } = TimeSpan.FromSeconds(1.2);
}
