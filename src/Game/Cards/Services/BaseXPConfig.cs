using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The experience that a card has when it reaches a level. Its gauge counts from there.</summary>
/// <param name="BaseXp">Under the level less one.</param>
public sealed record BaseXPConfig(IReadOnlyDictionary<int, int> BaseXp)
{
    public const string Key = "Base_Xp_Configs";

    public int GetBaseXPAtLevel(int level) => BaseXp.GetValueOrDefault(level - 1);

    /// <summary>How far the card has come from its level to the next, from 0 to 1.</summary>
    public double GetShare(CardData card)
    {
        var start = GetBaseXPAtLevel(card.Level);
        return card.ExpRequired is { } goal && goal > start ? Math.Clamp((double)(card.Exp - start) / (goal - start), 0, 1) : 0;
    }
}
