using Velmora.Game.Backend;

namespace Velmora.Game.Matches;

/// <summary>What a trait and a skill add to one stat of one card, chosen once for the whole match.</summary>
public sealed class ShortMatchBonusStat
{
    public MatchWebSocketMessages.TacticalTrait? Trait { get; set; }
    public Skill? Skill { get; set; }
    public int TraitModifierValue { get; set; }
    public int SkillModifierValue { get; set; }

    public int TotalModifierValue => TraitModifierValue + SkillModifierValue;
}
