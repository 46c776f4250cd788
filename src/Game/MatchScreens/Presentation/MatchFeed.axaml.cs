using Avalonia.Animation.Easings;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The moments of a half, one slot each. The newest stands at the top, where the ball is; the one before it lies small below.</summary>
public partial class MatchFeed : UserControl
{
    const double SlotHeight = 1450;

    // places in the top slot
    const double TimestampTop = 328, EntryTop = 600, EndMarkerTop = 960;

    const double PastScale = 0.46;

    /// <summary>So many times faster runs a ball that the player has hurried.</summary>
    const double Haste = 5;

    static readonly SineEaseInOut BallCurve = new();

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    int _slot;
    ShortMatchExperienceEventTimestampPanel? _timestamp, _pastTimestamp;
    ShortMatchExperienceEntryView? _entry, _pastEntry;

    public MatchFeed()
    {
        InitializeComponent();
        Reset();
    }

    /// <summary>The ball has come this many slots far.</summary>
    public event Action<double>? Moved;

    public bool IsHurried { get; private set; }

    public void Reset()
    {
        Progress.Opacity = 0;
        KickOff.IsVisible = false;
    }

    /// <summary>Puts the ball on the centre spot.</summary>
    public void Begin(bool isSecondHalf)
    {
        KickOffText.SetTerm(isSecondHalf ? "MatchFeedMenu/SecondHalfStart" : "MatchFeedMenu/FirstHalfStart");
        EndText.SetTerm(isSecondHalf ? "MatchFeedMenu/SecondHalfEnd" : "MatchFeedMenu/FirstHalfEnd");
        KickOff.IsVisible = Ball.IsVisible = true;
        Ball.Pose(y: Progress.Height);
    }

    public void CompleteSlot() => _timestamp?.PlayComplete();

    /// <summary>Makes room above the top slot; <see cref="Scroll"/> brings it into sight.</summary>
    public void AddSlot()
    {
        _slot++;
        _pastEntry?.ReleaseCards();
        _pastEntry?.Destroy();
        _pastTimestamp?.Destroy();
        (_pastEntry, _pastTimestamp, _entry, _timestamp) = (_entry, _timestamp, null, null);
    }

    public ShortMatchExperienceEventTimestampPanel AddTimestamp() => _timestamp = Add<ShortMatchExperienceEventTimestampPanel>(TimestampTop);

    public ShortMatchExperienceEntryView AddEntry()
    {
        Ball.IsVisible = false;
        Detached.Run(() => _frames.PlayClip(0.5, time => BallEffect.Pose(scale: 1 + 4 * time.Arrive(0, 0.5), opacity: 1 - time.Share(0, 0.5)), this.LifetimeToken()));
        return _entry = Add<ShortMatchExperienceEntryView>(EntryTop);
    }

    public void AddEndMarker()
    {
        Canvas.SetTop(EndMarker, EndMarkerTop - _slot * SlotHeight);
        EndMarker.IsVisible = true;
    }

    /// <summary>The ball's way from the centre spot to the first slot.</summary>
    public Task Kick(double seconds, CancellationToken token) => Travel(seconds, token, way =>
    {
        Ball.Pose(y: Progress.Height * (1 - way), scale: 1 + 0.5 * way.Swing(0, 1), angle: 720 * way);
        Progress.RenderTransform = new ScaleTransform(1, way);
        Progress.Opacity = 1 - way.Share(0.8, 1);
        KickOff.Opacity = 1 - way;
        _timestamp?.Pose(opacity: way);
    });

    /// <summary>The ball is passed to and fro while the feed moves on by a slot.</summary>
    public Task Scroll(double seconds, CancellationToken token) => Travel(seconds, token, way =>
    {
        var side = _slot % 2 * 2 - 1;
        var hop = Math.Abs(Math.Sin(2 * Math.PI * way));
        Ball.Pose(side * 300 * Math.Sin(2 * Math.PI * way), -260 * way.Swing(0, 1), 1 + 0.3 * hop, side * 720 * way, way.Share(0, 0.1));
        CardsHolder.Pose(y: (_slot - 1 + way) * SlotHeight);
        _timestamp?.Pose(opacity: way.Share(0.92, 1));
        _pastEntry?.SetCardsScale(1 - (1 - PastScale) * way);
        _pastEntry?.SetIconAlpha(1 - (1 - PastScale) * way);
    });

    /// <summary>Speeds up the ball that is on its way, or about to be.</summary>
    public void Hurry() => IsHurried = true;

    async Task Travel(double seconds, CancellationToken token, Action<double> show)
    {
        Ball.IsVisible = true;
        var share = 0.0;
        Show();
        await _frames.Until(() =>
        {
            share = Math.Min(1, share + _frames.Delta * (IsHurried ? Haste : 1) / seconds);
            Show();
            return share >= 1;
        }, token);
        IsHurried = false;

        void Show()
        {
            var way = BallCurve.Ease(share);
            show(way);
            // the end of the half takes the ball's place
            EndMarker.Opacity = way.Share(0.6, 0.9);
            if (EndMarker.IsVisible) Ball.Opacity *= 1 - way.Share(0.5, 0.8);
            Moved?.Invoke(_slot + way);
        }
    }

    T Add<T>(double top) where T : Control, new()
    {
        var part = _instantiator.Instantiate<T>();
        part.Width = KickOff.Width;
        Canvas.SetTop(part, top - _slot * SlotHeight);
        CardsHolder.Children.Add(part);
        return part;
    }
}
