using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server;

/// <summary>The few pages that open in a browser.</summary>
sealed class Pages(GameServerOptions options)
{
    readonly string _folder = Path.Combine(options.ContentFolder, "pages");

    public void Map(IEndpointRouteBuilder web)
    {
        web.MapGet("/help", () => Show("help", "Help"));
        web.MapGet("/terms", () => Show("terms", "Terms"));
        web.MapGet("/privacy", () => Show("privacy", "Privacy"));
        // Shared links end in "?_p=" and what they are about.
        web.MapGet("/gift", (string? _p) => Show("link", "A gift", $"tessaroll://talent-scout/{_p}"));
        web.MapGet("/invite", (string? _p) => Show("link", "An invitation", $"tessaroll://friends-referral/{_p}"));
    }

    /// <param name="text">Goes where the page has a place for it.</param>
    public IResult Show(string name, string title, string text = "")
    {
        string Read(string file) => File.ReadAllText(Path.Combine(_folder, file + ".html"));
        var body = Read(name).Replace("{{text}}", WebUtility.HtmlEncode(text));
        return Results.Content(Read("frame").Replace("{{title}}", title).Replace("{{body}}", body), "text/html; charset=utf-8");
    }
}
