namespace Velmora.Game.Backend;

public sealed class UpgradeLeagueTierQuery(int leagueId) : BackendMutation<UserLeague>(
    "leagues.upgradeLeagueTier",
    $$"""
    mutation Leagues($leagueId: UpgradeLeagueTierInput!) { leagues { upgradeLeagueTier(input: $leagueId) {
      {{LeagueSelection.League}} {{LeagueSelection.Upgrade}} currentTier { {{LeagueSelection.Tier}} bestSeasonPoints }
    } } }
    """,
    new { leagueId = new { leagueId } });
