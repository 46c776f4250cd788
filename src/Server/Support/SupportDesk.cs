using System.Net;
using Microsoft.AspNetCore.Http;
using Velmora.Server.GraphQl;
using Velmora.Server.Pages;
using Velmora.Server.Players;

namespace Velmora.Server.Support;

/// <summary>
/// The help page, with what the server's operator has written to a player: text files in "support/ID" below the data folder.
/// Those that the page has shown move into "read" there.
/// </summary>
sealed class SupportDesk(GameServerOptions options, OneTimeCodes codes, WebPages pages) : IOperations
{
    public const string Page = "/help";

    readonly Lock _moving = new();

    [Query("user.unreadSupportMessages")]
    public int Count(Player player) => Messages(Folder(player.Id)).Length;

    [Query("user.helpUrl")]
    public ServedPath Address(Player player) => new($"{Page}?code={codes.Make(Page, player.Id)}");

    /// <summary>Without a good code it is the page that everybody gets.</summary>
    public IResult Show(HttpRequest request)
    {
        if (codes.Take(Page, request.Query["code"]) is not { } player)
            return pages.Show(request, "help");
        lock (_moving)
        {
            var read = Path.Combine(Folder(player), "read");
            var unread = Messages(Folder(player));
            var letters = string.Concat(unread.Select(file => Letter(file, "letter new")).Concat(Messages(read).Select(file => Letter(file, "letter"))));
            var heading = letters == "" ? "" : $"<h2>{pages.Say(request, "messages")}</h2>";
            var page = pages.Show(request, "help", $"{pages.Say(request, "supportNumber")}\n{player}", heading + letters);
            // the operator may use a name again
            foreach (var file in unread)
                file.MoveTo(Path.Combine(Directory.CreateDirectory(read).FullName, $"{Guid.NewGuid():N}-{file.Name}"));
            return page;
        }
    }

    public void Forget(string player)
    {
        lock (_moving)
            if (Directory.Exists(Folder(player)))
                Directory.Delete(Folder(player), recursive: true);
    }

    string Folder(string player) => Path.Combine(options.DataFolder, "support", player);

    /// <summary>The newest first.</summary>
    static FileInfo[] Messages(string folder) =>
        Directory.Exists(folder) ? [.. new DirectoryInfo(folder).GetFiles("*.txt").OrderByDescending(file => file.LastWriteTimeUtc)] : [];

    static string Letter(FileInfo file, string look) => $"<p class=\"{look}\">{WebUtility.HtmlEncode(File.ReadAllText(file.FullName).Trim())}</p>";
}
