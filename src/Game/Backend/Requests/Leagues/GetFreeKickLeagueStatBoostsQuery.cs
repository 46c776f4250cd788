namespace Velmora.Game.Backend;

/// <summary>The boosts that a free kick can win.</summary>
public sealed class GetFreeKickLeagueStatBoostsQuery() : BackendQuery<List<LeagueStatBoosts>>(
    "init.leagueStatBoosts",
    $$"""query Init2 { init { leagueStatBoosts { id name {{LeagueSelection.Stats}} } } }""");

public sealed record LeagueStatBoosts(int Id, string Name, int Attack, int Defense, int Possession, int Pressing);
