/*
 * Carries the best card from its place on the pitch to the anchor of this panel, while shade, rays
 * and banner follow the same clip. Crown makes the card and starts the clip; Clear stops it,
 * releases the card and hides the panel, ready for another Crown.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.MatchScreens;

/// <summary>The best card of a match rises from its place into the light.</summary>
public partial class PlayerOfTheMatchPanel : Panel
{
    const double Rise = 0.45, Length = 2.4;

    [Inject] readonly Frames _frames = null!;

    readonly ClipTrack _track = new();

    public PlayerOfTheMatchPanel() => InitializeComponent();

    /// <param name="from">The middle of its card on the pitch.</param>
    public void Crown(UserFootballer star, Point from)
    {
        var card = Anchor.CreateCard(star, GameConstants.Cards.BEAUTY_CARD, showCollectionIcon: true);
        IsVisible = true;
        // The anchor needs its place in the layout now that the panel is visible; the way is
        // measured from it in the next step.
        UpdateLayout();
        var way = from - Anchor.Bounds.Center;
        _track.Play(this, stop => _frames.PlayClip(Length, Show, stop, (Rise, card.StartCardShineAnim)));

        void Show(double time)
        {
            // Goes from 1 to 0, so the card starts at its place on the pitch and reaches the
            // anchor after 0.45 seconds.
            var rest = 1 - time.Arrive(0, Rise);
            Shade.Opacity = time.Share(0, 0.3);
            Anchor.Pose(way.X * rest, way.Y * rest, scale: 0.3 + 0.7 * time.Land(0, Rise));
            Rays.Pose(scale: time.Arrive(0.15, 0.8), angle: Sunburst.Period * time.Arrive(0, Length));
            Banner.Slide(time.Arrive(0.2, 0.55) - 1);
        }
    }

    public void Clear()
    {
        _track.Stop();
        Anchor.ReleaseCard();
        IsVisible = false;
    }
}
