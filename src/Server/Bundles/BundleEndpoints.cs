using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server;

/// <summary>What a client asks at its start: the settings of its build, and the content that came out since.</summary>
sealed class BundleEndpoints(GameServerOptions options)
{
    readonly string _content = Path.Combine(options.ContentFolder, "bundles");

    public void Map(IEndpointRouteBuilder web)
    {
        var shelf = new Lazy<BundleShelf>(() => new(_content, Path.Combine(options.DataFolder, "bundles")));
        web.MapGet("/configuration/{build}", ReadBuild);
        web.MapGet("/bundles/catalogue.json", () => Results.Json(shelf.Value.Catalogue));
        web.MapGet("/bundles/{file}", (string file) => shelf.Value.Find(file) is { } archive ? Results.File(archive, "application/zip") : Results.NotFound());
    }

    /// <summary>Read anew each time, so that a build can be sent elsewhere while the server runs. An unknown build gets an empty text.</summary>
    async Task<string> ReadBuild(string build)
    {
        using var builds = JsonDocument.Parse(await File.ReadAllBytesAsync(Path.Combine(_content, "builds.json")));
        return builds.RootElement.TryGetProperty(build, out var settings) ? settings.GetRawText() : "";
    }
}
