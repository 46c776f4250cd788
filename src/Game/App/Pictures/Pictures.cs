using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Avalonia;
using Avalonia.Media;
using Avalonia.Media.Imaging;
using Avalonia.Platform;
using SkiaSharp;
using Velmora.Art;
using Drawing = Velmora.Art.Drawing;

namespace Velmora.Game.App;

/// <summary>The pictures of Velmora.Art as images for controls. Each is drawn once and shared for as long as anybody holds it, the latest ones longer.</summary>
public static class Pictures
{
    static readonly ConcurrentDictionary<object, WeakReference<Bitmap>> Drawn = new();
    static readonly ConcurrentDictionary<object, DrawingImage> Awaited = new();
    static readonly RecentPictures Recent = new(megabytes: 24);

    /// <summary>Where pictures that take long to draw are kept from one start to the next; none keeps nothing.</summary>
    public static string? Folder { get; set; }

    public static Bitmap Portrait(Footballer player) => Once(player, () => Portraits.Draw(player));

    public static Bitmap GuideBody() => Once(typeof(Guide), () => Guide.Body(768));

    public static Bitmap GuideHead(GuideFace face) => Once(face, () => Guide.Head(face, 768));

    public static Bitmap Crest(string clubSeed, string initials) =>
        Once((clubSeed, initials), () => Drawing.Render(320, 320, canvas => Crests.Draw(canvas, SKRect.Create(320, 320), clubSeed, initials)));

    public static IImage DivisionCrest(string division) => Soon((typeof(DivisionCrests), division), new(640, 640), () => Kept(SketchOf(division)));

    /// <param name="tier">Below 1 it is the crest of the league itself.</param>
    public static Bitmap TierCrest(string country, int tier, int size) =>
        Once((typeof(TierCrests), country, tier, size), () => Drawing.Render(size, size, canvas => TierCrests.Draw(canvas, SKRect.Create(size, size), country.Replace('_', '-'), tier)));

    public static Bitmap Flag(string country) =>
        Once(country, () => Drawing.Render(180, 120, canvas => Flags.Draw(canvas, SKRect.Create(180, 120), country)));

    public static IImage Pack(PackDesign design, PackPart part = PackPart.Whole) => Soon((design, part), new(600, 840), () => Kept(SketchOf(design, part)));

    public static Bitmap Of(Currency currency) =>
        Once(currency, () => Drawing.Render(160, 160, canvas => Currencies.Draw(canvas, SKRect.Create(160, 160), currency)));

    /// <summary>Large: for a reward that stands alone.</summary>
    public static IImage Pile(Currency currency, int rows) =>
        Soon((currency, rows), new(440, 440), () => Drawing.Render(440, 440, canvas => Currencies.DrawPile(canvas, SKRect.Create(440, 440), currency, rows)));

    /// <summary>What the player has none of.</summary>
    public static Bitmap Greyed(Currency currency) => Once((currency, "grey"), () => Drawing.Render(160, 160, canvas =>
    {
        using var grey = new SKPaint { ColorFilter = SKColorFilter.CreateHighContrast(true, SKHighContrastConfigInvertStyle.NoInvert, 0) };
        canvas.SaveLayer(grey);
        Currencies.Draw(canvas, SKRect.Create(160, 160), currency);
        canvas.Restore();
    }));

    /// <summary>Drawn on a worker thread: a ground takes some 0.2 seconds. One that is drawn already comes at once.</summary>
    public static Task<Bitmap> StadiumAsync(string clubSeed, PixelSize size, double horizon)
    {
        var ground = (clubSeed, size, horizon);
        return Find(ground) is { } known ? Task.FromResult(known) : Task.Run(() =>
            Once(ground, () => Kept($"stadium/{clubSeed}/{size}/{horizon:0.000}", SKEncodedImageFormat.Jpeg, () =>
                Drawing.Render(size.Width, size.Height, canvas => Stadiums.Draw(canvas, SKRect.Create(size.Width, size.Height), clubSeed, (float)horizon)))));
    }

    /// <summary>Drawn on a worker thread.</summary>
    public static Task<Bitmap> WorldMapAsync() => Task.Run(() =>
        Once(typeof(WorldMap), () => Kept("world", SKEncodedImageFormat.Jpeg, () => Drawing.Render(1440, 1440, canvas => WorldMap.Draw(canvas, SKRect.Create(1440, 1440))))));

    public static Bitmap Town() => Once(nameof(Town), () => Drawing.Render(1080, 1920, canvas => Velmora.Art.Town.Draw(canvas, SKRect.Create(1080, 1920))));

