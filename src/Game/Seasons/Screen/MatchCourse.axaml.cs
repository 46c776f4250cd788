using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.UI;

namespace Velmora.Game.Seasons;

/// <summary>A match from whistle to whistle: the league's ball rolls through its minutes, and each goal stays where it fell, the player's above the line.</summary>
public partial class MatchCourse : UserControl
{
    const double Length = 1152, FullTime = 90, Circumference = 84 * Math.PI;

    readonly ScaleTransform _played = new(0, 1);
    double _minute;

    public MatchCourse()
    {
        InitializeComponent();
        Played.RenderTransform = _played;
    }

    /// <summary>The ball lies at the start of the next match.</summary>
    public Task Begin(SeasonReel reel)
    {
        Goals.Children.Clear();
        ShowMinute(0);
        return reel.Play(1.3, time => this.Pose(y: 60 * (1 - time.Arrive(0.9, 1.3)), opacity: time.Share(0.9, 1.2)));
    }

    public async Task ShowGoal(int minute, bool isOwn, SeasonReel reel)
    {
        var mark = new Border { Classes = { "goal" }, Child = new PathIcon() };
        mark.Classes.Set("own", isOwn);
        Canvas.SetLeft(mark, PlaceOf(minute) - 36);
        Goals.Children.Add(mark);
        var start = _minute;
        await reel.Play(0.9, time =>
        {
            ShowMinute(start + (minute - start) * time.Arrive(0, 0.5));
            mark.Pose(scale: time.Land(0.4, 0.9), opacity: time.Share(0.4, 0.5));
        });
    }

    /// <summary>No more goals.</summary>
    public Task End(double seconds, SeasonReel reel)
    {
        var start = _minute;
        return reel.Play(seconds, time => ShowMinute(start + (FullTime - start) * time.Share(0, seconds)));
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
