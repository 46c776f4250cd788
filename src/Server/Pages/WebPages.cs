using System.Net;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server.Pages;

/// <summary>The few pages that open in a browser.</summary>
sealed class WebPages(GameServerOptions options)
{
    readonly string _folder = Path.Combine(options.ContentFolder, "pages");

    public void Map(IEndpointRouteBuilder web)
    {
        web.Get("/help", http => Show("help", "Help"));
        web.Get("/update", http => Show("update", "Update"));
        web.Get("/terms", http => Show("terms", "Terms"));
        web.Get("/privacy", http => Show("privacy", "Privacy"));
        // Shared links end in "?_p=" and what they are about.
        web.Get("/gift", http => Show("link", "A gift", $"tessaroll://talent-scout/{http.Request.Query["_p"]}"));
        web.Get("/invite", http => Show("link", "An invitation", $"tessaroll://friends-referral/{http.Request.Query["_p"]}"));
    }

    /// <param name="text">Goes where the page has a place for it.</param>
    public IResult Show(string name, string title, string text = "")
    {
        string Read(string file) => File.ReadAllText(Path.Combine(_folder, file + ".html"));
        var body = Read(name).Replace("{{text}}", WebUtility.HtmlEncode(text));
        return Results.Content(Read("frame").Replace("{{title}}", title).Replace("{{body}}", body), "text/html; charset=utf-8");
    }
}
