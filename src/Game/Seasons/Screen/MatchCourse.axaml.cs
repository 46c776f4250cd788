using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>A match from whistle to whistle: the league's ball rolls through its minutes, and each goal stays where it fell, the player's above the line.</summary>
public partial class MatchCourse : UserControl
{
    public const int FullTime = 90;

    const double Length = 1152, Circumference = 84 * Math.PI;

    readonly ScaleTransform _played = new(0, 1);
    double _minute;

    public MatchCourse()
    {
        InitializeComponent();
        Played.RenderTransform = _played;
    }

    /// <summary>The ball has rolled on to this minute.</summary>
    public event Action<int>? MinutePlayed;

    /// <summary>The ball lies at the start of the next match.</summary>
    public Task Begin(SeasonReel reel)
    {
        Goals.Children.Clear();
        ShowMinute(0);
        return reel.Play(1.3, time => this.Pose(y: 60 * (1 - time.Arrive(0.9, 1.3)), opacity: time.Share(0.9, 1.2)));
    }

    public Task RollTo(int minute, double seconds, SeasonReel reel)
    {
        var start = _minute;
        return reel.Play(seconds, time =>
        {
            ShowMinute(start + (minute - start) * time.Share(0, seconds));
            MinutePlayed?.Invoke((int)_minute);
        });
    }

    /// <summary>Where the ball is.</summary>
    public Task ShowGoal(bool isOwn, SeasonReel reel)
    {
        var mark = new Border { Classes = { "goal" }, Child = new PathIcon() };
        mark.Classes.Set("own", isOwn);
        Canvas.SetLeft(mark, PlaceOf(_minute) - 36);
        Goals.Children.Add(mark);
        return reel.Play(0.5, time => mark.Pose(scale: time.Land(0, 0.5), opacity: time.Share(0, 0.1)));
    }

    /// <summary>The result takes its place.</summary>
    public Task Leave(SeasonReel reel) => reel.Play(0.2, time => Opacity = 1 - time.Share(0, 0.2));

    static double PlaceOf(double minute) => Length * Math.Min(1, minute / FullTime);

    void ShowMinute(double minute)
    {
        _minute = minute;
        var place = PlaceOf(minute);
        _played.ScaleX = place / Length;
        Light.Pose(x: place);
        Ball.Pose(x: place, angle: 360 * place / Circumference);
    }
}
