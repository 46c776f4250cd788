namespace Velmora.Game.Cards;

/// <summary>What the cards of a list show beside their face.</summary>
/// <param name="ShowStaminaIcon">Stamina and injury.</param>
/// <param name="CountryCode">Of a league: the cards that fit it carry its mark.</param>
public sealed record CardDisplay(bool ShowCollectionIcon = true, bool ShowStaminaIcon = true, bool ShowBoostedStat = false, string? CountryCode = null);
