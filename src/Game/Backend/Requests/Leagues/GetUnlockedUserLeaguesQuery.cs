namespace Velmora.Game.Backend;

public sealed class GetUnlockedUserLeaguesQuery() : BackendQuery<List<UnlockedLeagueData>>(
    "leagues.unlockedUserLeagues.leagues",
    "query Leagues { leagues { unlockedUserLeagues { leagues { userLeagueId leagueId currentTierId } } } }");

/// <param name="UserLeagueId">The id of the player's progress in that league.</param>
public sealed record UnlockedLeagueData(string UserLeagueId, int LeagueId, int CurrentTierId);
