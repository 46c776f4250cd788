/*
 * Paints a night scene on a canvas of 1440 by 2560 units, which the static Draw scales to the area
 * asked for. It makes a Town for each picture, and the private Draw then paints from the sky
 * forward to the wall, each layer covering the lower edge of the one behind. The pitch, its
 * players and the masts are placed through At, which turns pitch positions into picture positions.
 * Chance values come from one shared Dice, so the order of the calls matters for them too.
 */
using SkiaSharp;

namespace Velmora.Art;

/// <summary>A sleeping town from a hill above it, and in its middle a small pitch under four lamps. The lowest third stays calm, for words.</summary>
public sealed class Town
{
    private const float Width = 1440, Height = 2560, Middle = Width / 2;
    /// <summary>
    /// The pitch is a trapezium, 300 to each side of the middle at the far line and 560 at the near
    /// one. At(1, 0) is (1020, 1270) and At(-1, 1) is (160, 1590). Places a little outside the
    /// range work too, and the masts use them.
    /// </summary>
    private const float FarLine = 1270, NearLine = 1590, FarHalf = 300, NearHalf = 560;

    private static readonly SKColor Night = Tone.Hex("#060B1C"), Dusk = Tone.Hex("#22376F"), Lamplight = Tone.Hex("#FFE9A8");

    private readonly SKCanvas _canvas;
    /// <summary>
    /// Values are taken in turn. One more or one fewer taken in Sky shifts those that hills, houses
    /// and players get.
    /// </summary>
    private readonly Dice _dice = new("town");

    private Town(SKCanvas canvas) => _canvas = canvas;

