/*
 * Paints the guide as two images, Body and Head, which share one coordinate square and fit
 * together when both are made at the same size. Each goes through Draw, which scales the canvas,
 * and then paints from back to front, so the order of calls decides what covers what. Parts that
 * are alike left and right are painted once and mirrored by BothSides about x = 256. Parts on
 * which the light must fall from one side are painted without it. A GuideFace changes only brows,
 * eyes and mouth.
 */
using SkiaSharp;

namespace Velmora.Art;

/// <summary>
/// Head reads this in three places: Brow, Eye and Mouth. A new value without a case of its own gets
/// open eyes, level brows and the smiling mouth.
/// </summary>
public enum GuideFace
{
    Smiling,
    /// <summary>
    /// Differs from Smiling in the eyes alone, since Mouth has no case for it. Swapping the two
    /// images therefore looks like a blink.
    /// </summary>
    Blinking,

    /// <summary>The mouth wide, the brows up.</summary>
    Speaking,

    /// <summary>Between two syllables.</summary>
    Murmuring,
}

/// <summary>
/// Brisa, the guide: a scout in a track jacket and a copper head wrap. Body and head are drawn apart on the portraits' square, so that the head can
/// move. Light falls from the upper left, as on the footballers.
/// </summary>
public static class Guide
{
    private static readonly SKColor Skin = Tone.Hex("#96593A"), Lit = Tone.Hex("#B87850"), Shade = Tone.Hex("#6F3A26"), Ink = Tone.Hex("#24120E");
    private static readonly SKColor Copper = Tone.Hex("#E8702A"), Gold = Tone.Hex("#FFD23F"), Jacket = Tone.Hex("#12806B"), Cream = Tone.Hex("#FFF6E6"), Lips = Tone.Hex("#8E3038");

    /// <summary>
    /// The neck starts at y = 310 while the chin of Head ends at 364. This overlap lets the head
    /// move a little without opening a gap.
    /// </summary>
    public static SKImage Body(int size) => Draw(size, canvas =>
    {
        // The inside of the collar at the back, painted first because the neck stands in front of
        // it.
        canvas.Fill(Shape.Svg("M196,372 Q256,346 316,372 L322,420 H190 Z"), Jacket.Darker(0.5f));
        SKPath neck = Shape.Svg("M218,310 H294 Q292,372 304,398 L256,462 L208,398 Q220,372 218,310 Z");
        canvas.Fill(neck, Drawing.Gradient(new SKPoint(210, 0), new SKPoint(300, 0), Skin, Shade));
        canvas.Within(neck, () => canvas.Fill(Shape.Circle(262, 316, 66), Ink.Fade(0.4f), blur: 5));
        canvas.Fill(Shape.Svg("M206,404 Q256,444 306,404 L300,512 H212 Z"), Drawing.Gradient(410, 500, Cream, Cream.Darker(0.18f)));
        TrackJacket(canvas);
        Whistle(canvas);
    });

    /// <summary>
    /// The knot and the ears come before the face, which covers their inner edges. The wrap comes
    /// last, over forehead and temples.
    /// </summary>
    public static SKImage Head(GuideFace face, int size) => Draw(size, canvas =>
    {
        Knot(canvas);
        BothSides(canvas, () => Ear(canvas));
        Face(canvas);
        BothSides(canvas, () => Brow(canvas, raised: face == GuideFace.Speaking ? 4 : 0));
        Eye(canvas, -1, face == GuideFace.Blinking);
        Eye(canvas, 1, face == GuideFace.Blinking);
        Nose(canvas);
        Mouth(canvas, face);
        Wrap(canvas);
    });

    /// <summary>
    /// What the callers draw is in units of the portraits' square, whatever the size in pixels.
    /// </summary>
    private static SKImage Draw(int size, Action<SKCanvas> draw) => Drawing.Render(size, size, canvas =>
    {
        canvas.Scale(size / Portraits.Stage);
        draw(canvas);
    });

    /// <summary>
    /// Runs the action twice, the second time with x turned into 512 - x. Light and shadow are
    /// mirrored too, so an action should shade from top to bottom only. It must also leave the
    /// canvas as it found it.
    /// </summary>
    private static void BothSides(SKCanvas canvas, Action draw)
    {
        draw();
        canvas.Save();
        canvas.Scale(-1, 1, 256, 0);
        draw();
        canvas.Restore();
    }

