/*
 * Paints a night map into a rectangle of a canvas. Draw lays down a backdrop and a grid, then
 * projects each outline from degrees to map units for DrawLand, which tints the land and sets
 * lamps on a staggered lattice inside it. One Dice goes through the lands in order and decides
 * which lamps are lit.
 */
using SkiaSharp;

namespace Velmora.Art;

/// <summary>The world at night, as a board of lamps: coasts are only hinted at, and here and there a ground has its lights on.</summary>
public static class WorldMap
{
    /// <summary>The side of the square in which places on the map are given.</summary>
    public const float Size = 2560;

    private const float Step = 15;

    /// <summary>Outlines as "east north" in degrees.</summary>
    private static readonly string[] Lands =
    [
        "-165 62, -155 71, -125 70, -95 70, -82 68, -94 60, -82 52, -77 62, -65 60, -55 51, -67 44, -76 36, -81 31, -80 25, -85 30, -97 28, -96 19, -87 21, -84 12, -77 8, -86 11, -105 19, -117 32, -124 41, -125 50, -140 60, -160 56",
        "-44 60, -24 70, -20 79, -62 79, -54 70",
        "-77 8, -70 12, -52 5, -35 -6, -41 -22, -57 -37, -67 -54, -75 -50, -71 -19, -81 -5",
        "-10 36, -10 44, -1 44, -5 49, 4 52, 9 57, 12 54, 22 55, 28 61, 21 61, 24 66, 17 62, 18 59, 13 55, 10 59, 5 58, 5 62, 15 69, 28 71, 44 67, 70 71, 104 77, 140 72, 178 69, 177 63, 158 51, 156 61, 138 56, 140 48, 127 35, 119 39, 122 29, 108 20, 108 10, 100 13, 103 1, 92 22, 78 8, 70 22, 50 29, 59 22, 44 12, 34 29, 36 36, 27 37, 30 41, 41 41, 33 47, 27 41, 22 37, 14 46, 13 44, 19 40, 16 37, 9 44, 3 43, -2 36",
        "-6 50, 2 51, -2 56, -2 59, -7 58, -3 54", "-11 51, -6 52, -6 55, -10 55", "-24 64, -15 63, -14 66, -23 66",
        "-6 35, 10 36, 19 30, 32 31, 43 11, 51 12, 39 -5, 40 -15, 28 -34, 19 -35, 12 -17, 9 4, -8 4, -17 14, -15 26", "44 -25, 48 -25, 50 -13, 44 -17",
        "130 31, 141 35, 145 44, 140 44, 137 38", "96 5, 106 -7, 120 -9, 119 6, 108 1", "131 -1, 150 -10, 138 -8",
        "114 -22, 131 -12, 143 -11, 154 -27, 147 -39, 132 -32, 115 -35", "167 -46, 174 -36, 178 -38, 171 -46",
    ];

    public static void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        // Moving comes before scaling, so the offset counts in the canvas's own units. An area 512
        // wide gives a scale of 0.2.
        canvas.Translate(area.Left, area.Top);
        canvas.Scale(area.Width / Size, area.Height / Size);
        canvas.Fill(Shape.Box(0, 0, Size, Size), Drawing.Glow(1000, 900, 1700, Tone.Hex("#16275A"), Tone.Hex("#0C1533"), Tone.Hex("#070C1C")));
        for (float line = 160; line < Size; line += 160)
        {
            canvas.Line(Shape.Polygon(new(line, 0), new(line, Size)), SKColors.White.Fade(0.04f), 2);
            canvas.Line(Shape.Polygon(new(0, line), new(Size, line)), SKColors.White.Fade(0.04f), 2);
        }
        var dice = new Dice("world");
        foreach (string outline in Lands) DrawLand(canvas, Shape.Polygon([.. Shape.Points(outline).Select(Project)]), dice);
        canvas.Restore();
    }

    /// <summary>
    /// Mercator, with 10 east at x 1180 and the equator at y 1230. 60 north gives 1230 - 465 *
    /// 1.317, about 618. Towards the poles the result grows without bound.
    /// </summary>
    private static SKPoint Project(SKPoint degrees) => new(1180 + 6.5f * (degrees.X - 10), 1230 - 465 * MathF.Asinh(MathF.Tan(float.DegreesToRadians(degrees.Y))));

    private static void DrawLand(SKCanvas canvas, SKPath land, Dice dice)
    {
        canvas.Fill(land, Tone.Hex("#2B5FC4").Fade(0.3f), 14);
        SKRect box = land.Bounds;
        for (int row = (int)(box.Top / Step); row * Step < box.Bottom; row++)
        {
            // Odd rows shift by half a step. The lattice hangs on the map, not on the land: a box
            // from x 100 starts at 90 in even rows and at 97.5 in odd ones, and Contains drops the
            // points outside.
            for (float x = ((int)(box.Left / Step) + row % 2 * 0.5f) * Step; x < box.Right; x += Step)
            {
                if (land.Contains(x, row * Step)) DrawLamp(canvas, x, row * Step, dice);
            }
        }
    }

    private static void DrawLamp(SKCanvas canvas, float x, float y, Dice dice)
    {
        bool isLit = dice.Chance(0.035f);
        if (isLit) canvas.Fill(Shape.Circle(x, y, 22), Drawing.Glow(x, y, 22, Tone.Hex("#FFD23F").Fade(0.55f), SKColors.Transparent));
        // Comes after the halo, to lie on top of it. Only an unlit lamp asks the dice a second
        // time.
        canvas.Fill(Shape.Circle(x, y, 5), isLit ? Tone.Hex("#FFF1C4") : Tone.Hex("#6FA8FF").Fade(dice.Between(0.4f, 0.75f)));
    }
}
