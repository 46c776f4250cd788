using Avalonia.Controls;
using Avalonia.Controls.Shapes;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>The mark of a skill and its tier, with a smaller one when it helps more than its own footballer.</summary>
public partial class SkillIcon : UserControl
{
    public SkillIcon() => InitializeComponent();

    public void SetSkill(Skill skill)
    {
        Perk.Data = SkillLook.IconOf(skill.LocKeyName);
        Frame.BorderBrush = SkillLook.EdgeOf(skill.Tier);
        foreach (var (index, pip) in Tiers.Children.Cast<Shape>().Index()) (pip.Fill, pip.IsVisible) = (Frame.BorderBrush, index < Math.Max(1, skill.Tier));
        var bracket = CardsUtils.GetSkillBracket(skill);
        LaneMark.IsVisible = bracket is "Lane" or "SelfLane";
        TeamMark.IsVisible = bracket == "Team";
    }
}
