using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>Before the last level the player picks one of two skills. He may change his mind until he confirms.</summary>
public partial class SkillSelectionHandler : UserControl
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    bool _isConfirmed;

    public SkillSelectionHandler()
    {
        InitializeComponent();
        Left.IsCheckedChanged += (_, _) => ShowPick();
        Right.IsCheckedChanged += (_, _) => ShowPick();
        Confirm.Click += (_, _) => _isConfirmed = true;
    }

    public async Task<Skill> OpenSelection(UserFootballer footballer, Skill left, Skill right)
    {
        Card.SetData(footballer, showXpIcon: false);
        Glow.Fill = CardLook.Of(footballer.CardData).Beam;
        LeftCard.SetData(left);
        RightCard.SetData(right);
        _sounds.Post("AUE_CARD_SKILL_PICK_START");
        await _frames.UntilPatiently(() => _isConfirmed, this.LifetimeToken());
        IsHitTestVisible = false;
        _sounds.Post("AUE_CARD_SKILL_PICK_END");
        await new Animator(this, _frames).PlayAsync("confirmed", Durations.Reveal);
        return Left.IsChecked == true ? left : right;
    }

    void ShowPick()
    {
        Sides.Classes.Add("picked");
        Confirm.IsEnabled = true;
    }
}
