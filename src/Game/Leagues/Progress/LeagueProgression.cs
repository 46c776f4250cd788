using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Where the player stands in one league. A fetch changes it in place, also into the next season: who plays one copies what he needs.</summary>
/// <param name="id">The league's.</param>
public sealed class LeagueProgression(int id)
{
    public int Id => id;
    public string SquadId { get; private set; } = "";

    /// <summary>The tier's id, as are the entries of the two sets.</summary>
    public int CurrentTier { get; private set; }

    public HashSet<int> UnlockedTiers { get; } = [];
    public HashSet<int> CompletedTiers { get; } = [];
    public bool CanUpgradeToNextTier { get; set; }
    public List<SeasonRewardConfig> NextSeasonRewards { get; set; } = [];

    public int TotalPoints { get; set; }
    public int BestSeasonPoints { get; set; }
    public int CurrentSeasonPoints => SeasonSummary.CurrentPoints;

    /// <summary>What the running season's matches have brought.</summary>
    public SeasonSummary SeasonSummary { get; set; } = new();

    /// <summary>The season before it, until the player has seen its summary.</summary>
    public EndedSeason? EndedSeason { get; set; }

    public int PlayedMatches { get; set; }

    /// <summary>
    /// The server has been asked for it and hasn't answered: it may have played matches of which the game doesn't know.
    /// A season without a match left waits for the next.
    /// </summary>
    public bool IsOutdated
    {
        get => field || SeasonMatches.Count == 0;
        set;
    }

    /// <summary>The ids of the matches that are still to be played.</summary>
    public List<string> SeasonMatches { get; private set; } = [];

    /// <summary>All of the season, played or not.</summary>
    public List<LeagueMatches> LeagueMatches { get; private set; } = [];

    public string? NextOpponentId => LeagueMatches.Find(match => match.Id == SeasonMatches.FirstOrDefault())?.LeagueOpponentTeamId;

    public ShootingDrill? ShootingDrill { get; set; }
    public List<OpponentTactics> OpponentTactics { get; private set; } = [];
    public SeasonStatBoost? SeasonStatBoost { get; private set; }

    public void AddTierStatuses(IEnumerable<TierStatus> statuses)
    {
        foreach (var tier in statuses)
        {
            if (tier.Status is GameConstants.League.UNLOCKED or GameConstants.League.COMPLETED) UnlockedTiers.Add(tier.TierId);
            if (tier.Status is GameConstants.League.COMPLETED) CompletedTiers.Add(tier.TierId);
        }
    }

    /// <summary>A season that has just begun comes without a summary.</summary>
    public void TakeSeason(UserLeague league, CurrentTier tier)
    {
        (IsOutdated, SquadId, LeagueMatches, EndedSeason) = (false, league.SquadId, league.LeagueMatchesList, league.EndedSeason);
        (CurrentTier, TotalPoints, PlayedMatches, SeasonMatches) = (tier.TierId, tier.CurrentPoints, tier.PlayedMatches, tier.SeasonMatches);
        (ShootingDrill, SeasonStatBoost, OpponentTactics) = (tier.ShootingDrill, tier.SeasonStatBoost, tier.OpponentTactics);
        SeasonSummary = tier.SeasonSummary ?? new(CurrentPoints: tier.CurrentPoints);
    }
}
