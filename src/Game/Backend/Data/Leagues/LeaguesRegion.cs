/*
 * Carries one region from JSON to the map: names, art and an optional place, with the region's
 * leagues read from the key "leagues".
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A region of the league map.</summary>
public sealed class LeaguesRegion
{
    public string Name { get; set; } = "";
    public string NameLocalizationKey { get; set; } = "";
    public string ArtAsset { get; set; } = "";
    public MapCoordinates? MapCoordinates { get; set; }

    [JsonProperty("leagues")]
    public List<LeaguesInfo> LeaguesInfos { get; set; } = [];
}

public sealed record MapCoordinates(float X, float Y);
