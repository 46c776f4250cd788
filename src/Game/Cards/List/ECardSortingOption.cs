namespace Velmora.Game.Cards;

/// <summary>By what a card list is ordered.</summary>
public enum ECardSortingOption
{
    Overall = 1,
    Name = 2,
    Level = 3,
}
