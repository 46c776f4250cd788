using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The player's place in the divisions.</summary>
public sealed class UserGlobalRanking
{
    public int TierId { get; set; }
    public string TierName { get; set; } = "";
    public string Division { get; set; } = "";

    /// <summary>The points in all that reach the next tier.</summary>
    public int PointsToNextTier { get; set; }

    public int CurrentPoints { get; set; }
    public string NextTierName { get; set; } = "";

    [JsonIgnore]
    public int CurrentPointsToNextTier => PointsToNextTier - CurrentPoints;
}
