using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Matches;

namespace Velmora.Game.MatchScreens;

/// <summary>One card in a duel, and the stat with which it fights.</summary>
/// <param name="Bonuses">What has been chosen for this card in the match so far.</param>
public sealed record DuelSide(CardData Card, bool IsHome, EFootballerStatType Stat, Dictionary<EFootballerStatType, ShortMatchBonusStat> Bonuses)
{
    /// <summary>Begins with what earlier duels have brought.</summary>
    public int Bonus { get; set; } = Bonuses.GetValueOrDefault(Stat)?.TotalModifierValue ?? 0;

    public int Value => DataUtil.GetStatValue(Card, Stat) + Bonus;
}
