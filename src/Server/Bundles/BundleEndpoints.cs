/*
 * Serves the catalogue of content bundles and the archives it names; the shelf is built at the
 * first request, since that packs every content folder.
 */
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server.Bundles;

/// <summary>The content that came out since a client was installed.</summary>
sealed class BundleEndpoints(GameServerOptions options)
{
    public void Map(IEndpointRouteBuilder web)
    {
        var shelf = new Lazy<BundleShelf>(() => new(options));
        web.Get("/bundles/catalogue.json", http =>
        {
            // Must run before List, or a font packed just now would be missing from this
            // catalogue.
            shelf.Value.Fonts.Prepare(http.Request.Query["with"]);
            return Results.Json(shelf.Value.List());
        });
        web.Get("/bundles/{file}", http => shelf.Value.Find(http.Part("file")) is { } archive ? Results.File(archive, "application/zip") : Results.NotFound());
    }
}
