/*
 * Looks up the player's open leagues by id: the first match counts, and an unknown id gives null.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>The leagues that are open to the player, in the server's order.</summary>
public sealed record UnlockedLeagues(List<UnlockedLeagueData> UnlockedLeaguesData)
{
    public bool ContainsLeagueById(int leagueId) => GetUnlockedLeagueDataByLeagueId(leagueId) != null;

    public UnlockedLeagueData? GetUnlockedLeagueDataByLeagueId(int leagueId) => UnlockedLeaguesData.Find(league => league.LeagueId == leagueId);

    /// <summary>
    /// Copies the list, so whoever holds the old record keeps its tiers; an unknown id changes no
    /// entry.
    /// </summary>
    public UnlockedLeagues WithTier(int leagueId, int tierId) =>
        new(UnlockedLeaguesData.ConvertAll(league => league.LeagueId == leagueId ? league with { CurrentTierId = tierId } : league));
}
