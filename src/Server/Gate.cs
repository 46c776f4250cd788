using System.Net;
using Microsoft.AspNetCore.Http;

namespace Velmora.Server;

/// <summary>Every request passes here. Any page in the player's browser can send requests to his machine: those are turned away.</summary>
static class Gate
{
    public static async Task Pass(HttpContext http, RequestDelegate next, Action<string> log)
    {
        try
        {
            if (HasForeignName(http) || IsFromForeignPage(http.Request))
                throw new BadHttpRequestException("This server answers only the game and its own pages.", StatusCodes.Status403Forbidden);
            // behind a proxy that encrypts, the addresses in the answers must lead through it too
            if (http.Request.Headers["X-Forwarded-Proto"] == Uri.UriSchemeHttps)
                http.Request.Scheme = Uri.UriSchemeHttps;
            await next(http);
        }
        catch (BadHttpRequestException refusal) when (CanAnswer(http))
        {
            await Results.Text(refusal.Message, statusCode: refusal.StatusCode).ExecuteAsync(http);
        }
        catch (Exception failure) when (CanAnswer(http))
        {
            log($"{http.Request.Method} {http.Request.Path} failed: {failure}");
            http.Response.StatusCode = StatusCodes.Status500InternalServerError;
        }
    }

    static bool CanAnswer(HttpContext http) => !http.RequestAborted.IsCancellationRequested && !http.Response.HasStarted;

    /// <summary>Whoever owns a name can point it at this machine, and a browser then takes the server for a part of his site.</summary>
    static bool HasForeignName(HttpContext http) =>
        http.Connection.LocalIpAddress is { } address && IPAddress.IsLoopback(address)
        && http.Request.Host.Host is var name && !IPAddress.TryParse(name, out _) && !name.Equals("localhost", StringComparison.OrdinalIgnoreCase);

    /// <summary>Browsers name the page with whatever it posts, and with its sockets. The game names none.</summary>
    static bool IsFromForeignPage(HttpRequest request) =>
        request.Headers.Origin is { Count: > 0 } origin && origin != $"http://{request.Host}" && origin != $"https://{request.Host}";
}
