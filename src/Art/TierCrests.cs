using SkiaSharp;

namespace Velmora.Art;

/// <summary>The crests of the leagues: the flag in a hexagon, whose metal gets finer with each tier.</summary>
public static class TierCrests
{
    private const float Size = 200, Middle = Size / 2;

    /// <summary>Light, body and shade. The first is that of the league itself, without a tier.</summary>
    private static readonly string[][] Metals =
    [
        ["#FFFFFF", "#DCE5F2", "#7F90AD"],
        ["#FFD9B8", "#D0854A", "#74391A"],
        ["#FFFFFF", "#C3CEDD", "#66758C"],
        ["#FFF6D0", "#FFC53D", "#A86400"],
        ["#E6FBFF", "#6FE3FF", "#1B6FB8"],
        ["#FBEBFF", "#C99BFF", "#6429C2"],
    ];

    /// <param name="tier">From 1 on the crest has an empty plate for the number, around <see cref="Plate"/>.</param>
    public static void Draw(SKCanvas canvas, SKRect area, string countryCode, int tier)
    {
        SKColor[] metal = [.. Metals[Math.Clamp(tier, 0, Metals.Length - 1)].Select(Tone.Hex)];
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / Size, area.Height / Size);
        DrawRim(canvas, Hexagon(Middle - 2, 95), metal);
        DrawField(canvas, Hexagon(Middle - 2, 80), countryCode);
        if (tier > 0)
        {
            DrawRim(canvas, Hexagon(Plate.Y * Size, 46), metal);
            canvas.Fill(Hexagon(Plate.Y * Size, 38), Drawing.Gradient(110, 190, Tone.Hex("#24335F"), Tone.Hex("#0A0F1F")));
        }
        canvas.Restore();
    }

    /// <summary>The middle of the number's plate, in shares of the crest's size.</summary>
    public static SKPoint Plate => new(0.5f, 0.745f);

    private static SKPath Hexagon(float y, float radius) => Shape.Polygon([.. Enumerable.Range(0, 6).Select(corner => Shape.Polar(Middle, y, radius, corner * 60 - 90))]);

    private static void DrawRim(SKCanvas canvas, SKPath rim, SKColor[] metal)
    {
        SKRect box = rim.Bounds;
        canvas.Fill(rim.Moved(SKMatrix.CreateTranslation(0, 2)), SKColors.Black.Fade(0.55f), 2);
        canvas.Fill(rim, Drawing.Gradient(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Bottom), metal[0], metal[1], metal[0], metal[1], metal[2]));
        canvas.Within(rim, () => canvas.Fill(Shape.Box(Middle, 0, Middle, Size), SKColors.Black.Fade(0.16f)));
    }

    private static void DrawField(SKCanvas canvas, SKPath field, string countryCode) => canvas.Within(field, () =>
    {
        canvas.Fill(field, Drawing.Glow(84, 66, 130, Tone.Hex("#2F4274"), Tone.Hex("#0A0F1F")));
        if (Flags.Knows(countryCode)) Flags.Draw(canvas, SKRect.Create(10, 18, 180, 160), countryCode, corner: 0);
        canvas.Line(field, SKColors.Black.Fade(0.55f), 5, 2);
    });
}
