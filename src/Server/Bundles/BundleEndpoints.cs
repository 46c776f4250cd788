using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server;

/// <summary>The content that came out since a client was installed.</summary>
sealed class BundleEndpoints(GameServerOptions options)
{
    readonly string _content = Path.Combine(options.ContentFolder, "bundles");

    public void Map(IEndpointRouteBuilder web)
    {
        var shelf = new Lazy<BundleShelf>(() => new(_content, Path.Combine(options.DataFolder, "bundles")));
        web.MapGet("/bundles/catalogue.json", () => Results.Json(shelf.Value.Catalogue));
        web.MapGet("/bundles/{file}", (string file) => shelf.Value.Find(file) is { } archive ? Results.File(archive, "application/zip") : Results.NotFound());
    }
}
