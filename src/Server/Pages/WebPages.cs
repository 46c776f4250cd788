using System.Net;
using System.Text.Json;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmora.Server.Pages;

/// <summary>The few pages that open in a browser, in its language.</summary>
sealed class WebPages(GameServerOptions options)
{
    /// <summary>Each has a folder with all pages. The first serves everybody else.</summary>
    static readonly string[] Languages = ["en", "de"];

    readonly string _folder = Path.Combine(options.ContentFolder, "pages");

    public void Map(IEndpointRouteBuilder web)
    {
        foreach (var name in new[] { "update", "rate", "terms", "privacy" })
            web.Get($"/{name}", http => Show(http.Request, name));
        // Shared links end in "?_p=" and what they are about.
        web.Get("/gift", http => Show(http.Request, "link", $"tessaroll://talent-scout/{http.Request.Query["_p"]}"));
        web.Get("/invite", http => Show(http.Request, "link", $"tessaroll://friends-referral/{http.Request.Query["_p"]}"));
    }

    /// <summary>The page's heading is also its title.</summary>
    /// <param name="text">Goes where the page has a place for it.</param>
    /// <param name="markup">Likewise, with all its texts encoded already.</param>
    public IResult Show(HttpRequest request, string name, string text = "", string markup = "")
    {
        var language = LanguageOf(request);
        var body = string.Join(markup, Read(language, $"{name}.html").Split("{{markup}}").Select(part => part.Replace("{{text}}", WebUtility.HtmlEncode(text))));
        var title = body.Split(["<h1>", "</h1>"], StringSplitOptions.None)[1];
        return Results.Content(Read("", "frame.html").Replace("{{language}}", language).Replace("{{body}}", body).Replace("<title>", $"<title>{title}"), "text/html; charset=utf-8");
    }

    /// <summary>A sentence of "words.json", to be shown on a page.</summary>
    public string Say(HttpRequest request, string key) => JsonSerializer.Deserialize<Dictionary<string, string>>(Read(LanguageOf(request), "words.json"))![key];

    /// <summary>Browsers list the languages that their user reads, the best first. The game may name its own before them.</summary>
    static string LanguageOf(HttpRequest request) =>
        $"{request.Query["Locale"]},{request.Headers.AcceptLanguage}".Split(',', StringSplitOptions.TrimEntries).Select(read => read.Split('-', ';')[0]).FirstOrDefault(Languages.Contains) ?? Languages[0];

    string Read(string language, string file) => File.ReadAllText(Path.Combine(_folder, language, file));
}
