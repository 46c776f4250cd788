using Avalonia;
using Avalonia.Controls;
using Avalonia.Input;

namespace Velmora.Game;

/// <summary>Shows how a card rises: it waits for the server, gathers light and stands there as the next level. A press goes on.</summary>
public partial class CardUpgradeHandler : UserControl
{
    static readonly TimeSpan TimeToRead = TimeSpan.FromSeconds(3);

    SoundPlayer _sounds = null!;
    HapticManager _haptics = null!;
    Animator _animator = null!;

    public CardUpgradeHandler() => InitializeComponent();

    public void Inject(Frames frames, SoundPlayer sounds, HapticManager haptics)
    {
        _sounds = sounds;
        _haptics = haptics;
        _animator = new Animator(this, frames);
    }

    public void ShowCard(UserFootballer footballer) => Card.SetData(footballer, showXpIcon: false);

    /// <summary>The footballer has his new card already. Ends when the player has seen it.</summary>
    public async Task PlayUpgrade(UserFootballer footballer)
    {
        Card.StartCardShineAnim();
        await _animator.PlayAsync("charge", Durations.Feast);
        ShowCard(footballer);
        ShowSkill(footballer.CardData);
        Classes.Add("risen");
        PlayLevelUp(footballer.CardData.Level);
        Card.StartCardShineAnim();
        await _animator.PlayAsync("reveal", Durations.Reveal);
        await _animator.PlayAsync("read", TimeToRead);
    }

    void PlayLevelUp(int level)
    {
        _sounds.Post($"AUE_CARDPROGRESSION_LEVEL_{level}");
        _haptics.PlayHaptic($"hap_cardProgression_level{level}");
        var middle = Card.TranslatePoint(new Point(Card.Bounds.Width / 2, Card.Bounds.Height / 2), Particles) ?? default;
        Particles.Play(level == GameConstants.Skills.MAX_LEVEL ? Bursts.Confetti : Bursts.Sparks, middle);
    }

    void ShowSkill(CardData card)
    {
        var skill = card.SkillStats.Skills?.Find(option => option.Level == card.Level)?.ChosenSkill;
        NewSkill.IsVisible = skill != null;
        if (skill == null) return;
        SkillIcon.Data = SkillLook.IconOf(skill.LocKeyName);
        SkillName.SetTerm($"CardData/{skill.LocKeyName}");
        SkillDescription.SetTerm($"CardData/{skill.LocKeyDescription}");
    }

    void OnPress(object? sender, PointerPressedEventArgs e) => _animator.Skip();
}
