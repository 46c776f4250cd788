namespace Velmora.Game.Backend;

public sealed class UpgradeLeagueTierQuery(int leagueId) : BackendMutation<UserLeague>(
    "leagues.upgradeLeagueTier",
    $$"""
    mutation Leagues($leagueId: UpgradeLeagueTierInput!) { leagues { upgradeLeagueTier(input: $leagueId) {
      {{LeagueSelection.League}} {{LeagueSelection.Upgrade}} currentTier { {{LeagueSelection.Tier}} bestSeasonPoints }
    } } }
    """,
    new { leagueId = new { leagueId } })
{
    /// <summary>Without an answer the leagues are asked for: they tell whether he has climbed.</summary>
    public override bool IsQuiet => true;
}
