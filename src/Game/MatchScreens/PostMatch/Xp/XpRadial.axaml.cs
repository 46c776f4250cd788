using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The ring in which a match's XP gathers, and from which it goes to the cards.</summary>
public partial class XpRadial : Panel
{
    const double PopLength = 0.35;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _pop = new();

    public XpRadial() => InitializeComponent();

    /// <param name="fill">From 0 to 1.</param>
    public void Show(int xp, double fill)
    {
        Amount.Text = xp.ToString();
        Ring.SweepAngle = 360 * Math.Clamp(fill, 0, 1);
        Ring.IsVisible = fill > 0;
    }

    public void Pop() => _pop.Play(this, stop => _frames.PlayClip(PopLength, time => Total.Pose(scale: 1 + 0.22 * time.Swing(0, PopLength)), stop));
}
