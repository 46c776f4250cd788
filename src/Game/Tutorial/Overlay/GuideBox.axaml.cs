using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>Brisa and what she says. It takes presses only while it waits to be closed.</summary>
public partial class GuideBox : UserControl
{
    /// <summary>Who is still this faint takes another place unseen.</summary>
    const double Faint = 0.2;

    static readonly BackEaseOut Landing = new();
    static readonly CubicEaseIn Leaving = new();
    static readonly CubicEaseInOut Walking = new();

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    readonly TranslateTransform _place = new();

    bool _isShown;
    double _presence;
    double _top;
    double _spokenAt;

    /// <summary>Counts comings and goings: a later one takes over from an earlier.</summary>
    int _moves;

    public GuideBox()
    {
        InitializeComponent();
        (RenderTransform, IsHitTestVisible) = (_place, false);
        Close.Click += (_, _) => OnClose();
        Box.PointerReleased += (_, _) => Hurry();
        Figure.Speech = Words;
    }

    public event Action? Closed;

    public bool HasCloseButton
    {
        get => Close.IsVisible;
        set => IsHitTestVisible = Close.IsVisible = value;
    }

    /// <summary>A press that comes now was meant for the line before.</summary>
    bool HasJustBegun => _frames.UnscaledTime - _spokenAt < Haste.Pause;

    /// <summary>She comes if she isn't there yet.</summary>
    public void Say(string text, string? title = null)
    {
        (Title.Text, Title.IsVisible, IsVisible, _spokenAt) = (title, title != null, true, _frames.UnscaledTime);
        Words.Restart(text);
        Figure.Wake();
        if (_isShown) return;
        _sounds.Post("AUE_GENERIC_WHOOSH_SMALL");
        Detached.Run(() => Move(isShown: true));
    }

    public void Leave()
    {
        IsHitTestVisible = false;
        Words.Finish();
        if (_isShown) Detached.Run(() => Move(isShown: false));
    }

    /// <summary>A first press ends the writing, the next one closes what can be closed.</summary>
    public void Hurry()
    {
        if (HasJustBegun) return;
        if (Words.IsWriting) Words.Finish();
        else if (IsHitTestVisible) Closed?.Invoke();
    }

    /// <summary>Once she can be seen, she walks there.</summary>
    public void MoveTo(double top)
    {
        if (top == _top) return;
        _top = top;
        if (_presence < Faint) _place.Y = top;
        else Detached.Run(() => _frames.TweenAsync(_place.Y, top, Durations.Move, Walk, Walking, this.LifetimeToken()));

        void Walk(double y)
        {
            if (top == _top) _place.Y = y;
        }
    }

    void OnClose()
    {
        if (!(HasJustBegun && Words.IsWriting)) Closed?.Invoke();
    }

    async Task Move(bool isShown)
    {
        var move = ++_moves;
        _isShown = isShown;
        await _frames.TweenAsync(_presence, isShown ? 1 : 0, isShown ? Durations.Move : Durations.Quick, Pose, isShown ? Landing : Leaving, this.LifetimeToken());
        if (move == _moves) IsVisible = isShown;

        void Pose(double presence)
        {
            if (move != _moves) return;
            Body.Opacity = Math.Clamp((_presence = presence) * 2, 0, 1);
            Body.RenderTransform = new ScaleTransform(0.86 + 0.14 * presence, 0.86 + 0.14 * presence);
        }
    }
}
