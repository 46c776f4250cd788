using System.Text.Json;
using Fonts = Velmora.Art.Fonts;

namespace Velmora.Server.Bundles;

/// <summary>
/// Fonts for players whose machine has none for their language: the file "fonts/CODE.ttf" or ".otf" of the data folder, else a font of this machine.
/// They are large, so each is packed when somebody first asks for it, and kept.
/// </summary>
sealed class FontBundles(GameServerOptions options, string archives)
{
    readonly Lock _packing = new();

    public IEnumerable<Bundle> Packed => Fonts.Scripts.Keys.Select(Kept).OfType<Bundle>();

    /// <summary>Does nothing for a label that is no font's, or when there is no such font.</summary>
    public void Prepare(string? label)
    {
        if (Fonts.Scripts.Keys.FirstOrDefault(code => Label(code) == label) is not { } language) return;
        lock (_packing)
        {
            var own = OwnFile(language);
            if (IsWhole(Kept(language)) && (own == null || File.GetLastWriteTimeUtc(own) <= File.GetLastWriteTimeUtc(Note(language)))) return;
            if ((own != null ? Fonts.Read(File.ReadAllBytes(own)) : ReadFromMachine(language)) is { } font) Pack(language, font);
        }
    }

    void Pack(string language, byte[] font)
    {
        var label = Label(language);
        var manifest = JsonSerializer.SerializeToUtf8Bytes(new[] { new { key = label, file = "font.otf", labels = new[] { label } } });
        var bundle = BundleShelf.Pack(label, new() { ["font.otf"] = font, ["manifest.json"] = manifest }, archives);
        File.WriteAllText(Note(language) + ".new", JsonSerializer.Serialize(bundle));
        File.Move(Note(language) + ".new", Note(language), overwrite: true);
    }

    /// <summary>One whose note is damaged counts as never packed.</summary>
    Bundle? Kept(string language)
    {
        try
        {
            return File.Exists(Note(language)) && JsonSerializer.Deserialize<Bundle>(File.ReadAllText(Note(language))) is { } bundle && File.Exists(ArchiveOf(bundle)) ? bundle : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    bool IsWhole(Bundle? bundle) => bundle != null && BundleShelf.HashOf(File.ReadAllBytes(ArchiveOf(bundle))) == bundle.Hash;

    string ArchiveOf(Bundle bundle) => Path.Combine(archives, bundle.FileName);

    string Note(string language) => Path.Combine(archives, $"{Label(language)}.json");

    string? OwnFile(string language) => new[] { "ttf", "otf" }.Select(kind => Path.Combine(options.DataFolder, "fonts", $"{language}.{kind}")).FirstOrDefault(File.Exists);

    byte[]? ReadFromMachine(string language) => options.SharesMachineFonts && Fonts.FindOnMachine(language) is { } family ? Fonts.Read(family) : null;

    static string Label(string language) => $"font_{language}";
}
