using Newtonsoft.Json;

namespace Velmora.Game.Framework;

/// <summary>All bundles that the server offers. The version changes with any of them.</summary>
[JsonObject(ItemRequired = Required.Always)]
public sealed record BundleCatalogue(string Version, IReadOnlyList<AssetBundleLocationInfo> Bundles)
{
    public static BundleCatalogue Empty { get; } = new("", []);

    /// <summary>Leaves out bundles whose names don't fit into a path.</summary>
    public static BundleCatalogue Parse(string text)
    {
        var catalogue = JsonConvert.DeserializeObject<BundleCatalogue>(text) ?? Empty;
        foreach (var bundle in catalogue.Bundles.Where(bundle => !bundle.IsSafe)) TinyLog.Error("RemoteAssetManager :: Refused the bundle {0}", bundle.BundleName);
        return catalogue with { Bundles = [.. catalogue.Bundles.Where(bundle => bundle.IsSafe)] };
    }
}
