/*
 * Checks the numbers of a duel: the chance shown for the acting card, and the bonus that a trait
 * or a skill adds to it. The chance tests go through Duel.Of with two cards, the bonus tests
 * through BonusSelection.Select alone. Each test puts in values that must not count, such as a
 * stat of 99, so that a wrong choice shows in the result.
 */
using Newtonsoft.Json;
using MatchEventType = Velmora.Game.Matches.MatchWebSocketMessages.MatchEventType;

namespace Velmora.Tests;

public class DuelRulesTests
{
    /// <summary>
    /// The chance is the acting card's share of both values. Attack 40 with bonus 10 against 30 is
    /// 50 of 80, 62.5, shown as 63. For the save the keeper acts: 30 of 80 is 37.5, shown as 38,
    /// and the home side's bonus lowers it. Two zeros give 0 and no division error.
    /// </summary>
    [Theory]
    [InlineData(MatchEventType.Goal, true, 40, 0, 30, 58)]
    [InlineData(MatchEventType.Miss, true, 40, 10, 30, 63)]
    [InlineData(MatchEventType.Goal, true, 30, 0, 20, 61)]
    [InlineData(MatchEventType.Goal, true, 25, 0, 25, 50)]
    [InlineData(MatchEventType.Goal, true, 0, 0, 0, 0)]
    [InlineData(MatchEventType.Save, false, 40, 10, 30, 38, EProbabilityAnimation.Negative)]
    public void The_chance_is_that_of_the_acting_card_rounded_up_and_falls_with_the_others_bonus(
        MatchEventType type, bool isHome, int attack, int bonus, int defense, int shown, EProbabilityAnimation change = EProbabilityAnimation.Positive)
    {
        // The config is a static instance shared by the whole process; it is set from the game's
        // own content before the duel is made, and stays set afterwards.
        ShortMatchExperienceConfig.Instance =
            JsonConvert.DeserializeObject<ShortMatchExperienceConfig>(File.ReadAllText(Path.Combine(DataFolder.Content, "configs", "ShortMatchExperienceConfig.json")));
        CardData shooter = new() { UserCardId = "own", Stats = { Attack = attack, Defense = 99 } }, keeper = new() { UserCardId = "rival", Stats = { Attack = 99, Defense = defense } };
        var duel = Duel.Of(new() { Type = type, IsHome = isHome, Card1 = shooter, Card2 = keeper }, [])!;
        // Added after the duel was made, so Chance must be worked out from the present bonus.
        duel.Home.Bonus += bonus;
        Assert.Equal((shown, change), (duel.Chance, duel.RevealChance()));
    }

    /// <summary>
    /// Within a trait, the first effect that beats the best so far is taken: "5 8" gives 5, but in
    /// "5|4 8" the 4 fails against 5 and the 8 wins. A tie keeps the earlier trait, 4.9 is cut to
    /// 4, and nothing at or below 0 is chosen.
    /// </summary>
    [Theory]
    [InlineData("5 8", 1, 5)]
    [InlineData("5|4 8", 2, 8)]
    [InlineData("5|5", 1, 5)]
    [InlineData("4.9", 1, 4)]
    [InlineData("-3|0", null, 0)]
    public void The_best_trait_is_chosen_by_its_first_effect_that_beats_the_others(string traits, int? chosen, int points)
    {
        // Each trait starts with a defence effect of 20, which must be passed over when attack is
        // asked. Ids count from 1.
        var definitions = traits.Split('|').Select((values, i) => new TacticalTrait
        {
            Id = i + 1,
            Effects = [new() { Mechanic = EMechanic.STATS_DEFENSE, Value = 20 }, .. values.Split(' ').Select(value => new TacticalTraitEffect { Value = JsonConvert.DeserializeObject<float>(value) })],
        }).ToDictionary(trait => trait.Id);
        // Id 99 has no definition, nor has 2 when the case gives one trait; such traits are
        // skipped.
        var bonus = BonusSelection.Select(EFootballerStatType.ATT, new(), [new() { Id = 99 }, new() { Id = 1 }, new() { Id = 2 }], definitions, withSkills: true);
        Assert.Equal((chosen, points), (bonus.Trait?.TraitId, bonus.TotalModifierValue));
    }

    [Theory]
    [InlineData(SkillTarget.POSITIONAL_LANE_MID, "MIDFIELDER", 2, true, 3)]
    [InlineData(SkillTarget.POSITIONAL_LANE_MID, "FORWARD", 2, true, 0)]
    [InlineData(SkillTarget.TEAM, "GOALKEEPER", 5, true, 3)]
    [InlineData(SkillTarget.FOOTBALLER, "FORWARD", 1, true, 0)]
    [InlineData(SkillTarget.FOOTBALLER, "FORWARD", 2, false, 0)]
    public void A_skill_counts_when_it_is_the_latest_and_means_the_card(SkillTarget target, string position, int level, bool withSkills, int points)
    {
        // The effect of 9 is for defence and must not show up; the 3 names no mechanic and counts
        // for attack.
        var skill = new Skill { Effects = [new() { Target = target, SkillMechanic = SkillMechanic.DEF, Value = 9 }, new() { Target = target, Value = 3 }] };
        // The chosen skill stands at level 2. Tier 5 still reaches it as the latest, while tier 1
        // stops at the first level, which has none.
        var card = new CardData { Player = { Position = position }, SkillStats = new() { Tier = level, Skills = [new() { Level = 1 }, new() { Level = 2, ChosenSkill = skill }] } };
        Assert.Equal(points, BonusSelection.Select(EFootballerStatType.ATT, card, [], new Dictionary<int, TacticalTrait>(), withSkills).TotalModifierValue);
    }
}
