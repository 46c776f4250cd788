namespace Velmora.Game.Backend;

/// <summary>A half of a short match, asked for without its stream. A failure is only logged.</summary>
public abstract class HalfTimeQuery(string resultPath, string document, object variables) : BackendQuery<HalfTimeMatchData>(resultPath, document, variables)
{
    protected const string Standing =
        "matchId homeUsername awayUsername homeSquadName awaySquadName homeSquadId awaySquadId scores { footballerId assistIds homeScore awayScore homeTeam time }";

    public override bool IsQuiet => true;

    public override string GetUrl(BackEndEndpoint endpoint) => endpoint.GraphQlShortMatchUri;
}

public sealed class GetFirstHalfTimeQuery(string matchId) : HalfTimeQuery(
    "matches.shortMatch",
    $$"""
    query Matches($matchId:String!) { matches { shortMatch(matchId: $matchId) {
      {{Standing}} redCards { footballerId homeTeam time } yellowCards { footballerId homeTeam time }
    } } }
    """,
    new { matchId });

/// <summary>Makes the changes of half time, and has the second half played.</summary>
public sealed class GetSecondHalfTimeQuery(string matchId, string squadId, IEnumerable<SubstitutionData> substitutions) : HalfTimeQuery(
    "matches.htActions",
    $$"""mutation Matches ($htActions:HTActions!) { matches { htActions(input: $htActions) { {{Standing}} } } }""",
    new { htActions = new { matchId, squadId, substitutions } })
{
    public override bool IsChange => true;
}
