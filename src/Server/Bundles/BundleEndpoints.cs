using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server.Bundles;

/// <summary>The content that came out since a client was installed.</summary>
sealed class BundleEndpoints(GameServerOptions options)
{
    readonly string _content = Path.Combine(options.ContentFolder, "bundles");

    public void Map(IEndpointRouteBuilder web)
    {
        var shelf = new Lazy<BundleShelf>(() => new(_content, Path.Combine(options.DataFolder, "bundles")));
        web.Get("/bundles/catalogue.json", http => Results.Json(shelf.Value.Catalogue));
        web.Get("/bundles/{file}", http => shelf.Value.Find(http.Part("file")) is { } archive ? Results.File(archive, "application/zip") : Results.NotFound());
    }
}