    private static void TrackJacket(SKCanvas canvas)
    {
        BothSides(canvas, () =>
        {
            // The half ends exactly at x = 256, where its mirror image begins.
            SKPath half = Shape.Svg("M204,392 C170,410 118,416 92,440 C70,460 62,490 58,512 H256 V492 Q222,452 204,392 Z");
            canvas.Fill(half, Drawing.Gradient(396, 512, Jacket.Lighter(0.14f), Jacket, Jacket.Darker(0.25f)));
            canvas.Within(half, () =>
            {
                canvas.Line(Shape.Svg("M200,408 C164,424 124,428 102,450 C84,468 78,492 74,516"), Gold, 9);
                canvas.Line(Shape.Svg("M140,468 Q134,490 136,516"), Jacket.Darker(0.5f).Fade(0.6f), 5, blur: 2);
                canvas.Line(Shape.Svg("M182,420 Q210,466 252,498"), Ink.Fade(0.45f), 12, blur: 5);
            });
            SKPath collar = Shape.Svg("M204,364 Q212,430 256,490 Q204,462 176,412 Q186,380 204,364 Z");
            canvas.Fill(collar, Drawing.Gradient(364, 490, Jacket.Lighter(0.24f), Jacket));
            canvas.Line(Shape.Svg("M204,365 Q212,430 256,490 V512"), Gold, 4);
        });
        // Outside BothSides, so the star is on one breast only.
        canvas.Fill(Shape.Star(346, 474, 17, inner: 0.48f), Gold);
    }

    private static void Whistle(SKCanvas canvas)
    {
        canvas.Line(Shape.Svg("M218,392 Q226,440 254,462 Q286,440 294,392"), Copper, 5);
        SKPath whistle = Shape.Svg("M248,462 H290 V474 H270 A17,17 0 1 1 248,462 Z");
        canvas.Fill(whistle.Moved(SKMatrix.CreateTranslation(2, 4)), Ink.Fade(0.5f), blur: 3);
        canvas.Fill(whistle, Drawing.Gradient(460, 496, SKColors.White, Tone.Hex("#8EA3BD")));
        canvas.Fill(Shape.Circle(253, 479, 5), Tone.Hex("#55668A"));
    }

    private static void Ear(SKCanvas canvas)
    {
        canvas.Fill(Shape.Svg("M170,226 C146,206 136,232 146,258 C152,276 164,284 174,278 Z"), Skin);
        canvas.Line(Shape.Svg("M160,234 Q150,236 157,258"), Shade.Darker(0.2f), 4);
        // The face is painted later and hides the inner edge of the ring, so that it seems to hang
        // behind the jaw.
        canvas.Line(Shape.Circle(155, 300, 24), Drawing.Gradient(274, 326, Gold.Lighter(0.5f), Gold, Gold.Darker(0.25f)), 6.5f);
    }

    private static void Face(SKCanvas canvas)
    {
        SKPath face = Shape.Svg("M256,116 C318,116 350,160 350,224 C350,262 348,290 330,318 C312,346 284,364 256,364 C228,364 200,346 182,318 C164,290 162,262 162,224 C162,160 194,116 256,116 Z");
        canvas.Fill(face, Drawing.Gradient(new SKPoint(176, 190), new SKPoint(350, 300), Lit, Skin.Mix(Lit, 0.4f), Skin));
        canvas.Within(face, () =>
        {
            // The side away from the light. It isn't mirrored, and it runs past the cheek because
            // the clip trims it.
            canvas.Fill(Shape.Svg("M326,150 C340,200 330,230 334,262 C330,310 296,350 250,368 H370 V150 Z"), Shade.Fade(0.6f), blur: 5);
            BothSides(canvas, () =>
            {
                canvas.Fill(Shape.Circle(200, 274, 22), Tone.Hex("#E8604C").Fade(0.3f), blur: 10);
                canvas.Fill(Shape.Circle(202, 266, 10), Cream.Fade(0.16f), blur: 6);
                canvas.Line(Shape.Svg("M214,288 Q203,296 205,308"), Shade.Darker(0.15f).Fade(0.55f), 2.6f, blur: 0.8f);
            });
            // The shadow that the wrap casts on the forehead. Wrap itself is painted after the
            // face.
            canvas.Line(Shape.Svg("M160,214 Q200,150 256,150 Q312,150 352,214"), Ink.Fade(0.4f), 16, blur: 6);
            canvas.Line(face, Drawing.Gradient(230, 364, Cream.Fade(0), Tone.Hex("#FFE2A8").Fade(0.4f), Cream.Fade(0)), 6);
        });
    }

