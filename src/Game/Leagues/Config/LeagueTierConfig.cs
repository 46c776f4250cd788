using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class LeagueTierConfig
{
    /// <summary>No two tiers of the whole ladder share it.</summary>
    public required int Id { get; init; }

    public required int LeagueId { get; init; }

    /// <summary>Counts from 1 in each league.</summary>
    public required int TierNumber { get; init; }

    public string SeasonRewardTrackId { get; init; } = "";

    /// <summary>What it takes to enter the tier and to play in it.</summary>
    public List<BaseRequirement> Requirements { get; init; } = [];

    public int TotalMatchPerSeason { get; init; } = 10;
    public List<BoostedTrait> BoostTraitIds { get; init; } = [];
    public string QuickMatchBackgroundTextureUrl { get; init; } = "";
    public int TargetTeamOvr { get; init; }

    /// <summary>By rising points, as they were last fetched.</summary>
    public List<SeasonRewardConfig> SeasonRewards { get; set; } = [];

    public int MaximumSeasonPoint => SeasonRewards.Count > 0 ? SeasonRewards[^1].PointRequired : 0;
}
