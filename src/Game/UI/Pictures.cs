/*
 * Draws art with Skia and hands it out as Avalonia bitmaps. The public methods differ only in key,
 * size and drawing call; Once does the rest: it looks the key up in Drawn, and draws only when no
 * living bitmap is found there. Callers must hold the bitmap themselves, since the cache doesn't
 * keep it alive.
 */
using System.Collections.Concurrent;
using Avalonia;
using Avalonia.Media.Imaging;
using Avalonia.Platform;
using SkiaSharp;
using Velmora.Art;

namespace Velmora.Game;

/// <summary>The pictures of Velmora.Art as images for controls. Each is drawn once and shared for as long as anybody holds it.</summary>
public static class Pictures
{
    /// <summary>
    /// Must stay above Emblem: static initializers run in textual order, and Emblem's already goes
    /// through this dictionary.
    /// </summary>
    static readonly ConcurrentDictionary<object, WeakReference<Bitmap>> Drawn = new();

    public static Bitmap Portrait(Footballer player) => Once(player, () => Portraits.Draw(player));

    public static Bitmap Crest(string clubSeed, string initials) =>
        Once((clubSeed, initials), () => Drawing.Render(320, 320, canvas => Crests.Draw(canvas, SKRect.Create(320, 320), clubSeed, initials)));

    public static Bitmap Flag(string country) =>
        Once(country, () => Drawing.Render(180, 120, canvas => Flags.Draw(canvas, SKRect.Create(180, 120), country)));

    public static Bitmap Pack(PackDesign design, PackPart part = PackPart.Whole) =>
        Once((design, part), () => Drawing.Render(600, 840, canvas => Packs.Draw(canvas, SKRect.Create(600, 840), design, part)));

    public static Bitmap Of(Currency currency) =>
        Once(currency, () => Drawing.Render(160, 160, canvas => Currencies.Draw(canvas, SKRect.Create(160, 160), currency)));

    /// <summary>
    /// Size and horizon belong to the key, so a resized backdrop gets a picture of its own.
    /// </summary>
    public static Bitmap Stadium(string clubSeed, PixelSize size, double horizon) =>
        Once((clubSeed, size, horizon), () => Drawing.Render(size.Width, size.Height, canvas => Stadiums.Draw(canvas, SKRect.Create(size.Width, size.Height), clubSeed, (float)horizon)));

    public static Bitmap Emblem { get; } =
        Once(nameof(Emblem), () => Drawing.Render(368, 520, canvas => Velmora.Art.Emblem.Draw(canvas, SKRect.Create(368, 520))));

    static Bitmap Once(object key, Func<SKImage> draw)
    {
        // An entry can outlast its bitmap; then the target is gone and the picture is drawn again.
        if (Drawn.TryGetValue(key, out var known) && known.TryGetTarget(out var bitmap)) return bitmap;
        using var image = draw();
        using var pixels = image.PeekPixels();
        bitmap = new Bitmap(PixelFormats.Rgba8888, AlphaFormat.Premul, pixels.GetPixels(), new(pixels.Width, pixels.Height), new(96, 96), pixels.RowBytes);
        // Overwrites a dead entry under the same key.
        Drawn[key] = new(bitmap);
        return bitmap;
    }
}
