using Avalonia.Controls;
using Avalonia.Controls.Primitives;
using Avalonia.Input;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>
/// Before the last level the player picks one of two skills. Until he confirms he may change his mind: a second press, or Escape, takes the choice
/// back, and without one he can leave: the card stays as it is, and nothing is paid.
/// </summary>
public partial class SkillSelectionHandler : UserControl
{
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    ToggleButton? _picked;
    bool _isConfirmed, _isLeft;

    public SkillSelectionHandler()
    {
        InitializeComponent();
        Left.Click += (_, _) => Pick(Left.IsChecked == true ? Left : null);
        Right.Click += (_, _) => Pick(Right.IsChecked == true ? Right : null);
        Confirm.Click += (_, _) => _isConfirmed = true;
        Back.Click += (_, _) => _isLeft = true;
    }

    public async Task<Skill> OpenSelection(UserFootballer footballer, Skill left, Skill right)
    {
        Card.SetData(footballer, showXpIcon: false);
        Glow.Fill = CardLook.Of(footballer.CardData).Beam;
        LeftCard.SetData(left);
        RightCard.SetData(right);
        _sounds.Post("AUE_CARD_SKILL_PICK_START");
        await _frames.UntilPatiently(() => _isConfirmed || _isLeft, this.LifetimeToken());
        if (_isLeft) throw new OperationCanceledException("The player doesn't want the level now.");
        IsHitTestVisible = false;
        _sounds.Post("AUE_CARD_SKILL_PICK_END");
        await new Animator(this, _frames).PlayAsync("confirmed", Durations.Reveal);
        return _picked == Left ? left : right;
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || e.Key != Key.Escape || _picked == null) return;
        e.Handled = true;
        Pick(null);
    }

    void Pick(ToggleButton? side)
    {
        if (_isConfirmed) return;
        _picked = side;
        (Left.IsChecked, Right.IsChecked) = (side == Left, side == Right);
        Sides.Classes.Set("picked", side != null);
        Confirm.IsEnabled = side != null;
    }
}
