using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>A skill with its name and what it does.</summary>
public partial class SkillCard : UserControl
{
    public SkillCard() => InitializeComponent();

    public void SetData(Skill skill)
    {
        Icon.SetSkill(skill);
        Title.SetTerm($"CardData/{skill.LocKeyName}");
        Description.SetTerm($"CardData/{skill.LocKeyDescription}");
    }
}
