namespace Velmora.Game.Backend;

/// <summary>All cards of the player, in squads or not.</summary>
public sealed class GetFootballerReserveQuery() : BackendQuery<List<UserFootballer>>(
    "footballers.userFootballers", $$"""query User { footballers { userFootballers { {{Selection.Footballer}} } } }""")
{
    public override bool IsQuiet => true;
}