    public static void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Save();
        canvas.Translate(area.Left, area.Top);
        // An area that isn't 9 to 16 stretches the scene. Nothing is clipped here, and the hills
        // run past both sides.
        canvas.Scale(area.Width / Width, area.Height / Height);
        new Town(canvas).Draw();
        canvas.Restore();
    }

    /// <summary>A place on the pitch: from -1 to 1 across, from 0 at the far line to 1 at the near one.</summary>
    private static SKPoint At(float across, float depth) => new(Middle + across * (FarHalf + (NearHalf - FarHalf) * depth), FarLine + (NearLine - FarLine) * depth);

    /// <summary>
    /// At keeps straight lines straight, so four corners are enough.
    /// </summary>
    private static SKPath Patch(float left, float far, float right, float near) => Shape.Polygon(At(left, far), At(right, far), At(right, near), At(left, near));

    private void Draw()
    {
        Sky();
        // Each nearer layer is mixed further towards Night, from 0.35 here to 0.82 for the front
        // houses.
        Hills(960, Dusk.Mix(Night, 0.35f));
        Hills(1050, Dusk.Mix(Night, 0.55f));
        Houses(1130, 46, Dusk.Mix(Night, 0.68f));
        Houses(1205, 70, Dusk.Mix(Night, 0.82f));
        Haze(new(Middle, 1400), 900, 420, Tone.Hex("#E0813C").Fade(0.75f));
        Pitch();
        Players();
        // After the players, so that the beams fall over them as well.
        foreach (int side in new[] { -1, 1 })
        {
            Mast(At(side * 1.14f, -0.06f), 430);
            Mast(At(side * 1.04f, 1.04f), 830);
        }
        Wall();
    }

    private void Sky()
    {
        _canvas.Fill(Shape.Box(0, 0, Width, 1200), Drawing.Gradient(0, 1100, Night, Night.Mix(Dusk, 0.35f), Dusk, Dusk.Mix(Lamplight, 0.25f)));
        for (int i = 0; i < 190; i++)
        {
            // The height is taken first because the brightness depends on it: stars fade towards
            // the horizon, to about a twentieth at 900.
            float y = _dice.Between(0, 900);
            _canvas.Fill(Shape.Circle(_dice.Between(0, Width), y, _dice.Between(1.2f, 3.4f)), SKColors.White.Fade(_dice.Between(0.3f, 1) * (1 - y / 950)));
        }
        Haze(new(1090, 360), 230, 230, Tone.Hex("#BFD8FF").Fade(0.3f));
        // A second circle, moved up and to the right, is cut out of the first and leaves a
        // crescent.
        _canvas.Fill(Shape.Circle(1090, 360, 66).Op(Shape.Circle(1122, 340, 60), SKPathOp.Difference), Tone.Hex("#F4F0DC"));
    }

    private void Hills(float level, SKColor color)
    {
        // Nine points from x = -240 to 1680, one step beyond either edge, so the rounded ends of
        // the shape stay out of the picture.
        SKPoint[] ridge = [.. Enumerable.Range(-1, 9).Select(i => new SKPoint(i * 240, level + _dice.Between(-60, 30)))];
        _canvas.Fill(Shape.Smooth([.. ridge, new(Width + 240, 1400), new(-240, 1400)]), color);
    }

    /// <summary>A row of roofs and trees, and the ground before it.</summary>
    private void Houses(float street, float size, SKColor color)
    {
        _canvas.Fill(Shape.Box(0, street, Width, Height - street), color);
        // Starts left of the edge so that the row doesn't begin with a gap. Each turn moves on by
        // the width drawn plus 0.3 of the size.
        for (float x = -size; x < Width; x += size * 0.3f)
        {
            float width = size * _dice.Between(1.1f, 1.9f), eaves = street - size * _dice.Between(0.5f, 1.2f);
            if (_dice.Chance(0.25f)) Tree(x + width / 2, street, size, color);
            else
            {
                // The 2 extra units reach into the ground, so no seam shows between wall and
                // street.
                _canvas.Fill(Shape.Box(x, eaves, width, street - eaves + 2), color);
                _canvas.Fill(Shape.Polygon(new(x - 8, eaves), new(x + width * 0.25f, eaves - size * 0.4f), new(x + width * 0.75f, eaves - size * 0.4f), new(x + width + 8, eaves)), color.Mix(Lamplight, 0.22f));
                _canvas.Fill(Shape.Box(x + width * 0.25f, eaves + size * 0.15f, size * 0.22f, size * 0.22f), Dusk.Lighter(0.08f));
            }
            x += width;
        }
    }

    private void Tree(float x, float street, float size, SKColor color)
    {
        _canvas.Line(Shape.Polygon(new(x, street), new(x + 4, street - size * 1.6f)), color, size * 0.13f);
        // Five round crowns, the middle one highest: 1.7 sizes above the street, against 1.38 for
        // the outer two.
        for (int i = -2; i <= 2; i++) _canvas.Fill(Shape.Circle(x + i * size * 0.3f, street - size * (1.7f - 0.08f * i * i), size * 0.34f), color);
    }

    private void Pitch()
    {
        SKColor chalk = SKColors.White.Fade(0.85f);
        _canvas.Fill(Patch(-1, 0, 1, 1), Drawing.Glow(Middle, 1430, 640, Tone.Hex("#7CCB5E"), Tone.Hex("#3F9A4A"), Tone.Hex("#1C5F3A")));
        // Five dark stripes, each 0.2 wide with as much left between them, starting at -1, -0.6,
        // -0.2, 0.2 and 0.6.
        for (float across = -1; across < 1; across += 0.4f) _canvas.Fill(Patch(across, 0, across + 0.2f, 1), SKColors.Black.Fade(0.08f));
        _canvas.Line(Patch(-0.95f, 0.04f, 0.95f, 0.95f), chalk, 4);
        _canvas.Line(Shape.Polygon(At(0, 0.04f), At(0, 0.95f)), chalk, 4);
        // A circle of twelve points is sent through At one by one, so it takes on the slant of the
        // pitch before it is smoothed.
        _canvas.Line(Shape.Smooth([.. Enumerable.Range(0, 12).Select(i => Shape.Polar(0, 0, 1, i * 30)).Select(round => At(round.X * 0.2f, 0.46f + round.Y * 0.15f))]), chalk, 4);
        foreach (int side in new[] { -1, 1 })
        {
            _canvas.Line(Patch(side * 0.95f, 0.22f, side * 0.66f, 0.72f), chalk, 4);
            (SKPoint far, SKPoint near) = (At(side * 0.95f, 0.36f), At(side * 0.95f, 0.58f));
            // The goal is seen from the side. Its near post is 60 high and the far one 52, to suit
            // the distance.
            SKPath goal = Shape.Polygon(far, far - new SKPoint(0, 52), near - new SKPoint(0, 60), near);
            _canvas.Fill(goal, SKColors.White.Fade(0.25f));
            _canvas.Line(goal, SKColors.White, 5);
        }
    }

    private void Players()
    {
        // Across and depth for each player, listed from far to near so that nearer ones cover
        // those behind. A new one belongs at its depth, and the colours alternate by place in the
        // list.
        SKPoint[] places = Shape.Points("0.3 0.16, -0.5 0.2, 0.62 0.33, -0.12 0.36, -0.86 0.48, 0.88 0.48, 0.22 0.55, -0.4 0.66, 0.55 0.76, -0.08 0.82");
        foreach (var (i, place) in places.Index())
        {
            (SKPoint feet, float tall) = (At(place.X, place.Y), 44 + 26 * place.Y);
            SKPoint hip = feet - new SKPoint(0, tall * 0.42f), neck = feet - new SKPoint(_dice.Between(-5, 5), tall * 0.7f);
            Haze(feet, tall * 0.7f, tall * 0.16f, SKColors.Black.Fade(0.6f));
            foreach (int leg in new[] { -1, 1 }) _canvas.Line(Shape.Polygon(hip, feet + new SKPoint(leg * _dice.Between(4, 13), 0)), Tone.Hex("#2B1C18"), tall * 0.11f);
            _canvas.Line(Shape.Polygon(hip, neck), Tone.Hex(i % 2 == 0 ? "#FFD23F" : "#E5484D"), tall * 0.27f);
            _canvas.Fill(Shape.Circle(neck.X, neck.Y - tall * 0.24f, tall * 0.12f), Tone.Hex("#4A2C1E"));
        }
        _canvas.Fill(Shape.Circle(At(0.13f, 0.6f).X, At(0.13f, 0.6f).Y, 7), SKColors.White);
    }

    private void Mast(SKPoint foot, float tall)
    {
        (SKPoint head, float size) = (foot - new SKPoint(0, tall), 24 + tall / 16);
        // 1 for a mast on the left and -1 for one on the right, which turns the beam towards the
        // pitch.
        float inwards = Math.Sign(Middle - foot.X);
        // From the lamp's two ends down to the grass. On the left mast it lands between 0.55 and
        // -0.85 across.
        SKPath beam = Shape.Polygon(head - new SKPoint(inwards * size * 0.7f, 0), head + new SKPoint(inwards * size, -size / 3), At(inwards * 0.55f, 0.75f), At(-inwards * 0.85f, 0.9f));
        _canvas.Fill(beam, Drawing.Gradient(head, At(0, 0.6f), Lamplight.Fade(0.34f), Lamplight.Fade(0.1f), SKColors.Transparent));
        _canvas.Line(Shape.Polygon(foot, head), Night, size / 5);
        Haze(head, size * 5, size * 4.5f, Lamplight.Fade(0.6f));
        _canvas.Fill(Shape.Box(head.X - size, head.Y - size * 0.66f, size * 2, size * 1.32f, 8), Night);
        // Two rows of three: the remainder gives the column from -1 to 1, the whole division gives
        // the row.
        for (int i = 0; i < 6; i++) _canvas.Fill(Shape.Circle(head.X + (i % 3 - 1) * size * 0.6f, head.Y + (i / 3 - 0.5f) * size * 0.6f, size * 0.23f), SKColors.White);
        // Painted over the lamps, so that the glare spills across their dark frame.
        Haze(head, size * 2.4f, size * 1.9f, Lamplight.Fade(0.85f));
        Haze(head, size * 6, size * 0.3f, SKColors.White.Fade(0.6f));
    }

    /// <summary>The children who watch, seen from behind.</summary>
    private void Wall()
    {
        const float Top = 1740;
        // The first number is the place across. The second is the height above the wall: the
        // head's top is at 0.99 of it.
        foreach (var (x, tall) in Shape.Points("250 170, 365 205, 470 140, 1010 150, 1125 195").Select(child => (child.X, child.Y)))
        {
            // The light shape is 4 units higher than the dark one painted over it, which leaves a
            // thin bright rim on heads and shoulders.
            foreach (var (color, lift) in new[] { (Lamplight.Fade(0.8f), 4), (Night, 0) })
            {
                _canvas.Fill(Shape.Box(x - tall * 0.25f, Top - tall * 0.64f - lift, tall * 0.5f, tall, tall * 0.2f), color);
                _canvas.Fill(Shape.Circle(x, Top - tall * 0.8f - lift, tall * 0.19f), color);
            }
        }
        // Comes last and hides the lower part of the bodies, which reach 0.36 of their height
        // below the top of the wall.
        _canvas.Fill(Shape.Box(0, Top, Width, Height - Top), Night);
    }

    /// <summary>
    /// Stretches a circle of radius 1, and its glow with it, into an ellipse. The light fades to
    /// nothing at the edge, so no outline shows.
    /// </summary>
    private void Haze(SKPoint middle, float halfWidth, float halfHeight, SKColor light)
    {
        _canvas.Save();
        _canvas.Translate(middle.X, middle.Y);
        _canvas.Scale(halfWidth, halfHeight);
        _canvas.Fill(Shape.Circle(0, 0, 1), Drawing.Glow(0, 0, 1, light, light.Fade(0.35f), light.Fade(0.1f), SKColors.Transparent));
        _canvas.Restore();
    }
}