    private static void Brow(SKCanvas canvas, float raised) =>
        canvas.Fill(Shape.Svg("M238,205 C226,193 200,190 185,207 C202,198 222,202 236,211 Q240,209 238,205 Z").Moved(SKMatrix.CreateTranslation(0, -raised)), Ink);

    /// <summary>
    /// The side is -1 for the eye on the left of the picture and 1 for the one on the right.
    /// </summary>
    private static void Eye(SKCanvas canvas, int side, bool isShut)
    {
        // Paths are written around the eye's own middle, with positive x pointing away from the
        // nose. For side -1 the middle is at 214, so x = 22 lands at 192.
        SKPath Placed(string outward) => Shape.Svg(outward).Moved(SKMatrix.CreateScaleTranslation(side, 1, 256 + side * 42, 237));
        canvas.Fill(Placed("M-22,2 C-16,-26 18,-26 26,-2 Z"), Shade.Fade(0.5f), blur: 4);
        // A shut eye is its lid line alone, without the white and the iris.
        if (isShut)
        {
            canvas.Line(Placed("M-20,3 C-10,11 12,10 22,1 L28,-3"), Ink, 4.5f);
            return;
        }
        SKPath opening = Placed("M-20,6 C-16,-18 14,-20 22,2 C12,10 -8,10 -20,6 Z");
        canvas.Fill(opening, Cream);
        canvas.Within(opening, () =>
        {
            // The iris is placed by hand and not through Placed, so both eyes have their glint on
            // the same side, towards the light.
            float x = 256 + side * 41;
            canvas.Fill(Shape.Circle(x, 235, 12.5f), Drawing.Gradient(226, 247, Ink, Tone.Hex("#7A421C")));
            canvas.Fill(Shape.Circle(x, 235, 6.5f), Ink.Darker(0.6f));
            canvas.Fill(Shape.Circle(x - 4.5f, 231, 3.4f), SKColors.White);
            canvas.Fill(Shape.Circle(x + 5, 240, 1.5f), SKColors.White.Fade(0.7f));
        });
        // Comes after the clipped iris, so the lid lies over its upper edge.
        canvas.Line(Placed("M-20,6 C-16,-18 14,-20 22,1 L29,-4"), Ink, 4.5f);
        canvas.Line(Placed("M-12,16 Q6,18 22,10"), Shade.Fade(0.55f), 2.4f, blur: 0.8f);
    }

    private static void Nose(SKCanvas canvas)
    {
        canvas.Fill(Shape.Svg("M264,236 Q266,256 278,270 Q278,284 258,286 Q270,268 264,236 Z"), Shade.Fade(0.5f), blur: 3);
        canvas.Line(Shape.Svg("M237,269 Q232,280 244,281 Q256,290 268,281 Q280,280 275,269"), Shade.Darker(0.3f), 3.2f);
        canvas.Fill(Shape.Circle(252, 269, 6), Cream.Fade(0.3f), blur: 3.5f);
    }

