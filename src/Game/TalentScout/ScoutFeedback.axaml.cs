using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>The moment of a card that was signed, given or received. A press ends it; the first two also end by themselves.</summary>
public partial class ScoutFeedback : UserControl, IInjected
{
    const double SecondsShown = 1.8;

    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    TaskCompletionSource _pressed = new();

    public ScoutFeedback()
    {
        InitializeComponent();
        Onward.Click += (_, _) => End();
        Whole.PointerPressed += (_, _) => End();
    }

    public void OnInjected() => _animator = new(this, _frames);

    /// <summary>It is shown and has no button, which would be gone before it is pressed: any key ends it.</summary>
    public bool IsBrief => IsVisible && !Onward.IsVisible;

    public void End() => _pressed.TrySetResult();

    /// <summary>It stays on the screen until <see cref="Leave"/>.</summary>
    public async Task Show(string term, CardData card, CancellationToken token, int points = 0, int tokens = 0, ProfileUIData? sender = null)
    {
        Headline.SetTerm(term);
        (Footballer.Text, Points.Text, Tokens.Text) = ($"{card.Player.FirstName} {card.Player.LastName}", $"+{points}", $"+{tokens}");
        (PointsLine.IsVisible, Tokens.IsVisible, Sender.IsVisible, Onward.IsVisible) = (points > 0, tokens > 0, sender != null, sender != null);
        Sender.Initialize(sender ?? default);
        (IsVisible, _pressed) = (true, new());
        Holder.CreateCard(card, GameConstants.Cards.BEAUTY_CARD).StartCardShineAnim();
        UpdateLayout();
        _animator.Set("shown", true);
        var style = RevealStyle.Of(card);
        Light.Show(style.Color, 0.7, Math.Max(0.35, style.Rays));
        Particles.Play(Bursts.Confetti, Holder.MiddleIn(Particles));
        var start = _frames.GameTime;
        await _frames.Until(() =>
        {
            Light.Turn = (_frames.GameTime - start) * 8;
            return _pressed.Task.IsCompleted || _frames.GameTime - start > SecondsShown;
        }, token);
        if (sender != null) await _pressed.Task.WaitAsync(token);
    }

    public async Task Leave()
    {
        _animator.Set("shown", false);
        await _animator.PlayAsync("leaving", Durations.Quick);
        IsVisible = false;
        Holder.ReleaseCard();
        Particles.Clear();
    }
}
