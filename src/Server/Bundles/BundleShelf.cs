using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Velmora.Server.Bundles;

/// <summary>All bundles that clients can have. The version changes with any of them.</summary>
public sealed record BundleCatalogue(string Version, IReadOnlyList<Bundle> Bundles);

/// <param name="Hash">SHA-256 of the archive.</param>
/// <param name="RetryCount">How often a client tries again before it asks the player.</param>
/// <param name="Labels">All labels of the assets inside.</param>
public sealed record Bundle(string BundleName, string Hash, long BundleSize, int RetryCount, IReadOnlyList<string> Labels)
{
    public string FileName => $"{BundleName}_{Hash}.zip";
}

/// <summary>Packs each folder of bundled content into an archive for clients.</summary>
sealed class BundleShelf
{
    const int RetryCount = 3;

    readonly string _archives;
    readonly List<Bundle> _bundles;

    public BundleShelf(GameServerOptions options)
    {
        _archives = Directory.CreateDirectory(Path.Combine(options.DataFolder, "bundles")).FullName;
        _bundles = [.. Directory.GetDirectories(Path.Combine(options.ContentFolder, "bundles")).Order(StringComparer.Ordinal).Select(folder =>
            Pack(Path.GetFileName(folder), Directory.GetFiles(folder).ToDictionary(file => Path.GetFileName(file), File.ReadAllBytes), _archives))];
        Fonts = new(options, _archives);
    }

    public FontBundles Fonts { get; }

    public BundleCatalogue List()
    {
        List<Bundle> bundles = [.. _bundles, .. Fonts.Packed];
        return new(HashOf(Encoding.ASCII.GetBytes(string.Concat(bundles.Select(bundle => bundle.Hash)))), bundles);
    }

    /// <summary>The archive's path, for names from the catalogue only.</summary>
    public string? Find(string fileName) => List().Bundles.Any(bundle => bundle.FileName == fileName) ? Path.Combine(_archives, fileName) : null;

    public static Bundle Pack(string name, Dictionary<string, byte[]> files, string archives)
    {
        var archive = Zip(files);
        var bundle = new Bundle(name, HashOf(archive), archive.Length, RetryCount, ReadLabels(files["manifest.json"]));
        File.WriteAllBytes(Path.Combine(archives, bundle.FileName), archive);
        return bundle;
    }

    /// <summary>The same content always gives the same archive, so that clients keep what they have.</summary>
    static byte[] Zip(Dictionary<string, byte[]> files)
    {
        using var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
            foreach (var (name, bytes) in files.OrderBy(file => file.Key, StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(name, CompressionLevel.Fastest);
                entry.LastWriteTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var content = entry.Open();
                content.Write(bytes);
            }
        return archive.ToArray();
    }

    static IReadOnlyList<string> ReadLabels(byte[] file)
    {
        using var manifest = JsonDocument.Parse(file);
        var labels = manifest.RootElement.EnumerateArray().SelectMany(asset => asset.GetProperty("labels").EnumerateArray());
        return [.. labels.Select(label => label.GetString()!).Distinct()];
    }

    public static string HashOf(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content));
}
