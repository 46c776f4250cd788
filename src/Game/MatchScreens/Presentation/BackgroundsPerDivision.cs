using Avalonia.Collections;

namespace Velmora.Game.MatchScreens;

/// <summary>The grounds on which a division plays.</summary>
public sealed class BackgroundsPerDivision
{
    public string DivisionName { get; set; } = "";

    /// <summary>Seeds of stadiums, at least one.</summary>
    public AvaloniaList<string> Backgrounds { get; set; } = [];
}
