/*
 * Paints a division's crest and gives its two main colours to other code. The place of a division
 * in Metals is its step, and this one number picks the colours, the stars and the feathers. Draw
 * maps a square of 200 units onto the area asked for, then paints wings, shield and stars in that
 * order, each over the last.
 */
using SkiaSharp;

namespace Velmora.Art;

/// <summary>The crests of the divisions: a metal shield that gains a star with each step, and wings from gold on.</summary>
public static class DivisionCrests
{
    private const float Size = 200;

    /// <summary>From the lowest to the highest.</summary>
    private static readonly Metal[] Metals =
    [
        new("Welcome", "#E4EEF9", "#8EA3BD", "#44566F", "#1E7A55"),
        new("Bronze", "#FFD9B8", "#D0854A", "#74391A", "#5A2A14"),
        new("Silver", "#FFFFFF", "#C3CEDD", "#66758C", "#33435F"),
        new("Gold", "#FFF6D0", "#FFC53D", "#A86400", "#6B3F00"),
        new("Elite", "#E6FBFF", "#6FE3FF", "#1B6FB8", "#123C82"),
        new("Prestige", "#FBEBFF", "#C99BFF", "#6429C2", "#35116F"),
    ];

    public static IEnumerable<string> Divisions => Metals.Select(metal => metal.Division);

    /// <summary>An unknown division gets the crest of the lowest.</summary>
    public static void Draw(SKCanvas canvas, SKRect area, string division)
    {
        // The order of Metals is a rule here: Bronze is step 1 and gets one star, Gold is step 3
        // and gets three stars and three feathers a side, Prestige is step 5 and gets five of
        // both.
        int step = StepOf(division);
        Metal metal = Metals[step];
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // Width and height are scaled apart, so an area that isn't square stretches the crest.
        canvas.Scale(area.Width / Size, area.Height / Size);
        DrawWings(canvas, metal, feathers: step < 3 ? 0 : step);
        DrawShield(canvas, metal);
        DrawStars(canvas, metal, step);
        canvas.Restore();
    }

    /// <summary>The colours of the shield's rim and field, for what stands around a crest.</summary>
    public static (string Rim, string Field) ColorsOf(string division) => (Metals[StepOf(division)].Body, Metals[StepOf(division)].Field);

    /// <summary>
    /// FindIndex gives -1 for a name that isn't in the list, and Max turns that into 0. Names must
    /// match exactly, capitals included.
    /// </summary>
    private static int StepOf(string division) => Math.Max(0, Array.FindIndex(Metals, metal => metal.Division == division));

    private static void DrawWings(SKCanvas canvas, Metal metal, int feathers)
    {
        // The lowest feather comes first, so each higher one laps over the one below. With five,
        // the tops run from 122 up to 30.
        for (int i = feathers - 1; i >= 0; i--)
        {
            float tip = 3 + i * 7, top = 30 + i * 23;
            // The inner ends at 70 lie behind the shield, which is painted later.
            SKPath feather = Shape.Polygon(new(tip, top), new(70, top + 26), new(70, top + 48), new(tip + 6, top + 22));
            // The second side is the first mirrored about the middle, x = 100.
            foreach (SKPath side in new[] { feather, feather.Moved(SKMatrix.CreateScale(-1, 1, Size / 2, 0)) })
            {
                canvas.Fill(side.Moved(SKMatrix.CreateTranslation(0, 2)), SKColors.Black.Fade(0.4f), 1.5f);
                canvas.Fill(side, Drawing.Gradient(top, top + 44, Tone.Hex(metal.Light), Tone.Hex(metal.Body), Tone.Hex(metal.Shade)));
            }
        }
    }

    private static void DrawShield(SKCanvas canvas, Metal metal)
    {
        SKPath rim = Shape.Svg("M100 8 L164 32 V108 C164 146 134 174 100 192 C66 174 36 146 36 108 V32 Z");
        // Shrinking the outline around (100, 98) leaves a metal rim about 11 units wide at the
        // sides.
        SKPath field = rim.Moved(SKMatrix.CreateScale(0.83f, 0.86f, 100, 98));
        canvas.Fill(rim.Moved(SKMatrix.CreateTranslation(0, 3)), SKColors.Black.Fade(0.5f), 2);
        canvas.Fill(rim, metal.Sheen(new(36, 8), new(164, 192)));
        canvas.Within(rim, () => canvas.Fill(Shape.Box(100, 0, 100, Size), SKColors.Black.Fade(0.16f)));
        canvas.Fill(field, Drawing.Glow(84, 66, 130, Tone.Hex(metal.Field).Lighter(0.18f), Tone.Hex(metal.Field), Tone.Hex(metal.Field).Darker(0.65f)));
        canvas.Within(field, () =>
        {
            canvas.Fill(Shape.Polygon(new(30, 0), new(124, 0), new(76, 200), new(30, 200)), SKColors.White.Fade(0.07f));
            // The clip cuts off the outer half of this line, so it reads as a shadow inside the
            // rim.
            canvas.Line(field, SKColors.Black.Fade(0.55f), 5, 2);
        });
        SKPath beams = Shape.Svg("M64 78 H85 L100 126 L115 78 H136 L108 156 H92 Z");
        canvas.Fill(beams.Moved(SKMatrix.CreateTranslation(1, 3)), SKColors.Black.Fade(0.5f), 2);
        canvas.Fill(beams, metal.Sheen(new(64, 78), new(136, 170)));
    }

    private static void DrawStars(SKCanvas canvas, Metal metal, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // Counts from the middle of the row: three stars give -1, 0 and 1, four give -1.5 to
            // 1.5. Outer stars hang 5 units lower per step.
            float offset = i - (count - 1) / 2f;
            // More than three stars are smaller and closer, so that the row stays within the
            // field: five have their middles from 63 to 137.
            canvas.Fill(Shape.Star(100 + offset * (count > 3 ? 18.5f : 25), 52 + Math.Abs(offset) * 5, count > 3 ? 9 : 12, inner: 0.45f), Tone.Hex(metal.Light));
        }
    }

    private sealed record Metal(string Division, string Light, string Body, string Shade, string Field)
    {
        /// <summary>
        /// Light and body alternate, which gives the metal bands of shine instead of one even fade.
        /// </summary>
        public SKShader Sheen(SKPoint from, SKPoint to) =>
            Drawing.Gradient(from, to, Tone.Hex(Light), Tone.Hex(Body), Tone.Hex(Light), Tone.Hex(Body), Tone.Hex(Shade));
    }
}
