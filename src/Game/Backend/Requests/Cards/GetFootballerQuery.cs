namespace Velmora.Game.Backend;

/// <summary>One card of the player, whole.</summary>
public sealed class GetFootballerQuery(string footballerId) : BackendQuery<UserFootballer>(
    "footballers.getFootballer",
    $$"""query Cards ($input: String!) { footballers { getFootballer(footballerId : $input) { {{Selection.Footballer}} } } }""",
    new { input = footballerId });
