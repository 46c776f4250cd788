namespace Velmora.Game.Backend;

/// <summary>The player sees what the league's last season has brought, and needn't be told again.</summary>
public sealed class AcknowledgeSeasonQuery(int leagueId) : BackendMutation<bool>(
    "leagues.acknowledgeSeason",
    "mutation Leagues ($input:LeagueIdInput!) { leagues { acknowledgeSeason(input: $input) } }",
    new { input = new { leagueId } });
