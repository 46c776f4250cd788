using SkiaSharp;

namespace Velmora.Engine;

/// <summary>One small thing as particles show it: seen from several sides, one picture beside the other, while it turns over.</summary>
public sealed class ParticleSheet
{
    readonly SKImage _image;
    readonly SKRect[] _sides;

    /// <param name="draw">Draws the thing into a square of this size. What takes the burst's colours is white.</param>
    /// <param name="sides">1 for things that look the same from everywhere.</param>
    public ParticleSheet(int size, Action<SKCanvas> draw, int sides = 1)
    {
        Size = size;
        _sides = [.. Enumerable.Range(0, sides).Select(side => SKRect.Create(side * size, 0, size, size))];
        using var surface = SKSurface.Create(new SKImageInfo(size * sides, size));
        for (var side = 0; side < sides; side++)
        {
            using var part = new SKAutoCanvasRestore(surface.Canvas);
            surface.Canvas.ClipRect(_sides[side]);
            surface.Canvas.Translate((side + 0.5f) * size, 0);
            // never quite from its edge, where there would be nothing to see
            if (sides > 1) surface.Canvas.Scale(MathF.Cos(MathF.PI * (side + 0.5f) / sides), 1);
            surface.Canvas.Translate(-0.5f * size, 0);
            draw(surface.Canvas);
        }
        _image = surface.Snapshot();
    }

    public int Size { get; }

    /// <summary>The side that is seen after so many turns.</summary>
    public SKRect SideAt(double turns) => _sides[(int)((turns - Math.Floor(turns)) * _sides.Length)];

    public void Draw(SKCanvas canvas, SKRect[] sides, SKRotationScaleMatrix[] places, SKColor[] colors, bool glows)
    {
        using var paint = new SKPaint { BlendMode = glows ? SKBlendMode.Plus : SKBlendMode.SrcOver };
        canvas.DrawAtlas(_image, sides, places, colors, SKBlendMode.Modulate, new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
