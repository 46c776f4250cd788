/*
 * Picks the bonuses for one card and one stat. Select asks for the strongest fitting trait among
 * the squad's active ones and for the card's own skill, and returns both with their points. Traits
 * and skills both count only where their mechanic maps to the duel's stat through
 * FootballerCompare; a skill must also apply to the card's position.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Matches;
using ChosenTrait = Velmora.Game.Matches.MatchWebSocketMessages.TacticalTrait;

namespace Velmora.Game.MatchScreens;

/// <summary>Which trait of its squad and which skill of its own help a card in a duel.</summary>
public static class BonusSelection
{
    /// <summary>
    /// Whatever is not found, or left out by withSkills, counts 0 points. The skill is looked up by
    /// level, held within the list: with 5 entries, level 7 takes the fifth and level 0 the first.
    /// </summary>
    public static ShortMatchBonusStat Select(
        EFootballerStatType stat, CardData card, IEnumerable<Trait> activeTraits, IReadOnlyDictionary<int, TacticalTrait> definitions, bool withSkills)
    {
        var trait = SelectHighestImpactActiveTrait(stat, card, activeTraits, definitions);
        var skill = withSkills ? SelectHighestImpactActiveSkill(stat, card) : null;
        return new()
        {
            Trait = trait,
            Skill = skill,
            TraitModifierValue = trait?.Effect.ModifierValue ?? 0,
            SkillModifierValue = skill == null ? 0 : EffectsOn(skill, stat, card).First().Value,
        };
    }

    /// <summary>
    /// Select takes the value of the first effect here, not the sum: 3 and 5 give 3. Its First()
    /// finds one because a skill is chosen only when this sequence has an element.
    /// </summary>
    public static IEnumerable<SkillEffect> EffectsOn(Skill skill, EFootballerStatType stat, CardData card) =>
        skill.Effects.Where(effect => FootballerCompare.GetEquivalentStat(effect.SkillMechanic) == stat && CanApplySkillEffect(effect.Target, card));

    /// <summary>For developers: any active trait, worth 4 to 10 points.</summary>
    public static ChosenTrait? MakeUpTrait(EFootballerStatType stat, CardData card, IReadOnlyList<Trait> activeTraits) =>
        activeTraits.Count == 0 ? null : Choose(activeTraits[Random.Shared.Next(activeTraits.Count)].Id, card, stat, Random.Shared.Next(4, 11));

    /// <summary>Of each trait counts its first effect that beats the best so far; of equal traits the earlier.</summary>
    static ChosenTrait? SelectHighestImpactActiveTrait(
        EFootballerStatType stat, CardData card, IEnumerable<Trait> activeTraits, IReadOnlyDictionary<int, TacticalTrait> definitions)
    {
        // No best yet counts as 0, so an effect of 0 or less is not chosen. With a best of 5, a
        // trait with fitting effects 6 and 9 sets it to 6. Active traits without a definition drop
        // out.
        ChosenTrait? best = null;
        foreach (var definition in activeTraits.Select(trait => definitions.GetValueOrDefault(trait.Id)).OfType<TacticalTrait>())
            if (definition.Effects.Find(effect => FootballerCompare.GetEquivalentStat(effect.Mechanic) == stat && effect.Value > (best?.Effect.ModifierValue ?? 0)) is { } better)
                best = Choose(definition.Id, card, stat, (int)better.Value);
        return best;
    }

    /// <summary>Only the skill of the card's present level.</summary>
    static Skill? SelectHighestImpactActiveSkill(EFootballerStatType stat, CardData card) =>
        card.SkillStats.Skills is { Count: > 0 } options && options[Math.Clamp(card.Level, 1, options.Count) - 1].ChosenSkill is { } skill && EffectsOn(skill, stat, card).Any()
            ? skill
            : null;

    /// <summary>
    /// A lane target needs a card of that lane: POSITIONAL_LANE_FWD fails for a defender. Targets
    /// not listed here give false.
    /// </summary>
    static bool CanApplySkillEffect(SkillTarget target, CardData card) => (target, DataUtil.ToPositionAcronym(card.Player.Position)) is
        (SkillTarget.FOOTBALLER or SkillTarget.TEAM, _)
        or (SkillTarget.POSITIONAL_LANE_FWD, nameof(EPitchLaneType.FWD))
        or (SkillTarget.POSITIONAL_LANE_MID, nameof(EPitchLaneType.MID))
        or (SkillTarget.POSITIONAL_LANE_DEF, nameof(EPitchLaneType.DEF));

    static ChosenTrait Choose(int traitId, CardData card, EFootballerStatType stat, int points) => new(card.UserCardId, traitId, new(stat, points));
}
