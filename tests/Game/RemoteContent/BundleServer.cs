/*
 * Serves zipped bundles and their catalogue over loopback HTTP, so that a test can run the
 * download code against real requests. StartAsync has to come first, because the address is known
 * only once the server listens on the port it was given. Offer then fills the catalogue and the
 * archives, from which AnswerAsync answers by the last part of the requested path. Tests steer and
 * check it through ConnectionsToLose and Requests.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Newtonsoft.Json;

namespace Velmora.Tests;

/// <summary>A content server on this machine that can break off in the middle of an archive.</summary>
sealed class BundleServer : IAsyncDisposable
{
    readonly WebApplication _web;
    readonly List<AssetBundleLocationInfo> _catalogue = [];
    readonly Dictionary<string, byte[]> _archives = [];

    BundleServer(WebApplication web) => _web = web;

    public Uri Address { get; private set; } = null!;

    /// <summary>The files that were asked for.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>
    /// Counts down with every archive request but not for the catalogue: with 3, three archives
    /// break off and the fourth arrives whole.
    /// </summary>
    public int ConnectionsToLose { get; set; }

    public static async Task<BundleServer> StartAsync()
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().UseUrls("http://127.0.0.1:0");
        var server = new BundleServer(builder.Build());
        server._web.Run(server.AnswerAsync);
        await server._web.StartAsync();
        // Port 0 becomes a real port during the start, so Urls is read after it. The closing slash
        // keeps relative names below "/bundles/".
        server.Address = new(server._web.Urls.First() + "/bundles/");
        return server;
    }

    /// <summary>Offers a bundle with one text as its only asset, under the label "start".</summary>
    public void Offer(string key, string text, string file = "asset.json", Func<AssetBundleLocationInfo, AssetBundleLocationInfo>? change = null)
    {
        using var archive = new MemoryStream();
        // The zip writes its directory when it is disposed, so this block must end before the
        // bytes are taken.
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        {
            Write(zip, "manifest.json", JsonConvert.SerializeObject(new[] { new BundledAsset(key, file, ["start"]) }));
            Write(zip, file, text);
        }
        var content = archive.ToArray();
        var bundle = new AssetBundleLocationInfo(key, Convert.ToHexStringLower(SHA256.HashData(content)), content.Length, 1, ["start"]);
        bundle = change?.Invoke(bundle) ?? bundle;
        // A second offer of the same name replaces the first, as a new release would.
        _catalogue.RemoveAll(known => known.BundleName == bundle.BundleName);
        _catalogue.Add(bundle);
        _archives[bundle.FileName + ".zip"] = content;
    }

    public ValueTask DisposeAsync() => _web.DisposeAsync();

    static void Write(ZipArchive zip, string file, string text)
    {
        using var writer = new StreamWriter(zip.CreateEntry(file).Open());
        writer.Write(text);
    }

    async Task AnswerAsync(HttpContext context)
    {
        var file = context.Request.Path.Value!.Split('/')[^1];
        Requests.Add(file);
        if (file == "catalogue.json")
        {
            await context.Response.WriteAsync(JsonConvert.SerializeObject(new BundleCatalogue($"{Requests.Count}", _catalogue)));
            return;
        }
        var archive = _archives[file];
        // The full length is announced even when half is sent, so the client can tell that the
        // archive is cut short.
        context.Response.ContentLength = archive.Length;
        if (ConnectionsToLose-- > 0)
        {
            await context.Response.Body.WriteAsync(archive.AsMemory(0, archive.Length / 2));
            await context.Response.Body.FlushAsync();
            context.Abort();
            return;
        }
        await context.Response.Body.WriteAsync(archive);
    }
}
