/*
 * Reports one tutorial match as completed by its id alone; no score is sent with it.
 */
namespace Velmora.Game.Backend;

public sealed class SetFtueMatchCompletedQuery(string ftueMatchId) : BackendMutation<FtueMatch>(
    "matches.completeFtueMatch.ftueMatch",
    "mutation Matches ($input:CompleteFTUEMatchInput!) { matches { completeFtueMatch(input: $input) { ftueMatch { ftueMatchId ftueUserSide homeScore awayScore } } } }",
    new { input = new { ftueMatchId } })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Keeps the match's id from the answer.
/// </summary>
public sealed record FtueMatch(string FtueMatchId);
