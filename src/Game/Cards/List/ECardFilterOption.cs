namespace Velmora.Game.Cards;

/// <summary>By what a card list can be narrowed, in the order in which the player sees it.</summary>
public enum ECardFilterOption
{
    Positions,
    Levels,
    Rarities,
    Editions,
    Leagues,
    Nationalities,
}
