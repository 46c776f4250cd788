using Avalonia.Controls;

namespace Velmora.Game.MatchScreens;

/// <summary>The minute of a moment, in a ring that tells how much of the match is played.</summary>
public partial class ShortMatchExperienceEventTimestampPanel : UserControl
{
    public ShortMatchExperienceEventTimestampPanel() => InitializeComponent();

    public void SetText(string text) => Minute.Text = text;

    public void SetFillAmount(float share) => Fill.SweepAngle = 360 * Math.Clamp(share, 0, 1);

    public void PlayComplete() => Badge.Classes.Add("complete");
}
