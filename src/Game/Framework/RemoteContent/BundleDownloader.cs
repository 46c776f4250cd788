using Material.Icons;
using Velmora.Game.App;

namespace Velmora.Game.Framework;

/// <summary>Brings bundles to this machine, one at a time.</summary>
public sealed class BundleDownloader(HttpClient client, BundleCache cache, NativeDialog dialog, Frames frames)
{
    const double PauseBetweenTries = 1;
    static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(10);

    readonly SemaphoreSlim _slot = new(1);

    /// <summary>
    /// True when the bundle is on this machine afterwards. A full disk is told, and the download goes on when the player has made room;
    /// none when he would rather do without the bundle.
    /// </summary>
    /// <param name="isNeeded">The game can't do without it: the player has no other choice.</param>
    /// <param name="received">Hears how many bytes of the present try have come.</param>
    public async Task<bool?> DownloadAsync(AssetBundleLocationInfo bundle, Uri address, bool isNeeded, Action<long> received)
    {
        await _slot.WaitAsync();
        try
        {
            for (var retries = 0; !cache.Holds(bundle); retries++)
            {
                if (retries > bundle.RetryCount) return false;
                if (retries > 0) await frames.DelayUnscaled(PauseBetweenTries);
                if (!await FindRoom(bundle, isNeeded)) return null;
                await TryAsync(bundle, address, received);
            }
            return true;
        }
        finally
        {
            _slot.Release();
        }
    }

    /// <summary>False when the player would rather do without the bundle.</summary>
    async Task<bool> FindRoom(AssetBundleLocationInfo bundle, bool isNeeded)
    {
        while (!cache.HasRoomFor(bundle))
        {
            var (title, advice, ok) = (Terms.Get("Popups/DiskFullTitle"), Terms.Get("Popups/DiskFullDesc"), Terms.Get("Common/Ok"));
            if (isNeeded) await dialog.AskAsync(title, advice, ok);
            else if (!await dialog.OfferAsync(title, advice, ok, Terms.Get("Common/NotNow"), icon: MaterialIconKind.AlertOutline)) return false;
        }
        return true;
    }

    async Task TryAsync(AssetBundleLocationInfo bundle, Uri address, Action<long> received)
    {
        try
        {
            await FetchAsync(address, cache.PrepareArchive(bundle), received);
            await cache.TakeArchiveAsync(bundle);
        }
        catch (Exception failure) when (failure is HttpRequestException or OperationCanceledException || BundleCache.IsBroken(failure))
        {
            TinyLog.Error("RemoteAssetManager :: {0}: {1}", bundle.BundleName, failure.Message);
        }
    }

    async Task FetchAsync(Uri address, string file, Action<long> received)
    {
        using var limit = new CancellationTokenSource(LongestSilence);
        using var answer = await client.GetAsync(address, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        answer.EnsureSuccessStatusCode();
        await using var source = await answer.Content.ReadAsStreamAsync(limit.Token);
        await using var target = File.Create(file);
        var buffer = new byte[64 * 1024];
        while (await source.ReadAsync(buffer, limit.Token) is > 0 and var count)
        {
            limit.CancelAfter(LongestSilence);
            await target.WriteAsync(buffer.AsMemory(0, count), limit.Token);
            received(target.Position);
        }
    }
}
