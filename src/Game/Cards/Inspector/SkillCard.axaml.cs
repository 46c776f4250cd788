using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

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
