/*
 * Sets where the asset manager loads its bundles from. The entry kept under this build's number is
 * fetched, parsed and resolved against the platform's address; if that yields no usable address,
 * the default path goes through the same check. RemoteLoadPath holds the result only once
 * ConfigureApplication has ended.
 */
using System.Globalization;
using Newtonsoft.Json;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Asks the server where this build finds its bundles.</summary>
public sealed class ApplicationConfigurationManager(RemoteConfigService configuration, RemoteAssetManager assets, BackEndEndpointConfig endpoints, VersionInfo version)
{
    static readonly ApplicationVersionData Default = new("bundles");

    public async Task ConfigureApplication(IProgress<float> progress)
    {
        progress.Report(0);
        var entry = await configuration.FetchAsync(version.BuildNumber.ToString(CultureInfo.InvariantCulture));
        // Ends as null when no entry serves and the platform's own address is plain http to
        // another machine, because the default is resolved against it.
        assets.RemoteLoadPath = ReadAddress(entry) ?? GetAddress(Default);
        progress.Report(1);
    }

    Uri? ReadAddress(string entry)
    {
        if (entry == "") return null;
        try
        {
            // The text "null" parses to no object and a missing CcdUrl throws; both reach the log
            // line below, as a refused address does.
            if (JsonConvert.DeserializeObject<ApplicationVersionData>(entry) is { } data && GetAddress(data) is { } address) return address;
        }
        catch (JsonException)
        {
            // told below
        }
        TinyLog.Error("The server's entry for this build can't be used: {0}", entry);
        return null;
    }

    /// <summary>Content comes over a protected connection or from this machine, or not at all.</summary>
    Uri? GetAddress(ApplicationVersionData data) =>
        data.CcdUrl != "" && Uri.TryCreate(new Uri(endpoints.Current.PlatformUrl), data.CcdUrl.TrimEnd('/') + "/", out var address)
        && (address.Scheme == Uri.UriSchemeHttps || (address.Scheme == Uri.UriSchemeHttp && address.IsLoopback))
            ? address
            : null;
}
