namespace Velmora.Game.Cards;

/// <summary>What the inspector offers for its card.</summary>
public enum CardInspectorMode
{
    Swap = 0,
    Upgrade = 1,
    Stamina = 2,
    Injury = 4,
    CollectionSet = 5,

    /// <summary>Injured in a running match: only a substitute helps.</summary>
    InjuryMatch = 99,
}
