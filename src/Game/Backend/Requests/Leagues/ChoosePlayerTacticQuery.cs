namespace Velmora.Game.Backend;

/// <summary>Pays for the answer to an opponent's tactic. The result is the name of the tactic that now counts.</summary>
public sealed class ChoosePlayerTacticQuery(int leagueId, int matchNumber, string tacticName) : BackendMutation<string>(
    "leagues.choosePlayerTactic",
    "mutation Leagues ($input:ChoosePlayerTacticInput!) { leagues { choosePlayerTactic(input: $input) } }",
    new { input = new { leagueId, matchNumber, tacticName } });
