using System.ComponentModel;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>The bands of stamina, each with the name of the colour by which the server tells it.</summary>
public enum StaminaThreshold
{
    [Description("Green")] High = 0,
    [Description("Yellow")] MidHigh = 1,
    [Description("Orange")] MidLow = 2,
    [Description("Red")] Low = 3,
}

public static class StaminaThresholds
{
    /// <summary>The band of a colour name; an unknown colour counts as <see cref="StaminaThreshold.High"/>.</summary>
    public static StaminaThreshold FromColor(string? color) =>
        Enum.GetValues<StaminaThreshold>().FirstOrDefault(threshold => threshold.GetEnumDescription() == color);
}
