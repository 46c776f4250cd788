using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The player's progress in one league. Each request fills the members that it selects.</summary>
public sealed class UserLeague
{
    public string UserId { get; set; } = "";
    public int LeagueId { get; set; }
    public string SquadId { get; set; } = "";
    public string RegionName { get; set; } = "";
    public bool Completed { get; set; }
    public DateTime? StartTime { get; set; }
    public DateTime? EndTime { get; set; }
    public CurrentTier? CurrentTier { get; set; }
    public List<TierStatus>? TierStatuses { get; set; }

    [JsonProperty("leagueMatches")]
    public List<LeagueMatches> LeagueMatchesList { get; set; } = [];

    /// <summary>None when the player has seen the last season's summary.</summary>
    public EndedSeason? EndedSeason { get; set; }

    public List<UpgradeTierRequirements> UpgradeTierRequirements { get; set; } = [];
    public NextTierSeasonRewardTrack? NextTierSeasonRewardTrack { get; set; }
}

public sealed class CurrentTier
{
    public int TierId { get; set; }
    public int TierNumber { get; set; }
    public int PlayedMatches { get; set; }
    public int CurrentPoints { get; set; }
    public int BestSeasonPoints { get; set; }

    /// <summary>The ids of the matches that are still to be played.</summary>
    public List<string> SeasonMatches { get; set; } = [];

    public SeasonSummary? SeasonSummary { get; set; }
    public ShootingDrill? ShootingDrill { get; set; }
    public SeasonStatBoost? SeasonStatBoost { get; set; }
    public List<OpponentTactics> OpponentTactics { get; set; } = [];
}

/// <summary>What a season's matches have brought so far.</summary>
public sealed record SeasonSummary(int Wins = 0, int Losses = 0, int Draws = 0, int CurrentPoints = 0, int Coins = 0, int Supporters = 0, int EventTokens = 0)
{
    public int Matches => Wins + Losses + Draws;
}

/// <param name="FreeKick">What it has won.</param>
public sealed record EndedSeason(int TierId, SeasonSummary SeasonSummary, Bundle? FreeKick);

public sealed record TierStatus(int TierId, int TierNumber, string Status);

/// <summary>One match of a season.</summary>
public sealed record LeagueMatches(
    string Id, string UserId, string LeagueOpponentTeamId, string PlayerSquadId, int PlayerScore, int OpponentScore,
    bool PlayerIsHome, DateTime CreatedOn, bool Completed, int LeagueTierId, string UserLeagueId);

public sealed record UpgradeTierRequirements([property: JsonProperty("requirementStatus")] string Status);

public sealed record NextTierSeasonRewardTrack(List<SeasonTarget> SeasonTargets);

public sealed record SeasonTarget([property: JsonProperty("targetValue")] int Target, string ObjectiveType, List<RewardEntry> Rewards);