    public static Bitmap Emblem { get; } =
        Once(nameof(Emblem), () => Drawing.Render(368, 520, canvas => Velmora.Art.Emblem.Draw(canvas, SKRect.Create(368, 520))));

    /// <summary>Small, since it is soft. As an effect of the emblem it would be drawn anew with each frame, and hold up the first one.</summary>
    public static Bitmap EmblemGlow { get; } = Once(nameof(EmblemGlow), () => Drawing.Render(131, 160, canvas =>
        Velmora.Art.Emblem.DrawGlow(canvas, SKRect.Create(30, 30, 71, 100), blur: 8.8f, SKColor.Parse("#B3FFB92E"))));

    /// <summary>For a worker thread: draws the packs and crests that the folder lacks, so that the screen which first shows one has only to read it.</summary>
    public static void DrawAhead()
    {
        var packs = Enum.GetValues<PackPart>().SelectMany(part => Enum.GetValues<PackDesign>().Select(design => SketchOf(design, part)));
        foreach (var sketch in packs.Concat(DivisionCrests.Divisions.Select(SketchOf)))
            if (Folder != null && !File.Exists(FileOf(sketch.Name, SKEncodedImageFormat.Png)))
                Kept(sketch).Dispose();
    }

    static Sketch SketchOf(PackDesign design, PackPart part) =>
        new($"pack/{design}/{part}", () => Drawing.Render(600, 840, canvas => Packs.Draw(canvas, SKRect.Create(600, 840), design, part)));

    static Sketch SketchOf(string division) =>
        new($"division/{division}", () => Drawing.Render(640, 640, canvas => DivisionCrests.Draw(canvas, SKRect.Create(640, 640), division)));

    static SKImage Kept(Sketch sketch) => Kept(sketch.Name, SKEncodedImageFormat.Png, sketch.Draw);

    static string FileOf(string name, SKEncodedImageFormat format) =>
        Path.Combine(Folder!, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{ArtVersion.Number}/{name}")))[..24] + $".{format}".ToLowerInvariant());

    static SKImage Kept(string name, SKEncodedImageFormat format, Func<SKImage> draw)
    {
        if (Folder == null) return draw();
        var file = FileOf(name, format);
        if (PictureFile.IsWhole(file) && Decode(file) is { } kept) return kept;
        var image = draw();
        var copy = SKBitmap.FromImage(image);
        Detached.Run(() => Task.Run(() =>
        {
            // into memory first: the encoder is native code, and the exception of a full disk can't cross it without ending the program
            using (copy)
            using (var encoded = copy.Encode(format, 92)) SafeFile.Keep(file, encoded.SaveTo);
        }));
        return image;
    }

    /// <summary>The source is held to the end: collected earlier, it would take its decoder away in mid-picture, and the program with it.</summary>
    static SKImage? Decode(string file)
    {
        using var source = SKImage.FromEncodedData(file);
        return source?.ToRasterImage(true);
    }

    static Bitmap? Find(object key) => Drawn.TryGetValue(key, out var known) && known.TryGetTarget(out var bitmap) ? bitmap : null;

    /// <summary>Drawn on a worker thread, so that the screen needn't wait: the picture has its size from the start, and can be seen a moment later.</summary>
    static IImage Soon(object key, Size size, Func<SKImage> draw)
    {
        if (Find(key) is { } known) return Recent.Hold(known);
        if (Awaited.TryGetValue(key, out var awaited)) return awaited;
        var picture = Awaited[key] = new DrawingImage { Viewbox = new(size) };
        Detached.Run(async () => picture.Drawing = new ImageDrawing { Rect = new(size), ImageSource = await Task.Run(Draw) });
        return picture;

        Bitmap Draw()
        {
            try
            {
                return Once(key, draw);
            }
            finally
            {
                Awaited.TryRemove(key, out _);
            }
        }
    }

    static Bitmap Once(object key, Func<SKImage> draw)
    {
        if (Find(key) is { } known) return Recent.Hold(known);
        using var image = draw();
        using var pixels = image.PeekPixels();
        // a picture read from a file comes in the order of the machine
        var format = pixels.ColorType == SKColorType.Bgra8888 ? PixelFormats.Bgra8888 : PixelFormats.Rgba8888;
        var bitmap = new Bitmap(format, AlphaFormat.Premul, pixels.GetPixels(), new(pixels.Width, pixels.Height), new(96, 96), pixels.RowBytes);
        Drawn[key] = new(bitmap);
        return Recent.Hold(bitmap);
    }

    sealed record Sketch(string Name, Func<SKImage> Draw);
}
