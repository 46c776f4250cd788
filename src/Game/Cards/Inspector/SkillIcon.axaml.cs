using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>The mark of a skill, with a smaller one when it helps more than its own footballer.</summary>
public partial class SkillIcon : UserControl
{
    public SkillIcon() => InitializeComponent();

    public void SetSkill(Skill skill)
    {
        Perk.Data = SkillLook.IconOf(skill.LocKeyName);
        var bracket = CardsUtils.GetSkillBracket(skill);
        LaneMark.IsVisible = bracket is "Lane" or "SelfLane";
        TeamMark.IsVisible = bracket == "Team";
    }
}
