/*
 * Draws a pack in three layers, the whole picture and its two halves, and moves them by shares
 * that the caller passes in. Show and SetLight set the pictures and the colour, Tear follows the
 * rip, then ThrowTop and Dim finish it. These last two begin at the values that Tear(1) leaves
 * behind, so a full tear has to come first.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>A pack that tears from left to right, its top lifting behind the tear.</summary>
public partial class FoilPack : Canvas
{
    // the line along which the picture's halves meet
    static readonly Point TearStart = new(20, 254), TearEnd = new(940, 208);

    readonly RotateTransform _lift = new();
    readonly TranslateTransform _flight = new();
    readonly RectangleGeometry _stillWhole = new();
    readonly RectangleGeometry _loose = new();
    readonly LinearGradientBrush _beam = new() { StartPoint = new(0, 1, RelativeUnit.Relative), EndPoint = new(0, 0, RelativeUnit.Relative) };

    public FoilPack()
    {
        InitializeComponent();
        // The turning point is set in pixels from the top left corner; with Avalonia's default
        // origin, the centre, it would be shifted.
        UpperHalf.RenderTransformOrigin = RelativePoint.TopLeft;
        // The turn comes before the flight, so the angle doesn't bend the path on which the top
        // flies off.
        UpperHalf.RenderTransform = new TransformGroup { Children = { _lift, _flight } };
        UpperHalf.Clip = _loose;
        Whole.Clip = _stillWhole;
        Beam.Fill = _beam;
        Tear(0);
    }

    /// <summary>How far it is torn, from 0 to 1.</summary>
    public double Torn { get; private set; }

    /// <summary>Where the foil is giving way.</summary>
    public Point TearPoint => TearStart + (TearEnd - TearStart) * Torn;

    public void Show(PackOpeningVisualsEntry visuals)
    {
        Whole.Source = visuals.Texture.Image;
        UpperHalf.Source = visuals.PackTop.Image;
        LowerHalf.Source = visuals.PackBottom.Image;
        Sticker.Source = visuals.LeaguePackStickerTexture?.Image;
    }

    public void SetLight(Color color)
    {
        // The far end keeps the same colour with no opacity, so the beam fades without changing
        // its hue.
        _beam.GradientStops = [new(color, 0), new(new Color(0, color.R, color.G, color.B), 1)];
        Gleam.Fill = CardLook.Shine(color);
    }

    public void Tear(double share)
    {
        Torn = share;
        var at = TearPoint;
        // The whole picture remains only to the right of the tear, and the loose top shows up to
        // 60 beyond it. At a share of 0.5 the tear is at (480, 231), the whole begins at 480, the
        // top ends at 540 and is lifted by 8 degrees.
        _stillWhole.Rect = new Rect(share > 0 ? at.X : 0, 0, Width, Height);
        _loose.Rect = new Rect(0, 0, share < 1 ? at.X + 60 : Width, Height);
        (_lift.CenterX, _lift.CenterY, _lift.Angle) = (at.X, at.Y, 16 * share);
        SetLeft(Gleam, at.X - Gleam.Width / 2);
        SetTop(Gleam, at.Y - Gleam.Height / 2);
        Gleam.Opacity = Math.Min(1, 6 * share);
        _beam.Opacity = 0.8 * share * share;
        Whole.IsVisible = share < 1;
        UpperHalf.IsVisible = LowerHalf.IsVisible = share > 0;
    }

    /// <summary>The torn top flies off.</summary>
    public void ThrowTop(double share)
    {
        (_flight.X, _flight.Y) = (900 * share, -1300 * share + 500 * share * share);
        // Goes on from the 16 degrees of a finished tear and ends at 86, still around the last
        // tear point.
        _lift.Angle = 16 + 70 * share;
        UpperHalf.Opacity = 1 - share.Share(0.6, 1);
        Gleam.Opacity = 1 - share;
    }

    /// <summary>The light goes with the cards.</summary>
    public void Dim(double share) => _beam.Opacity = 0.8 * (1 - share);
}
