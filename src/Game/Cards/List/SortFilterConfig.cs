namespace Velmora.Game.Cards;

/// <summary>The editions that a card list can be narrowed to.</summary>
public sealed record SortFilterConfig(IReadOnlyList<EditionFilterValue> EditionValues);

/// <param name="EditionName">As the cards carry it.</param>
/// <param name="EditionNameLocalized">The term with the name that the player reads.</param>
public sealed record EditionFilterValue(string EditionName, string EditionNameLocalized);
