using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

/// <summary>
/// The pages of a story. A press on the left third turns back, one elsewhere turns on, and a press that stays holds the page still.
/// </summary>
public partial class StoryIntroPoolableObject : UserControl, IInjected, IDisposable
{
    const double HoldTime = 0.2;
    const double BackShare = 0.33;
    const double StoryBarBgOpacity = 0.15;

    /// <summary>The part of a page's time in which its picture comes in.</summary>
    const double Arrival = 0.4;

    static readonly CubicEaseOut Landing = new();

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    OnBoardingData _story = null!;
    IReadOnlyList<StoryPage> _pages = [];
    Action? _onEnd;
    IDisposable? _motion;

    /// <summary>When the pointer went down, while it is down.</summary>
    double? _heldSince;

    public StoryIntroPoolableObject()
    {
        InitializeComponent();
        Previous.Click += (_, _) =>
        {
            if (CurrentPage > 0) OnPrevious();
            else _onEnd?.Invoke();
        };
        Next.Click += (_, _) => OnNext();
        Sheet.PointerPressed += (_, _) => _heldSince = _frames.UnscaledTime;
        Sheet.PointerReleased += OnPointerUp;
        Sheet.PointerCaptureLost += (_, _) => _heldSince = null;
    }

    /// <summary>The player knows the story or has opened it himself: the button back, and Escape, lead out of its first page.</summary>
    public bool MayLeave { get; set; }

    public int CurrentPage { get; private set; }

    public int MaxPages => _pages.Count;

    /// <summary>How far the present page has played, from 0 to 1.</summary>
    public double Played { get; private set; }

    bool IsPaused => _frames.UnscaledTime - _heldSince >= HoldTime;

    bool IsLastPage => CurrentPage >= MaxPages - 1;

    public void OnInjected() => Ground.Club = _player.GetUserClub()?.CrestId ?? "";

    public void Dispose() => _motion?.Dispose();

    /// <summary>Begins to tell.</summary>
    public void Initialize(Action onEnd)
    {
        _onEnd = onEnd;
        Post(_story.AmbientStartEvent);
        if (_story.AudioState?.Split('=') is [var group, var value]) _sounds.SetState(group, value);
        Turn(0);
    }

    public void OnPrevious()
    {
        if (CurrentPage > 0) Turn(CurrentPage - 1);
    }

    public void OnNext()
    {
        if (!IsLastPage) Turn(CurrentPage + 1);
        else _onEnd?.Invoke();
    }

    /// <summary>Also a story that is broken off takes its sound with it.</summary>
    public void FallSilent() => Post(_story.AmbientStopEvent);

    /// <param name="color">That of the dialog and of the bars; without one they have the game's own.</param>
    protected void SetPages(OnBoardingData story, IReadOnlyList<StoryPage> pages, Color? color = null)
    {
        (_story, _pages) = (story, pages);
        Tabs.Children.AddRange(pages.Select(_ => new ProgressBar { Maximum = 1, MinWidth = 0, Transitions = null }));
        if (color?.ToHsl() is not { } own) return;
        // lit from above, as every surface
        Dialog.Background = new LinearGradientBrush { StartPoint = new(0.5, 0, RelativeUnit.Relative), EndPoint = new(0.5, 1, RelativeUnit.Relative), GradientStops = [new(Own(own.L + 0.1), 0), new(Own(own.L), 1)] };
        foreach (var tab in Tabs.Children.Cast<ProgressBar>())
        {
            // the night would swallow a dark colour
            var light = Own(Math.Max(own.L, 0.6));
            (tab.Foreground, tab.Background) = (new SolidColorBrush(light), new SolidColorBrush(light, StoryBarBgOpacity));
        }

        Color Own(double lightness) => HslColor.ToRgb(own.H, own.S, lightness);
    }

    protected void SetNarrator(string name, IImage? icon) => (NarratorName.Text, NarratorIcon.Source) = (name, icon);

    /// <summary>Brisa speaks from the same box as everywhere else.</summary>
    protected void SetGuideAsNarrator(bool isNamed)
    {
        Dialog.Classes.Add("speech");
        (Narrator.IsVisible, GuideName.IsVisible) = (false, isNamed);
    }

    void OnPointerUp(object? sender, PointerReleasedEventArgs release)
    {
        var isTap = _heldSince != null && !IsPaused;
        _heldSince = null;
        if (!isTap) return;
        if (release.GetPosition(this).X <= BackShare * Bounds.Width) OnPrevious();
        else OnNext();
    }

    void Turn(int index)
    {
        CurrentPage = index;
        Previous.IsEnabled = index > 0 || MayLeave;
        Next.Content = Terms.Get(IsLastPage ? "Common/GotIt" : "Common/Next");
        if (_pages.ElementAtOrDefault(index) is not { } page) return;
        (Hero.Child, Backdrop.Source, Shade.IsVisible) = (page.Picture, page.Background, page.Picture != null);
        Narrator.Opacity = page.NamesNarrator ? 1 : 0;
        Words.Restart(page.Text);
        Post(page.Sound ?? "AUE_GENERIC_WHOOSH_SMALL");
        foreach (var (i, tab) in Tabs.Children.Cast<ProgressBar>().Index()) tab.Value = i < index ? 1 : 0;
        _motion ??= _frames.OnAnimate(Play);
        Show(0);
    }

    void Play()
    {
        if (IsPaused)
        {
            Words.Stop();
            return;
        }
        Words.Resume();
        Show(Durations.Feast > TimeSpan.Zero ? Math.Min(1, Played + _frames.Delta / Durations.Feast.TotalSeconds) : 1);
        if (Played < 1) return;
        _motion?.Dispose();
        _motion = null;
    }

    void Show(double played)
    {
        ((ProgressBar)Tabs.Children[CurrentPage]).Value = Played = played;
        var arrived = Math.Min(1, played / Arrival);
        Hero.Opacity = Math.Min(1, arrived * 3);
        var size = 0.8 + 0.2 * Landing.Ease(arrived);
        Hero.RenderTransform = new ScaleTransform(size, size);
    }

    void Post(string? sound)
    {
        if (sound != null) _sounds.Post(sound);
    }
}
