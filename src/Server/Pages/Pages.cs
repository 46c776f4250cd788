using Microsoft.AspNetCore.Http;

namespace Velmora.Server;

/// <summary>The few pages that open in a browser.</summary>
sealed class Pages(GameServerOptions options)
{
    readonly string _folder = Path.Combine(options.ContentFolder, "pages");

    /// <param name="message">A sentence of our own, shown as a warning.</param>
    public IResult Show(string name, string title, string? message = null)
    {
        string Read(string file) => File.ReadAllText(Path.Combine(_folder, file + ".html"));
        var body = Read(name).Replace("{{message}}", message is null ? "" : $"<p class=\"wrong\">{message}</p>");
        return Results.Content(Read("frame").Replace("{{title}}", title).Replace("{{body}}", body), "text/html; charset=utf-8");
    }
}