    private static void Mouth(SKCanvas canvas, GuideFace face)
    {
        (int half, int depth) = face switch { GuideFace.Speaking => (35, 46), GuideFace.Murmuring => (36, 20), _ => (42, 35) };
        // These numbers are whole on purpose of the path text below: a fraction would be written
        // with the decimal mark of the current culture, and a comma there splits one number into
        // two.
        int left = 256 - half, right = 256 + half;
        // The curve's low point lies three quarters of the way to its control points. Smiling has
        // depth 35, so the controls are at 337 and the opening ends at 328.
        SKPath opening = Shape.Svg($"M{left},301 Q256,312 {right},301 C{right - 12},{302 + depth} {left + 12},{302 + depth} {left},301 Z");
        canvas.Fill(Shape.Svg($"M{left - 4},299 Q238,298 248,296 Q256,300 264,296 Q274,298 {right + 4},299 C{right - 6},{317 + depth} {left + 6},{317 + depth} {left - 4},299 Z"),
            Drawing.Gradient(296, 312 + depth, Lips.Darker(0.15f), Lips.Lighter(0.1f)));
        canvas.Fill(opening, Tone.Hex("#3A1014"));
        canvas.Within(opening, () =>
        {
            // The tongue's top is at 326, so the opening decides how much shows: about 10 units
            // when speaking, a sliver when smiling, nothing when murmuring. The teeth are painted
            // over it.
            canvas.Fill(Shape.Circle(256, 348, 22), Tone.Hex("#D0585C"));
            canvas.Fill(Shape.Svg("M210,296 H302 V306 Q256,332 210,306 Z"), Cream);
        });
        // The shine has to follow the lower lip as the mouth opens. For depth 35 it starts at 333,
        // between the opening's end at 328 and the lip's at 339.
        canvas.Line(Shape.Svg($"M246,{307 + depth * 3 / 4} q10,2 20,0"), Cream.Fade(0.35f), 2.6f, blur: 1);
    }

    private static void Knot(SKCanvas canvas)
    {
        Cloth(canvas, "M286,84 C268,40 284,10 306,6 C326,24 328,56 312,88 Z", Copper.Darker(0.1f));
        Cloth(canvas, "M300,82 C318,38 362,24 390,38 C386,74 352,100 312,102 Z", Copper);
        canvas.Line(Shape.Svg("M316,84 Q342,56 372,48"), Gold, 5);
        canvas.Line(Shape.Svg("M300,70 Q298,44 305,24"), Gold, 5);
    }

    private static void Wrap(SKCanvas canvas)
    {
        // Hair at the temples, painted first so that the cloth covers its upper part.
        BothSides(canvas, () => canvas.Fill(Shape.Svg("M158,196 L190,170 Q172,200 168,236 Q158,222 158,196 Z"), Ink));
        SKPath crown = Cloth(canvas, "M156,200 C124,130 160,52 250,48 C346,44 392,124 356,200 Q256,110 156,200 Z", Copper.Darker(0.12f));
        canvas.Within(crown, () =>
        {
            canvas.Line(Shape.Svg("M140,150 Q190,76 310,62"), Jacket, 16);
            canvas.Line(Shape.Svg("M140,150 Q190,76 310,62"), Gold, 3);
        });
        Fold(canvas, "M358,216 C330,170 280,146 214,140 L236,92 C300,92 356,124 370,160 Q370,190 358,216 Z", "M262,118 Q326,128 360,178");
        // This fold crosses the other one, so it must come second.
        Fold(canvas, "M154,216 Q140,188 143,160 C176,108 246,82 314,78 Q334,92 324,112 C270,146 196,152 154,216 Z", "M158,172 C196,124 256,116 312,96");
    }

    /// <summary>A turn of the cloth, with a row of diamonds along it.</summary>
    private static void Fold(SKCanvas canvas, string outline, string middle)
    {
        canvas.Fill(Shape.Svg(outline).Moved(SKMatrix.CreateTranslation(0, -2)), Ink.Fade(0.3f), blur: 2);
        Cloth(canvas, outline, Copper);
        using var along = new SKPathMeasure(Shape.Svg(middle));
        for (float way = 4; way < along.Length; way += 27)
        {
            SKPoint place = along.GetPosition(way);
            canvas.Fill(Shape.Star(place.X, place.Y, 12, tips: 4, inner: 0.6f, turn: 15), Gold);
            canvas.Fill(Shape.Circle(place.X, place.Y, 3.4f), Jacket.Darker(0.2f));
        }
    }

    /// <summary>
    /// Gives the outline back, so that a caller can clip a pattern to the cloth, as Wrap does with
    /// its stripe.
    /// </summary>
    private static SKPath Cloth(SKCanvas canvas, string outline, SKColor color)
    {
        SKPath cloth = Shape.Svg(outline);
        SKRect box = cloth.Bounds;
        canvas.Fill(cloth, Drawing.Gradient(new SKPoint(box.Left, box.Top), new SKPoint(box.Right, box.Bottom), color.Lighter(0.2f), color, color.Darker(0.25f)));
        return cloth;
    }
}
