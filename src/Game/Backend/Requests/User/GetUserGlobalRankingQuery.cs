/*
 * Fetches the global ranking alone, with the selection that GetAllUserDataQuery uses.
 */
namespace Velmora.Game.Backend;

public sealed class GetUserGlobalRankingQuery() : BackendQuery<UserGlobalRanking>(
    "user.userGlobalRanking", $$"""query User { user { userGlobalRanking { {{Selection.Ranking}} } } }""")
{
    public override bool IsQuiet => true;
}
