/*
 * Draws up to three footballers as overlapping cards and returns the picture as PNG bytes. Png
 * pairs each player with a place from Places, sets the canvas for that place and lets DrawCard
 * paint around the card's own middle, (0, 0). The canvas state is saved and restored for each
 * card, so one card's turn and size don't reach the next.
 */
using SkiaSharp;

namespace Velmora.Art;

/// <summary>Three footballers on cards that are held like a hand, the first in front. For stories: the cards carry no numbers.</summary>
public static class CardFans
{
    private const int Width = 1200, Height = 900;

    private static readonly SKPath Card = Shape.Polygon(Shape.Points("-240 -340, 170 -340, 240 -270, 240 340, -170 340, -240 270"));

    private static readonly (float Across, float Turn, float Size, string Light, string Deep)[] Places =
    [
        (0, 0, 1.1f, "#FFE9A0", "#C98200"),
        (-360, -10, 0.8f, "#C9A6FF", "#43208F"),
        (360, 10, 0.8f, "#8CCBFF", "#12479B"),
    ];

    public static byte[] Png(IReadOnlyList<Footballer> players)
    {
        using SKImage image = Drawing.Render(Width, Height, canvas =>
        {
            // Zip stops at the shorter list, so a fourth player is left out and an empty list
            // draws no card. Reverse paints the first player last, on top.
            foreach (var (player, place) in players.Zip(Places).Reverse())
            {
                canvas.Save();
                // A card turned by 10 degrees sits 50 lower than the front one.
                canvas.Translate(Width / 2 + place.Across, Height / 2 + Math.Abs(place.Turn) * 5);
                canvas.RotateDegrees(place.Turn);
                canvas.Scale(place.Size);
                DrawCard(canvas, player, Tone.Hex(place.Light), Tone.Hex(place.Deep));
                canvas.Restore();
            }
        });
        return Drawing.Png(image);
    }

    private static void DrawCard(SKCanvas canvas, Footballer player, SKColor light, SKColor deep)
    {
        using SKImage portrait = Portraits.Draw(player, 640);
        canvas.Fill(Card, SKColors.Black.Fade(0.6f), blur: 18);
        canvas.Within(Card, () =>
        {
            canvas.Fill(Card, Drawing.Glow(0, -120, 460, light, deep));
            canvas.Fill(Shape.Star(0, -120, 900, tips: 18, inner: 0.12f), SKColors.White.Fade(0.16f));
            // The portrait is wider than the card, 540 against 480, so the clip trims its sides.
            // The slanted strip painted next hides its lower edge.
            canvas.DrawImage(portrait, SKRect.Create(-270, -310, 540, 540), new SKSamplingOptions(SKFilterMode.Linear));
            canvas.Fill(Shape.Polygon(Shape.Points("-240 210, 240 160, 240 340, -240 340")), Drawing.Gradient(160, 340, deep.Darker(0.5f), deep.Darker(0.85f)));
            canvas.Line(Shape.Polygon(Shape.Points("-240 210, 240 160")), light, 8);
            if (player.Country != null) Flags.Draw(canvas, SKRect.Create(-60, 222, 120, 80), player.Country);
        });
        canvas.Line(Card, Drawing.Gradient(-340, 340, light, deep), 14);
    }
}
