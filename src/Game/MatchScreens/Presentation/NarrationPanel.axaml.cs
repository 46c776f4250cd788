using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The commentary. It comes in large under the ball, and then makes way for the cards and stays above them.</summary>
public partial class NarrationPanel : UserControl
{
    const double Length = 0.3;

    /// <summary>From its place above the cards to where it is read.</summary>
    const double Drop = 860;

    /// <summary>The line's width: at rest it is made smaller as a whole, and has room for more words.</summary>
    const double ReadingWidth = 1240, RestingWidth = 1900;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _track = new();

    public NarrationPanel() => InitializeComponent();

    public void PlayIntro(string line)
    {
        Line.Text = line;
        SetWidth(ReadingWidth);
        Plate.Opacity = 1;
        Play(way => this.Pose(y: Drop + 80 * (1 - way), opacity: way));
    }

    /// <summary>The words break anew while nobody sees them.</summary>
    public void PlayOutro() => Play(way =>
    {
        SetWidth(way < 0.5 ? ReadingWidth : RestingWidth);
        this.Pose(y: Drop * (1 - way), scale: way < 0.5 ? 1 : double.Lerp(RestingWidth / ReadingWidth, 1, way), opacity: Math.Abs(2 * way - 1));
        Plate.Opacity = 1 - way;
    });

    public void FadeOut()
    {
        var from = Opacity;
        Play(way => Opacity = from * (1 - way), () => Line.Text = "");
    }

    /// <summary>In another room the lines are made even anew.</summary>
    void SetWidth(double width)
    {
        if (Room.Width == width) return;
        Room.Width = width;
        Line.ClearValue(MaxWidthProperty);
    }

    void Play(Action<double> show, Action? end = null) =>
        _track.Play(this, token => _frames.PlayClip(Length, time => show(time.Arrive(0, Length)), token, (Length, () => end?.Invoke())));
}
