using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Velmora.Game.Framework;

/// <summary>A bundle as the server's catalogue describes it.</summary>
/// <param name="Hash">SHA-256 of the archive, as hexadecimal text.</param>
/// <param name="RetryCount">How often a failed download is tried again before the player is asked.</param>
/// <param name="Labels">All labels of the assets inside.</param>
[JsonObject(ItemRequired = Required.Always)]
public sealed partial record AssetBundleLocationInfo(string BundleName, string Hash, long BundleSize, int RetryCount, IReadOnlyList<string> Labels)
{
    /// <summary>Names the bundle's archive on the server and its folder on this machine.</summary>
    [JsonIgnore]
    public string FileName => $"{BundleName}_{Hash}";

    /// <summary>Name and hash become parts of paths: nothing else may stand in them.</summary>
    [JsonIgnore]
    public bool IsSafe => SafeName().IsMatch(BundleName) && SafeHash().IsMatch(Hash);

    [GeneratedRegex(@"^[A-Za-z0-9_-]+\z")]
    private static partial Regex SafeName();

    [GeneratedRegex(@"^[0-9a-f]{64}\z")]
    private static partial Regex SafeHash();
}
