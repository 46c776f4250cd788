using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using Velmora.Game.App;

namespace Velmora.Game.Backend;

/// <summary>A place on the pitch and the card that holds it. It comes with squads and is sent with their changes.</summary>
[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class SquadRosterEntry
{
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public string? FootballerId { get; set; }

    /// <summary>A name of <see cref="EPitchAreaType"/>, or one of the server's four others.</summary>
    public string PitchArea { get; set; } = "";

    public string PositionalLane { get; set; } = "";

    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public PitchAreaRelativeCoords? PitchAreaRelativeCoords { get; set; }

    /// <summary>The owned card of <see cref="FootballerId"/>.</summary>
    [JsonIgnore]
    public UserFootballer? FootballerData { get; set; }

    [JsonIgnore]
    public EPitchAreaType PitchAreaType => FootballerCompare.GetPitchAreaTypeFromString(PitchArea);

    /// <summary>The same card in the same place, to be changed on its own.</summary>
    public SquadRosterEntry Copy() => new()
    {
        FootballerId = FootballerId,
        FootballerData = FootballerData,
        PitchArea = PitchArea,
        PositionalLane = PositionalLane,
        PitchAreaRelativeCoords = PitchAreaRelativeCoords is { } place ? new() { X = place.X, Y = place.Y } : null,
    };
}

[JsonObject(NamingStrategyType = typeof(CamelCaseNamingStrategy))]
public sealed class PitchAreaRelativeCoords
{
    public float X { get; set; }
    public float Y { get; set; }
}
