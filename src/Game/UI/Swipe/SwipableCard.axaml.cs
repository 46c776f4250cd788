using Avalonia;
using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>
/// The top card of a deck, with the next one behind it. It hangs on the pointer where it was taken, says what letting go will do,
/// and springs back or flies off the way it was going, while the next one comes forward.
/// </summary>
public partial class SwipableCard : UserControl
{
    /// <summary>From here on it is out of sight, to the side and upwards.</summary>
    const double AwayAcross = 1500, AwayUp = 2100;

    /// <summary>The way after which the next card stands in its place.</summary>
    const double Uncovered = 1100;

    const double UnitsForADegree = 34;

    /// <summary>How much it gives where no pull leads.</summary>
    const double Give = 0.25;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    CancellationTokenSource _motion = new();
    Vector _place;
    ESwipeDirection? _shown;
    bool _isPulled;

    /// <summary>Taken by its lower half, it swings the other way.</summary>
    double _swing = 1;

    public SwipableCard()
    {
        InitializeComponent();
        Mover.PointerPressed += (_, press) => Grab(press.GetPosition(Mover));
        Mover.PointerReleased += (_, _) => Classes.Remove("IsGrabbed");
    }

    /// <summary>It has been let go for good, and can't be called back.</summary>
    public event Action? Thrown;

    public event Action<ESwipeDirection>? SwipeAnimCompleted;

    /// <summary>Only then it answers the pointer.</summary>
    public bool IsCurrentCard { get; set; }

    /// <summary>It can't go up.</summary>
    public bool IsTopDrop { get; set; }

    /// <summary>The handler must know upward swipes also for a top drop, or it takes a slanted one for a swipe to the side.</summary>
    public void InitSwap(InputSwipeHandler handler)
    {
        (handler.UseSwipeUp, handler.SpecificHitZone) = (true, Mover);
        handler.Swiping += progress => OnSwipe(handler.Way, progress);
        handler.Swiped += direction => Detached.Run(() => OnExit(direction));
    }

    /// <summary>The front card, which was the one behind, stands in its place; the one that is behind now comes out from under it.</summary>
    public Task ResetCard()
    {
        Restart();
        MoveTo(default);
        return _frames.TweenAsync(0, 1, Durations.Move, share => Behind.Opacity = 0.6 * share, token: _motion.Token);
    }

    /// <summary>Flies back from where it went.</summary>
    public Task ComeBack()
    {
        Restart();
        return Glide(default, Durations.Reveal, new CubicEaseOut());
    }

    /// <summary>A deck that wasn't there falls onto the table.</summary>
    public Task Deal()
    {
        Restart();
        MoveTo(new(-260, -AwayUp));
        return Glide(default, Durations.Reveal, new QuinticEaseOut());
    }

    /// <summary>Leaves as if it were pulled, and tells nobody.</summary>
    public Task FlyOut(ESwipeDirection direction)
    {
        var wasPulled = _isPulled;
        Stop();
        (IsCurrentCard, _isPulled) = (false, false);
        ShowVerdict(direction, 1);
        var target = direction == ESwipeDirection.Up
            ? new Vector(_place.X * 2, -AwayUp)
            : new Vector(direction == ESwipeDirection.Left ? -AwayAcross : AwayAcross, wasPulled ? _place.Y * 2 : -120);
        // one that lay still takes a swing first
        return wasPulled ? Glide(target, Durations.Move, new SineEaseOut()) : Glide(target, Durations.Move + Durations.Quick, new SplineEasing(0.5, -0.2, 0.8, 0.5));
    }

    void Grab(Point at)
    {
        if (!IsCurrentCard) return;
        _swing = at.Y > Mover.Bounds.Height * 0.6 ? -1 : 1;
        Classes.Add("IsGrabbed");
    }

    void OnSwipe(Vector way, Vector progress)
    {
        if (!IsCurrentCard) return;
        if (!_isPulled) _sounds.Post("AUE_UI_GLOBAL_SELECTCARD");
        _isPulled = true;
        Stop();
        MoveTo(new(way.X, way.Y > 0 || IsTopDrop ? way.Y * Give : way.Y));
        if (progress.X != 0) ShowVerdict(progress.X < 0 ? ESwipeDirection.Left : ESwipeDirection.Right, Math.Abs(progress.X));
        else ShowVerdict(ESwipeDirection.Up, IsTopDrop ? 0 : -progress.Y);
    }

    async Task OnExit(ESwipeDirection? swiped)
    {
        Classes.Remove("IsGrabbed");
        if (!IsCurrentCard && !_isPulled) return;
        if (!IsCurrentCard || swiped is not { } direction || direction == ESwipeDirection.Up && IsTopDrop)
        {
            Restart();
            await Glide(default, Durations.Reveal, new SplineEasing(0.2, 1.5, 0.4, 1));
            return;
        }
        Thrown?.Invoke();
        await FlyOut(direction);
        _bus.Publish(new SwipeAnimCompleted(direction));
        SwipeAnimCompleted?.Invoke(direction);
    }

    void ShowVerdict(ESwipeDirection direction, double progress)
    {
        var (term, color) = direction switch
        {
            ESwipeDirection.Up => ("TalentScout/GiftToFriend", "Xp"),
            ESwipeDirection.Left => ("TalentScout/Skip", "Warning"),
            _ => (IsTopDrop ? "TalentScout/Recruit" : "TalentScout/BuyCard", "Good"),
        };
        var ink = (ISolidColorBrush)this.FindResource(color)!;
        if (direction != _shown) (Verdict.BorderBrush, Fill.Background, BackLine.Fill, Word.Text) = (ink, ink, CardLook.Shine(ink.Color), Terms.Get(term));
        _shown = direction;
        var counts = progress >= 1;
        if (counts && _isPulled && !Classes.Contains("IsCompleted")) _sounds.Post("AUE_UI_CARD_SELECTPLAYER");
        Classes.Set("IsCompleted", counts);
        Word.Foreground = (IBrush)this.FindResource(counts ? "OnFlood" : "Chalk")!;
        Fill.RenderTransform = new ScaleTransform(Math.Min(1, progress), 1);
        (Fill.Opacity, Verdict.Opacity, BackLine.Opacity) = (counts ? 1 : 0.45, Math.Min(1, progress * 3), Math.Min(1, progress));
        Verdict.IsVisible = progress > 0;
    }

    Task Glide(Vector target, TimeSpan length, Easing easing)
    {
        var start = _place;
        return _frames.TweenAsync(0, 1, length, share => MoveTo(start + (target - start) * share), easing, _motion.Token);
    }

    void Restart()
    {
        Stop();
        (_isPulled, _shown, Verdict.IsVisible, BackLine.Opacity) = (false, null, false, 0);
        Classes.Remove("IsCompleted");
    }

    void Stop()
    {
        _motion.Cancel();
        _motion = new();
    }

    void MoveTo(Vector place)
    {
        _place = place;
        Mover.RenderTransform = Pose(1, place.X / UnitsForADegree * _swing, place);
        // the word stays on the stage for longer than the card
        Trailing.RenderTransform = new TranslateTransform(Math.Clamp(-place.X * 0.7, -300, 300), 0);
        var back = 1 - Math.Min(1, place.Length / Uncovered);
        Behind.RenderTransform = Pose(1 - 0.1 * back, 6 * back, new(110 * back, 10 * back));
        Behind.Opacity = 1 - 0.4 * back;
    }

    static MatrixTransform Pose(double size, double degrees, Vector place) =>
        new(Matrix.CreateScale(size, size) * Matrix.CreateRotation(double.DegreesToRadians(degrees)) * Matrix.CreateTranslation(place));
}
