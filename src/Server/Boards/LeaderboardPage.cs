/*
 * Shows a leaderboard as a web page to a player whom only a code identifies. The game asks for the
 * address and for a code that is bound to this path. Show takes the code back, finds the player
 * and has Leaderboards read the best places and his own, which Row turns into table rows.
 */
using System.Net;
using Microsoft.AspNetCore.Http;
using Velmora.Server.GraphQl;
using Velmora.Server.Pages;
using Velmora.Server.Pictures;
using Velmora.Server.Players;

namespace Velmora.Server.Boards;

/// <summary>A leaderboard in the browser, for the player whose code is in the address.</summary>
sealed class LeaderboardPage(Leaderboards boards, OneTimeCodes codes, PlayerStore players, WebPages pages) : IOperations
{
    public const string Path = "/leaderboard";

    [Query("init.leaderboard", Anyone = true)]
    public object Address() => new { leaderboardUrl = new ServedPath($"{Path}?type={Leaderboards.Weekly}"), isActive = true };

    [Query("user.leaderboardPageCode")]
    public string Code(Player player) => codes.Make(Path, player.Id);

    public IResult Show(HttpRequest request)
    {
        var type = request.Query["type"].ToString();
        // The type is checked first, so that an unknown board shows the help page without taking
        // the code.
        if (boards.Find(type) is not { } board || codes.Take(Path, request.Query["code"]) is not { } id || players.Find(id) is not { } player)
            return pages.Show(request, "leaderboard-help");
        var (best, own) = boards.Read(board, player);
        // His own row is added at the end only when he isn't among the best already.
        return pages.Show(request, "leaderboard", pages.Say(request, type), string.Concat(best.UnionBy([own], standing => standing.Entrant.Id).Select(standing => Row(standing, id))));
    }

    /// <summary>
    /// The row goes into the page as markup, so the name, which is free text, has to be encoded
    /// here.
    /// </summary>
    static string Row(Standing standing, string player) =>
        $"""
        <tr class="{(standing.Entrant.Id == player ? "own" : "")}"><td>{(standing.Rank == Ranking.Unranked ? "–" : standing.Rank)}</td>
        <td><img src="{Gallery.Crest(standing.Entrant.Crest).Path}" alt=""><bdi>{WebUtility.HtmlEncode(standing.Entrant.Name)}</bdi></td><td>{standing.Score}</td></tr>
        """;
}
