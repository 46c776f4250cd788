namespace Velmora.Game.Backend;

/// <summary>An opponent's club and rating, without his eleven. Nothing waits for it, so its failure isn't told.</summary>
public sealed class GetLeagueOpponentNameQuery(string teamId) : BackendQuery<OpponentName>(
    "leagues.opponentSquad",
    "query Leagues($teamId: GetOpponentSquadInput!) { leagues { opponentSquad(input: $teamId) { teamOvr squadClubInfo { name } } } }",
    new { teamId = new { teamId } })
{
    public override bool IsQuiet => true;
}

public sealed record OpponentName(int TeamOvr, SquadClubInfo? SquadClubInfo);
