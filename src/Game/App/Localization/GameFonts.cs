using Avalonia.Media;
using Avalonia.Media.Fonts;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The font of the theme, with further ones for letters that it lacks.</summary>
public static class GameFonts
{
    static readonly Uri Family = new("fonts:Inter");
    static readonly Uri Installed = new("avares://Avalonia.Fonts.Inter/Assets");

    /// <summary>These take the place of those of the last call.</summary>
    public static void Use(IReadOnlyCollection<byte[]> furtherFonts)
    {
        if (furtherFonts.Count == 0) return;
        var fonts = new EmbeddedFontCollection(Family, Installed);
        foreach (var font in furtherFonts)
            if (!fonts.TryAddGlyphTypeface(new MemoryStream(font), out _))
                TinyLog.Error("A font of the language can't be read.");
        FontManager.Current.AddFontCollection(fonts);
    }
}
