/*
 * Fills the named controls of a large card from its data. Show is the one entry: it works out the
 * boosts once, then hands each part of the card to a helper for edition, stats, flag and skills.
 * The controls are reused from card to card, so each helper also hides or resets what the new card
 * lacks.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>What only a large card has room for: flag, edition, skills and stats.</summary>
public partial class CardDetails : Canvas
{
    public CardDetails() => InitializeComponent();

    public void Show(CardData card, EditionLook edition, bool showBoostedStat)
    {
        // Null here stands for no boosts, and the lines below rely on it: a comparison with null
        // is false, and null is formatted as empty text.
        var boosts = showBoostedStat ? card.BoostStats : null;
        Extended.IsVisible = boosts?.OverallRating > 0;
        // The overall rating already contains its boost: 90 with a boost of 5 is shown as 85 and
        // +5.
        RatingOvrExtended.Text = $"{card.OverallRating - boosts?.OverallRating}";
        OvrBoost.Text = $"+{boosts?.OverallRating}";
        ShowEdition(edition, CardLook.Of(card));
        ShowStat(RatingAtt, AttBoost, card.Stats.Attack, boosts?.Attack);
        ShowStat(RatingDef, DefBoost, card.Stats.Defense, boosts?.Defense);
        ShowStat(RatingPos, PosBoost, card.Stats.Possession, boosts?.Possession);
        ShowStat(RatingPre, PreBoost, card.Stats.Pressing, boosts?.Pressing);
        ShowFlag(card.Player);
        ShowSkills(card.SkillStats);
    }

    /// <summary>What the skills add stands beside the footballer's own number.</summary>
    static void ShowStat(TextBlock value, TextBlock boost, int stat, int? added)
    {
        boost.IsVisible = added > 0;
        // The boost is taken out of the stat only when it is above 0; a null or 0 leaves the stat
        // whole.
        value.Text = (added > 0 ? stat - added : stat).ToString();
        boost.Text = $"+{added}";
        // its title takes the colour too
        foreach (var group in new[] { value.Parent!, value.Parent!.Parent! }) group.Classes.Set("boosted", added > 0);
    }

    void ShowEdition(EditionLook edition, CardLook look)
    {
        Edition.SetTerm(edition.NameTerm);
        Edition.Foreground = look.Accent;
        Ribbon.Background = look.Plate;
    }

    void ShowFlag(Player player)
    {
        IconFlag.Source = DataUtil.CountryCodeToFlag(player.CountryCode);
        // The source must be set before this, as both the visibility and the warning are read from
        // it.
        Flag.IsVisible = IconFlag.Source != null;
        if (IconFlag.Source == null) EngineLog.Warning($"flags {player.Country} was not found");
    }

    void ShowSkills(SkillStats skills)
    {
        // The number of tiles sets the limit: tile 0 shows the entry at index 1, and entries
        // beyond the last tile are not shown. A missing list or entry gives null, which hides the
        // tile.
        for (var i = 0; i < Skills.Children.Count; i++)
        {
            // the first level grants none
            var skill = skills.Skills?.ElementAtOrDefault(i + 1)?.ChosenSkill;
            // Each child has to be a Border with a PathIcon inside, or the casts fail.
            var tile = (Border)Skills.Children[i];
            tile.DataContext = skill;
            tile.IsVisible = skill != null;
            if (skill == null) continue;
            tile.BorderBrush = SkillLook.EdgeOf(skill.Tier);
            ((PathIcon)tile.Child!).Data = SkillLook.IconOf(skill.LocKeyName);
        }
    }
}
