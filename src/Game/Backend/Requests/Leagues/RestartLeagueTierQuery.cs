namespace Velmora.Game.Backend;

/// <summary>Begins the next season, when the last has no match left.</summary>
public sealed class RestartLeagueTierQuery(int leagueId) : BackendMutation<UserLeague>(
    "leagues.restartLeagueTier",
    $$"""
    mutation Leagues($leagueId: RestartLeagueTierInput!) { leagues { restartLeagueTier(input: $leagueId) {
      {{LeagueSelection.League}} currentTier { {{LeagueSelection.Tier}} }
    } } }
    """,
    new { leagueId = new { leagueId } });
