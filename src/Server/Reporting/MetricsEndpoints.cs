/*
 * Hands out metrics tokens and stores what their holders push. GiveToken makes a token for a
 * device id; the machine then sends both as Basic credentials, which MachineOf checks, and
 * TakePush compares the device with the one in the path before Keep replaces that machine's file.
 */
using System.Text;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;

namespace Velmora.Server.Reporting;

/// <summary>Takes the metrics that games push, and keeps the latest of each machine in a file. A machine's token writes only its own.</summary>
sealed class MetricsEndpoints(Tokens tokens, GameServerOptions options)
{
    public const string TokenPath = "/reporting/token", PushPath = "/reporting/job/{device}";

    /// <summary>Anybody can get a token, so what is kept has limits.</summary>
    public const int MostMachines = 100, LongestPush = 64 * 1024;

    readonly string _folder = Path.Combine(options.DataFolder, "metrics");
    readonly Lock _files = new();

    public async Task<IResult> GiveToken(HttpContext http)
    {
        // The id becomes a file name in Keep, so only a GUID in its hyphenated form is taken.
        if (await http.Request.Read<TokenRequest>() is not { DeviceId: { } device } || !Guid.TryParseExact(device, "D", out _)) return Results.BadRequest();
        http.Response.GetTypedHeaders().Expires = options.Clock.GetUtcNow() + Tokens.LifeOf(TokenKind.Metrics);
        return Results.Json(new { device_id = device, token = tokens.Make(TokenKind.Metrics, device) });
    }

    public async Task<IResult> TakePush(HttpContext http)
    {
        if (MachineOf(http.Request.Headers.Authorization) is not { } device || device != http.Part("device")) return Results.StatusCode(StatusCodes.Status403Forbidden);
        using var body = new MemoryStream();
        await http.Request.Body.CopyToAsync(body, http.RequestAborted);
        if (body.Length > LongestPush) return Results.StatusCode(StatusCodes.Status413PayloadTooLarge);
        Keep(device, body.ToArray());
        return Results.Ok();
    }

    string? MachineOf(string? authorization)
    {
        // Credentials that decode to more than 256 bytes don't fit, and are turned away like
        // malformed ones.
        var decoded = new byte[256];
        return authorization?.Split(' ') is ["Basic", var encoded] && Convert.TryFromBase64String(encoded, decoded, out var length)
            && Encoding.UTF8.GetString(decoded, 0, length).Split(':') is [var device, var token] && tokens.Subject(TokenKind.Metrics, token) == device
            ? device : null;
    }

    void Keep(string device, byte[] metrics)
    {
        var file = Path.Combine(_folder, device + ".txt");
        // Making room and writing belong together: two new machines at once could otherwise both
        // count the same files and exceed the limit.
        lock (_files)
        {
            // Only a new machine needs room. The 99 files written last stay, and the new one makes
            // 100; a machine already known just overwrites its own.
            if (!File.Exists(file))
                foreach (var stale in Directory.CreateDirectory(_folder).GetFiles().OrderByDescending(kept => kept.LastWriteTimeUtc).Skip(MostMachines - 1))
                    stale.Delete();
            File.WriteAllBytes(file, metrics);
        }
    }

    sealed record TokenRequest([property: JsonPropertyName("device_id")] string? DeviceId);
}
