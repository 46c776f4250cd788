using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;

namespace Velmora.Server.Matches;

/// <summary>Who may open the socket of a match, be it a short one or one of a season.</summary>
static class MatchDoor
{
    /// <summary>The player and his match; or none, and the answer tells why.</summary>
    /// <param name="isHis">Gets the ids of player and match.</param>
    public static (string Player, string Match)? Admit(HttpContext http, Tokens tokens, MatchSwitches switches, Func<string, string, bool> isHis)
    {
        var (player, id) = (tokens.PlayerOf(http.Request.Headers.Authorization), http.Part("id"));
        int? refusal = switches.Unreachable ? StatusCodes.Status503ServiceUnavailable
            : player is null ? StatusCodes.Status401Unauthorized
            : !isHis(player, id) ? StatusCodes.Status404NotFound
            : !http.WebSockets.IsWebSocketRequest ? StatusCodes.Status400BadRequest
            : null;
        if (refusal is null)
            return (player!, id);
        http.Response.StatusCode = refusal.Value;
        return null;
    }
}
