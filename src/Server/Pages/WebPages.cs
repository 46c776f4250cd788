using System.Net;
using System.Text.RegularExpressions;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Velmora.Server.Content;

namespace Velmora.Server.Pages;

/// <summary>The few pages that open in a browser, in the language of the game that opened them, or else in the browser's.</summary>
sealed partial class WebPages(GameServerOptions options, Texts texts)
{
    readonly string _folder = Path.Combine(options.ContentFolder, "pages");

    public void Map(IEndpointRouteBuilder web)
    {
        foreach (var name in new[] { "update", "rate", "terms", "privacy-policy" })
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
        var page = Term().Replace(Read(name), term => texts.Say(language, term.Groups["term"].Value));
        var body = string.Join(markup, page.Split("{markup}").Select(part => part.Replace("{text}", WebUtility.HtmlEncode(text))));
        var title = body.Split(["<h1>", "</h1>"], StringSplitOptions.None)[1];
        var frame = Read("frame").Replace("{language}", language).Replace("{direction}", language == "ar" ? "rtl" : "ltr");
        return Results.Content(frame.Replace("<title>", $"<title>{title}").Replace("<body>", $"<body>{body}"), "text/html; charset=utf-8");
    }

    /// <summary>A sentence to be shown on a page.</summary>
    public string Say(HttpRequest request, string key) => texts.Say(LanguageOf(request), $"Pages/Words/{key}");

    /// <summary>Browsers list the languages that their user reads, the best first. The game names its own before them.</summary>
    string LanguageOf(HttpRequest request) =>
        texts.Spoken($"{request.Query["Locale"]},{request.Headers.AcceptLanguage}".Split(',', StringSplitOptions.TrimEntries).Select(read => read.Split(';')[0]));

    string Read(string page) => File.ReadAllText(Path.Combine(_folder, $"{page}.html"));

    [GeneratedRegex(@"\{\{(?<term>[^}]+)\}\}")]
    private static partial Regex Term();
}
