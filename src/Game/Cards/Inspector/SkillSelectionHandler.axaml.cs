using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>Before the last level the player picks one of two skills. He may change his mind until he confirms.</summary>
public partial class SkillSelectionHandler : UserControl
{
    Frames _frames = null!;
    SoundPlayer _sounds = null!;
    bool _isConfirmed;

    public SkillSelectionHandler()
    {
        InitializeComponent();
        Left.IsCheckedChanged += (_, _) => ShowPick();
        Right.IsCheckedChanged += (_, _) => ShowPick();
        Confirm.Click += (_, _) => _isConfirmed = true;
    }

    public void Inject(Frames frames, SoundPlayer sounds) => (_frames, _sounds) = (frames, sounds);

    public async Task<Skill> OpenSelection(UserFootballer footballer, Skill left, Skill right)
    {
        Card.SetData(footballer, showXpIcon: false);
        Glow.Fill = CardLook.Of(footballer.CardData.Rarity).Beam;
        LeftCard.SetData(left);
        RightCard.SetData(right);
        _sounds.Post("AUE_CARD_SKILL_PICK_START");
        await _frames.Until(() => _isConfirmed, this.LifetimeToken());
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
