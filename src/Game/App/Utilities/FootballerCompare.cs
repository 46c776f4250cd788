namespace Velmora.Game;

/// <summary>Small mappings of footballers and squads.</summary>
public static class FootballerCompare
{
    /// <summary>The pitch area of a position name as the server writes it, which knows four areas more.</summary>
    public static EPitchAreaType GetPitchAreaTypeFromString(string platformValue) => platformValue switch
    {
        "CAM" => EPitchAreaType.AM,
        "CDM" => EPitchAreaType.DM,
        "LWB" => EPitchAreaType.LB,
        "RWB" => EPitchAreaType.RB,
        _ => Enum.Parse<EPitchAreaType>(platformValue, ignoreCase: true),
    };
}
