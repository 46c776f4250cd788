using Avalonia;
using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>A ring that answers a press where it fell. It covers the same area as the skip area.</summary>
public partial class ShortMatchExperienceSkipFeedbackUI : Canvas
{
    const double Length = 0.4;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _track = new();

    public ShortMatchExperienceSkipFeedbackUI() => InitializeComponent();

    public void Tap(Point place) => _track.Play(this, token => _frames.PlayClip(
        Length, time => Ring.Pose(place.X, place.Y, 0.5 + 0.7 * time.Arrive(0, Length), opacity: 1 - time.Share(0.15, Length)), token));
}
