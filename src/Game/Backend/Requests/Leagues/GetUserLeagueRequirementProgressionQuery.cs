namespace Velmora.Game.Backend;

/// <summary>Of a league's progress only what the next tier still lacks.</summary>
public sealed class GetUserLeagueRequirementProgressionQuery(string userLeagueId) : BackendQuery<UserLeague>(
    "leagues.userLeague",
    $$"""query Leagues ($userLeagueId:GetUserLeagueInput!) { leagues { userLeague(input: $userLeagueId) { leagueId {{LeagueSelection.Upgrade}} } } }""",
    new { userLeagueId = new { userLeagueId } });
