using System.Globalization;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Backend;

/// <summary>A request was refused or got no answer. Nothing of what it carried is in here.</summary>
/// <param name="StatusCode">Of HTTP; 0 when there was none.</param>
public readonly record struct BackendQueryErrorEvent(long StatusCode, string Url, object? Errors, string RequestError, string RequestType);

/// <summary>Sends the game's requests as the player who is signed in.</summary>
public sealed class QueryManager(HttpService http, VersionInfo version, IApplicationErrorService errors, PreferenceStore preferences, TimeProvider clock, Bus bus)
{
    public const string DeviceIdKey = "DEVICE_ID";

    const string TokenHasEnded = "unauthenticated";

    static readonly AsyncLocal<bool> IsUnasked = new();

    Task<bool>? _renewal;

    int _changes;

    /// <summary>Shows the server who plays. Empty until a sign-in; lives in memory alone.</summary>
    public string AuthToken { get; set; } = "";

    /// <summary>Gets another <see cref="AuthToken"/> when the server no longer takes the present one. False when there is none to be had.</summary>
    public Func<Task<bool>> RenewToken { get; set; } = () => Task.FromResult(false);

    /// <summary>Where a request that failed for good leads. Without a player's data there is no main menu to go to.</summary>
    public EGameState StateAfterFailure { get; set; } = EGameState.Welcome;

    /// <summary>Rises with each sign-in and sign-out. Work of several requests that began under another number belongs to another player.</summary>
    public int Session { get; private set; }

    /// <summary>Rises with each request that got no answer. The server may have done its work all the same.</summary>
    public int LostAnswers { get; private set; }

    /// <summary>Rises whenever the player is told of one.</summary>
    public int ReportedFailures { get; private set; }

    public void ChangePlayer() => Session++;

    /// <summary>The player hasn't asked for this work: when its requests fail, he isn't told, and stays where he is.</summary>
    public static async Task Quietly(Func<Task> work)
    {
        IsUnasked.Value = true;
        await work();
    }

    /// <summary>From here on he has asked after all, as when quiet work has shown him something that led him on.</summary>
    public static void EndQuiet() => IsUnasked.Value = false;

    /// <summary>The server has changed something of the player: questions that are on their way are asked anew.</summary>
    public void NoteChange() => _changes++;

    /// <summary>A number of chance that says nothing about the machine.</summary>
    public string GetDeviceId()
    {
        if (!preferences.Has(DeviceIdKey)) preferences.Set(DeviceIdKey, Guid.NewGuid().ToString());
        return preferences.GetText(DeviceIdKey);
    }

    /// <summary>Never throws for a failed request: see the answer.</summary>
    /// <exception cref="OperationCanceledException">It was turned away because its player has gone: the work that he left behind ends here.</exception>
    public async Task<BackendAnswer<T>> Send<T>(BackendRequest<T> request)
    {
        var (reports, session) = (ReportedFailures, Session);
        var answer = request.IsChange ? await Change(request) : await Read(request);
        if (answer.Reason is { } reason)
            bus.Publish(new BackendQueryErrorEvent(answer.StatusCode, http.GetUrl(request), answer.Errors.Select(error => error.Code).ToList(), reason, request.GetType().Name));
        if (answer.IsReached) return answer;
        LostAnswers++;
        // the next player has asked for nothing
        if (!request.IsQuiet && !IsUnasked.Value && (reports, session) == (ReportedFailures, Session)) Report();
        return answer;
    }

    async Task<BackendAnswer<T>> Change<T>(BackendRequest<T> request)
    {
        var answer = await Ask(request);
        NoteChange();
        return answer;
    }

    /// <summary>An answer that a change has overtaken may tell of the time before it, and would take it back on the screens: the server is asked anew.</summary>
    async Task<BackendAnswer<T>> Read<T>(BackendRequest<T> request)
    {
        while (true)
        {
            var (changes, session) = (_changes, Session);
            var answer = await Ask(request);
            if (changes == _changes || !request.IsPersonal || session != Session || answer.Data is null) return answer;
        }
    }

    /// <summary>A token that has ended is renewed.</summary>
    async Task<BackendAnswer<T>> Ask<T>(BackendRequest<T> request)
    {
        var session = Session;
        var token = request.NeedsPlayer ? AuthToken : "";
        var headers = GetHeaders(request, token);
        var answer = await http.Post(request, headers);
        if (token != "" && IsTurnedAway(answer) && session == Session && await HasNewToken(token) && session == Session)
        {
            headers["Authorization"] = "Bearer " + AuthToken;
            answer = await http.Post(request, headers);
        }
        var hasGone = session != Session || session > 0 && token == "";
        if (request.NeedsPlayer && hasGone && IsTurnedAway(answer)) throw new OperationCanceledException("The player has signed out.");
        return answer;
    }

    static bool IsTurnedAway<T>(BackendAnswer<T> answer) => answer.Errors.Any(error => error.Code == TokenHasEnded);

    /// <summary>Requests that meet the ended token together wait for one renewal.</summary>
    async Task<bool> HasNewToken(string ended)
    {
        if (AuthToken != ended) return AuthToken != "";
        if (_renewal is null or { IsCompleted: true }) _renewal = RenewToken();
        return await _renewal;
    }

    /// <summary>Of requests that were on their way together, the player hears once.</summary>
    void Report()
    {
        ReportedFailures++;
        errors.Report(new QueryFailedError(Terms.Get("Popups/ErrorDesc"), StateAfterFailure));
    }

    Dictionary<string, string> GetHeaders<T>(BackendRequest<T> request, string token)
    {
        var headers = new Dictionary<string, string>(request.Headers)
        {
            ["X-Request-Id"] = Guid.NewGuid().ToString(),
            ["X-Client-Version"] = version.ClientVersion,
            ["X-Velmora-User-TZ"] = clock.GetLocalNow().ToString("zzz", CultureInfo.InvariantCulture).Replace(":", ""),
            ["X-Velmora-User-Device-Type"] = Environment.OSVersion.VersionString,
            ["device-id"] = GetDeviceId(),
            ["accept-language"] = Terms.Language,
        };
        if (GameStateUtils.VelmoraGameStateService is { } states) headers["X-Velmora-App-Location"] = states.CurrentStateRp.CurrentValue.ToString();
        if (token == "") return headers;
        headers["Authorization"] = "Bearer " + token;
        // a desktop has no identifier for advertisers
        headers["X-Velmora-User-Device-ID"] = GetDeviceId();
        return headers;
    }
}
