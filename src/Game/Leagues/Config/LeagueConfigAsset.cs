/*
 * Holds the whole ladder in memory and answers lookups by region, league or tier. Leagues and
 * Tiers flatten the nested lists anew at each use, and the find methods search them from the
 * front, so there is no index to keep in step when a list changes. The Find methods return null
 * for an unknown id, the TryFind ones false.
 */
using System.Diagnostics.CodeAnalysis;
using Velmora.Game.App;
using Velmora.Game.Matches;

namespace Velmora.Game.Leagues;

/// <summary>The ladder: regions hold leagues, leagues hold tiers. It is empty until the server has told it.</summary>
public sealed class LeagueConfigAsset
{
    public List<RegionConfig> Regions { get; init; } = [];

    /// <summary>
    /// Null as long as no region is loaded; FindRegionConfig accepts that null.
    /// </summary>
    public string? DefaultRegionId => Regions.Count > 0 ? GameConstants.League.DEFAULT_REGION : null;
    public int PointVictory => 3;
    public int PointDraw => 1;

    public int PointsFor(EMatchResult result) => result switch { EMatchResult.Win => PointVictory, EMatchResult.Draw => PointDraw, _ => 0 };

    public IEnumerable<LeagueConfig> Leagues => Regions.SelectMany(region => region.Leagues);
    public IEnumerable<LeagueTierConfig> Tiers => Leagues.SelectMany(league => league.Tiers);

    public RegionConfig? FindRegionConfig(string? regionId) => Regions.Find(region => region.Id == regionId);

    public LeagueConfig? FindLeagueConfig(int leagueId) => Leagues.FirstOrDefault(league => league.Id == leagueId);

    public LeagueTierConfig? FindTierConfig(int tierId) => Tiers.FirstOrDefault(tier => tier.Id == tierId);

    /// <summary>
    /// The number is counted within one league, so the league must be given too. An unknown league
    /// and an unknown number both give false.
    /// </summary>
    public bool TryFindTierConfig(int leagueId, int tierNumber, [NotNullWhen(true)] out LeagueTierConfig? tier) =>
        (tier = FindLeagueConfig(leagueId)?.Tiers.Find(one => one.TierNumber == tierNumber)) != null;

    /// <summary>
    /// Goes from a tier up to its league. The tier's id alone is enough, since it is unique across
    /// the ladder.
    /// </summary>
    public bool TryFindLeagueConfig(int tierId, [NotNullWhen(true)] out LeagueConfig? league) =>
        (league = Leagues.FirstOrDefault(one => one.Tiers.Exists(tier => tier.Id == tierId))) != null;

    public bool TryFindRegionConfig(int leagueId, [NotNullWhen(true)] out RegionConfig? region) =>
        (region = Regions.Find(one => one.Leagues.Exists(league => league.Id == leagueId))) != null;
}
