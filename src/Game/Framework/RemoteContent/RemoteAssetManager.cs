using System.Globalization;
using Newtonsoft.Json;
using Velmora.Game.App;

namespace Velmora.Game.Framework;

/// <summary>
/// Content that doesn't come with the program: pictures of the season, fonts of some languages. The server's catalogue lists it in bundles;
/// what has been downloaded is found in the <see cref="ContentCatalogue"/> like everything else.
/// </summary>
public sealed class RemoteAssetManager(
    HttpClient client,
    BundleCache cache,
    BundleDownloader downloader,
    DataFolder data,
    InitializationProgressDataNotifier progress,
    PerformanceMonitor monitor,
    NativeDialog dialog,
    RemoteAssetConfig config, Frames frames)
{
    /// <summary>What the game wants to have before its first screen.</summary>
    static readonly string[] PrimaryLabels = ["start"];
    static readonly TimeSpan CatalogueLimit = TimeSpan.FromSeconds(3);
    static readonly TimeSpan PackingLimit = TimeSpan.FromSeconds(15);

    readonly string _catalogueFile = data.File("bundles.json");
    BundleCatalogue _catalogue = BundleCatalogue.Empty;

    /// <summary>Where the bundles lie; ends in "/". Without it the game keeps to what it has.</summary>
    public Uri? RemoteLoadPath { get; set; }

    /// <summary>Reads the newest catalogue. Without a connection the last one serves.</summary>
    public async Task InitializeCatalog()
    {
        monitor.StartLoadingRecord(PerformanceMonitor.RemoteAssetManagerInit);
        _catalogue = await FetchCatalogueAsync("catalogue.json", CatalogueLimit) ?? ReadKnownCatalogue();
        cache.Open([.. _catalogue.Bundles.Where(bundle => !config.ClearCacheBeforeDownload || !bundle.Labels.Any(PrimaryLabels.Contains))]);
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.RemoteAssetManagerInit);
    }

    /// <summary>Downloads what the first screens need. When that fails the player is told, and "Ok" tries it again.</summary>
    public async Task DownloadRemoteBundles()
    {
        if (config.SimulateDownload) await SimulateFakeDownload();
        monitor.StartLoadingRecord(PerformanceMonitor.DownloadPrimaryAssetBundles);
        while (!await DownloadPrimaryAssetBundles())
            await dialog.AskAsync(Terms.Get("Popups/ConnectionErrorTitle"), Terms.Get("Popups/ConnectionErrorDesc"), Terms.Get("Common/Ok"));
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.DownloadPrimaryAssetBundles);
    }

    /// <summary>Whether the server has something with this label; none when it doesn't answer. It packs some bundles only when it is asked for them.</summary>
    public async Task<bool?> AskFor(string label)
    {
        if (await FetchCatalogueAsync($"catalogue.json?with={label}", PackingLimit) is not { } newest) return null;
        _catalogue = newest;
        return newest.Bundles.Any(bundle => bundle.Labels.Contains(label));
    }

    /// <summary>How many bytes are missing until everything with one of the labels is on this machine.</summary>
    public long GetDownloadSize(IReadOnlyCollection<string> labels) => GetMissing(labels).Sum(bundle => bundle.BundleSize);

    /// <summary>True when everything with one of the labels is on this machine afterwards. None when the player would rather do without it.</summary>
    /// <param name="received">Hears how many bytes have come in all.</param>
    public async Task<bool?> DownloadRequiredAssetBundlesAsync(IReadOnlyCollection<string> labels, Action<long>? received = null)
    {
        bool? isComplete = true;
        long finished = 0;
        foreach (var bundle in GetMissing(labels))
        {
            var address = new Uri(RemoteLoadPath!, bundle.FileName + ".zip");
            var isThere = await downloader.DownloadAsync(bundle, address, isNeeded: bundle.Labels.Any(PrimaryLabels.Contains), bytes => received?.Invoke(finished + bytes));
            if (isThere == true) finished += bundle.BundleSize;
            else isComplete = isThere;
        }
        return isComplete;
    }

    public static string ToSize(long value, SizeUnits unit) => (value / Math.Pow(1024, (int)unit)).ToString("0", CultureInfo.InvariantCulture);

    public static (SizeUnits Unit, string Text) GetUnitAndSize(long value)
    {
        var unit = value >= 1024 * 1024 ? SizeUnits.MB : value >= 1024 ? SizeUnits.KB : SizeUnits.Byte;
        return (unit, ToSize(value, unit));
    }

    async Task<bool> DownloadPrimaryAssetBundles()
    {
        var total = GetDownloadSize(PrimaryLabels);
        if (total == 0) return true;
        progress.IsDownloadPhase = true;
        progress.BytesTotal = total;
        ShowReceived(0);
        var isComplete = await DownloadRequiredAssetBundlesAsync(PrimaryLabels, ShowReceived);
        progress.IsDownloadPhase = false;
        return isComplete == true;
    }

    async Task SimulateFakeDownload()
    {
        (progress.IsDownloadPhase, progress.BytesTotal) = (true, 50 * 1024 * 1024);
        for (var percent = 0; percent < 100; percent++)
        {
            ShowReceived(progress.BytesTotal * percent / 100);
            await frames.DelayUnscaled(0.1);
        }
        progress.IsDownloadPhase = false;
    }

    void ShowReceived(long bytes)
    {
        progress.BytesDownloaded = bytes;
        progress.UpdateCurrentStepProgress((float)bytes / progress.BytesTotal);
    }

    IReadOnlyList<AssetBundleLocationInfo> GetMissing(IReadOnlyCollection<string> labels) =>
        RemoteLoadPath == null ? [] : [.. _catalogue.Bundles.Where(bundle => bundle.Labels.Any(labels.Contains) && !cache.Holds(bundle))];

    async Task<BundleCatalogue?> FetchCatalogueAsync(string address, TimeSpan patience)
    {
        if (RemoteLoadPath == null) return null;
        try
        {
            using var limit = new CancellationTokenSource(patience);
            var text = await client.GetStringAsync(new Uri(RemoteLoadPath, address), limit.Token);
            var newest = BundleCatalogue.Parse(text);
            if (newest.Version != ReadKnownCatalogue().Version) SafeFile.Keep(_catalogueFile, text);
            return newest;
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException or IOException or JsonException)
        {
            TinyLog.Error("RemoteAssetManager :: The catalogue can't be read: {0}", failure.Message);
            return null;
        }
    }

    BundleCatalogue ReadKnownCatalogue()
    {
        try
        {
            return File.Exists(_catalogueFile) ? BundleCatalogue.Parse(File.ReadAllText(_catalogueFile)) : BundleCatalogue.Empty;
        }
        catch (Exception failure) when (BundleCache.IsBroken(failure))
        {
            EngineLog.Warning($"The kept catalogue can't be read: {failure.Message}");
            return BundleCatalogue.Empty;
        }
    }
}
