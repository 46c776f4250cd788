namespace Velmora.Game.Cards;

/// <summary>What the inspector offers for its card.</summary>
public enum CardInspectorMode
{
    Upgrade = 1,
    Stamina = 2,
    Injury = 4,
}
