using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Velmora.Server.Content;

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
public sealed class BundleShelf
{
    const int RetryCount = 3;

    readonly string _archives;

    public BundleShelf(string content, string archives)
    {
        _archives = Directory.CreateDirectory(archives).FullName;
        List<Bundle> bundles = [.. Directory.GetDirectories(content).Order(StringComparer.Ordinal).Select(Pack)];
        Catalogue = new(HashOf(Encoding.ASCII.GetBytes(string.Concat(bundles.Select(bundle => bundle.Hash)))), bundles);
    }

    public BundleCatalogue Catalogue { get; }

    /// <summary>The archive's path, for names from the catalogue only.</summary>
    public string? Find(string fileName) => Catalogue.Bundles.Any(bundle => bundle.FileName == fileName) ? Path.Combine(_archives, fileName) : null;

    Bundle Pack(string folder)
    {
        var archive = Zip(folder);
        var bundle = new Bundle(Path.GetFileName(folder), HashOf(archive), archive.Length, RetryCount, ReadLabels(folder));
        File.WriteAllBytes(Path.Combine(_archives, bundle.FileName), archive);
        return bundle;
    }

    /// <summary>The same content always gives the same archive, so that clients keep what they have.</summary>
    static byte[] Zip(string folder)
    {
        using var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
            foreach (var file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
            {
                var entry = zip.CreateEntry(Path.GetFileName(file), CompressionLevel.Fastest);
                entry.LastWriteTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var content = entry.Open();
                content.Write(File.ReadAllBytes(file));
            }
        return archive.ToArray();
    }

    static IReadOnlyList<string> ReadLabels(string folder)
    {
        using var manifest = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(folder, "manifest.json")));
        var labels = manifest.RootElement.EnumerateArray().SelectMany(asset => asset.GetProperty("labels").EnumerateArray());
        return [.. labels.Select(label => label.GetString()!).Distinct()];
    }

    static string HashOf(byte[] content) => Convert.ToHexStringLower(SHA256.HashData(content));
}
