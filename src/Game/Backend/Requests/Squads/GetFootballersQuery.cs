namespace Velmora.Game.Backend;

/// <summary>The cards of any squad's roster.</summary>
public sealed class GetFootballersQuery(string squadId) : BackendQuery<List<UserFootballer>>(
    "footballers.getFootballers",
    $$"""query Footballers($input:GetFootballersInput!) { footballers { getFootballers(input:$input) { {{Selection.Footballer}} } } }""",
    new { input = new { squadId } });
