using System.Globalization;

namespace Velmora.Game;

/// <summary>Sends the game's requests as the player who is signed in.</summary>
public sealed class QueryManager(HttpService http, IApplicationErrorService errors, PreferenceStore preferences, TimeProvider clock)
{
    const string DeviceId = "DEVICE_ID";

    /// <summary>Shows the server who plays. Empty until a sign-in; lives in memory alone.</summary>
    public string AuthToken { get; set; } = "";

    /// <summary>Where a request that failed for good leads. Without a player's data there is no main menu to go to.</summary>
    public EGameState StateAfterFailure { get; set; } = EGameState.Welcome;

    /// <summary>Never throws for a failed request: see the answer.</summary>
    public async Task<BackendAnswer<T>> Send<T>(BackendRequest<T> request)
    {
        var answer = await http.Post(request, GetHeaders(request.NeedsPlayer));
        if (answer.Failure is { } failure && !request.IsQuiet) errors.Report(new QueryFailedError(failure, StateAfterFailure));
        return answer;
    }

    Dictionary<string, string> GetHeaders(bool asPlayer)
    {
        Dictionary<string, string> headers = new()
        {
            ["X-Request-Id"] = Guid.NewGuid().ToString(),
            ["X-Velmora-User-TZ"] = clock.GetLocalNow().ToString("zzz", CultureInfo.InvariantCulture).Replace(":", ""),
            ["X-Velmora-User-Device-Type"] = Environment.OSVersion.VersionString,
            ["device-id"] = GetDeviceId(),
        };
        if (asPlayer && AuthToken != "") headers["Authorization"] = "Bearer " + AuthToken;
        return headers;
    }

    /// <summary>A number of chance that says nothing about the machine. A sign-out forgets it.</summary>
    string GetDeviceId()
    {
        if (!preferences.Has(DeviceId)) preferences.Set(DeviceId, Guid.NewGuid().ToString());
        return preferences.GetText(DeviceId);
    }
}
