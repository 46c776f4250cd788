using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Squad;

namespace Velmora.Game.MatchScreens;

/// <summary>A trait or a skill under the card that it helps, with its points. Its edge has the side's colour.</summary>
public partial class BonusChip : Border
{
    public BonusChip() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Border);

    public void Show(TraitConfig trait, int points)
    {
        TraitIcon.Data = trait.Icon;
        Show(trait.NameLocTerm, points, isSkill: false);
    }

    public void Show(Skill skill, int points)
    {
        SkillIcon.SetSkill(skill);
        Show($"CardData/{skill.LocKeyName}", points, isSkill: true);
    }

    void Show(string term, int points, bool isSkill)
    {
        (TraitIcon.IsVisible, SkillIcon.IsVisible, IsVisible) = (!isSkill, isSkill, true);
        Title.SetTerm(term);
        Points.Text = points.ToString("+0;-0");
    }
}
