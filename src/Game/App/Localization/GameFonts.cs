using Avalonia.Media;
using Avalonia.Media.Fonts;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>The font of the theme, with further ones for letters that it lacks.</summary>
public static class GameFonts
{
    const string Theme = "fonts:Inter#Inter";

    static readonly Uri Further = new("fonts:Language");
    static readonly Uri Installed = new("avares://Avalonia.Fonts.Inter/Assets");

    /// <summary>Each letter comes from the first font that has it.</summary>
    public static FontFamily ThemeAnd(params IEnumerable<string?> further) => new(string.Join(", ", further.OfType<string>().Distinct().Prepend(Theme)));

    /// <summary>Gives the names of these fonts. They take the place of those of the last call.</summary>
    public static List<string> Use(IReadOnlyCollection<byte[]?> files)
    {
        List<string> names = [];
        if (files.Count == 0) return names;
        var fonts = new EmbeddedFontCollection(Further, Installed);
        foreach (var file in files)
            if (file != null && fonts.TryAddGlyphTypeface(new MemoryStream(file), out var font)) names.Add($"{Further}#{font.FamilyName}");
            else TinyLog.Error("A font of the language can't be read.");
        FontManager.Current.AddFontCollection(fonts);
        return names;
    }
}
