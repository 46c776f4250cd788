namespace Velmora.Game.Cards;

/// <summary>The editions and leagues that a card list can be narrowed to.</summary>
public sealed record SortFilterConfig(IReadOnlyList<EditionFilterValue> EditionValues, IReadOnlyList<LeagueFilterValue> LeagueValues);

/// <param name="EditionName">As the cards carry it.</param>
/// <param name="EditionNameLocalized">The term with the name that the player reads.</param>
public sealed record EditionFilterValue(string EditionName, string EditionNameLocalized);

/// <param name="LeagueCountry">As the footballers of the league carry it.</param>
/// <param name="LeagueNameLocalized">The term with the name that the player reads.</param>
public sealed record LeagueFilterValue(string LeagueCountry, string LeagueNameLocalized);
