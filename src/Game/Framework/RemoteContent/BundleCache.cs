using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Velmora.Game.Framework;

/// <summary>The bundles on this machine, each unpacked into a folder of its own. Bundles hold data and nothing else.</summary>
public sealed partial class BundleCache(ContentCatalogue catalogue, DataFolder data)
{
    const string Archive = "bundle.zip";
    const string Manifest = "manifest.json";
    const string Seal = "seal";

    /// <summary>Pictures, records and fonts: the kinds of files that a bundle may bring.</summary>
    static readonly HashSet<string> Kinds = [".png", ".jpg", ".json", ".ttf", ".otf"];

    readonly string _folder = data.File("bundles");
    readonly HashSet<string> _held = [];

    /// <summary>True when the bundle's assets are in the content catalogue.</summary>
    public bool Holds(AssetBundleLocationInfo bundle) => _held.Contains(bundle.FileName);

    /// <summary>Takes over what is left of earlier starts and deletes what isn't wanted any more.</summary>
    public void Open(IReadOnlyList<AssetBundleLocationInfo> wanted)
    {
        Directory.CreateDirectory(_folder);
        foreach (var folder in Directory.GetDirectories(_folder))
            try
            {
                if (wanted.FirstOrDefault(bundle => FolderOf(bundle) == folder) is { } bundle && IsWhole(folder)) Mount(bundle);
                else Directory.Delete(folder, recursive: true);
            }
            catch (Exception failure) when (IsBroken(failure))
            {
                // it is downloaded anew
                EngineLog.Exception(failure);
            }
    }

    /// <summary>Archive and content lie side by side for a moment.</summary>
    public bool HasRoomFor(AssetBundleLocationInfo bundle) => new DriveInfo(_folder).AvailableFreeSpace / 2 >= bundle.BundleSize;

    /// <summary>Makes the place for a bundle's archive.</summary>
    public string PrepareArchive(AssetBundleLocationInfo bundle)
    {
        var folder = UnfinishedFolderOf(bundle);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.CreateDirectory(folder);
        return Path.Combine(folder, Archive);
    }

    /// <summary>Checks and unpacks the archive that lies in its place. The bundle is there as a whole or not at all.</summary>
    public async Task TakeArchiveAsync(AssetBundleLocationInfo bundle)
    {
        await Task.Run(() => Unpack(bundle));
        Mount(bundle);
    }

    public static bool IsBroken(Exception failure) => failure is IOException or UnauthorizedAccessException or InvalidDataException or JsonException;

    void Unpack(AssetBundleLocationInfo bundle)
    {
        var unfinished = UnfinishedFolderOf(bundle);
        var archive = Path.Combine(unfinished, Archive);
        if (HashOf(archive) != bundle.Hash) throw new InvalidDataException("The archive isn't the one that the catalogue announced.");
        using (var zip = ZipFile.OpenRead(archive))
        {
            Extract(zip, Manifest, unfinished);
            foreach (var asset in ReadManifest(unfinished)) Extract(zip, asset.File, unfinished);
        }
        File.Delete(archive);
        File.WriteAllText(Path.Combine(unfinished, Seal), SealOf(unfinished));
        var folder = FolderOf(bundle);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Directory.Move(unfinished, folder);
    }

    void Mount(AssetBundleLocationInfo bundle)
    {
        var folder = FolderOf(bundle);
        foreach (var asset in ReadManifest(folder)) catalogue.Add(asset.Key, Path.Combine(folder, asset.File), asset.Labels);
        _held.Add(bundle.FileName);
    }

    string FolderOf(AssetBundleLocationInfo bundle) => Path.Combine(_folder, bundle.FileName);

    string UnfinishedFolderOf(AssetBundleLocationInfo bundle) => FolderOf(bundle) + ".new";

    /// <summary>Its files are as they were unpacked.</summary>
    static bool IsWhole(string folder) => File.Exists(Path.Combine(folder, Seal)) && File.ReadAllText(Path.Combine(folder, Seal)) == SealOf(folder);

    static string SealOf(string folder) =>
        string.Join('\n', Directory.GetFiles(folder).Where(file => Path.GetFileName(file) != Seal).Order(StringComparer.Ordinal).Select(HashOf));

    static string HashOf(string file)
    {
        using var content = File.OpenRead(file);
        return Convert.ToHexStringLower(SHA256.HashData(content));
    }

    static BundledAsset[] ReadManifest(string folder) =>
        JsonConvert.DeserializeObject<BundledAsset[]>(File.ReadAllText(Path.Combine(folder, Manifest))) ?? throw new InvalidDataException("The manifest is empty.");

    static void Extract(ZipArchive zip, string file, string folder)
    {
        if (!SafeFileName().IsMatch(file) || !Kinds.Contains(Path.GetExtension(file)))
            throw new InvalidDataException($"A bundle may not hold a file \"{file}\".");
        var entry = zip.GetEntry(file) ?? throw new InvalidDataException($"The archive lacks the file {file}.");
        entry.ExtractToFile(Path.Combine(folder, file), overwrite: true);
    }

    [GeneratedRegex(@"^[A-Za-z0-9_-]+\.[a-z]+\z")]
    private static partial Regex SafeFileName();
}
