/*
 * Builds separate card objects for the developers' card view, and sets or clears the chosen skill
 * of an option. The skill options are rebuilt one by one, so activating skills on a copy leaves
 * the source card's options as they were.
 */
using Velmora.Game.Backend;

namespace Velmora.Game.DevTools;

/// <summary>Cards that can be changed without touching the player's.</summary>
public static class CardCopies
{
    public static CardData Copy(this CardData card) => card.CopyAs(card.Template);

    /// <summary>
    /// Stats, BoostStats and SecondaryPitchAreas are handed over as they are, so replace them on a
    /// copy rather than editing their contents. The source's Level goes into the new SkillStats as
    /// Tier, and a null skill list stays null.
    /// </summary>
    public static CardData CopyAs(this CardData card, string template) => new()
    {
        Description = card.Description,
        Edition = card.Edition,
        Template = template,
        Player = card.Player,
        Rarity = card.Rarity,
        Stats = card.Stats,
        BoostStats = card.BoostStats,
        CardName = card.CardName,
        ImageHash = card.ImageHash,
        OverallRating = card.OverallRating,
        SerialNumber = card.SerialNumber,
        HeadshotAssetSource = card.HeadshotAssetSource,
        PrimaryPitchArea = card.PrimaryPitchArea,
        SecondaryPitchAreas = card.SecondaryPitchAreas,
        UserCardId = card.UserCardId,
        SkillStats = new()
        {
            Tier = card.Level,
            Skills = card.SkillStats.Skills?.ConvertAll(option => new SkillOption
            {
                Level = option.Level,
                SkillAvailables = [.. option.SkillAvailables],
                ChosenSkill = option.ChosenSkill,
                Active = option.Active,
            }),
        },
    };

    /// <summary>With its first skill, if it offers one and is reached; else with none.</summary>
    public static void Activate(this SkillOption option, bool isReached = true)
    {
        option.ChosenSkill = isReached ? option.SkillAvailables.FirstOrDefault() : null;
        option.Active = option.ChosenSkill != null;
    }
}
