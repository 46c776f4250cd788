/*
 * Pushes the monitor's registry to the reporting address through an HTTP client that signs
 * requests with the current token. InitializeMetricsAndRunMetricPusherLoop takes up a stored
 * token, starts the pusher and then looks once a frame whether the deadline has passed; if so,
 * Renew requests a new token and Use puts it in force. A refused push only sets the deadline to 0
 * and leaves the asking to the loop. Cancelling the loop stops the renewal, while the pusher runs
 * on until Dispose.
 */
using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Text;
using Newtonsoft.Json;
using Prometheus;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Analytics;

public sealed record MetricsAuthTokenRequest([property: JsonProperty("device_id")] string DeviceId);

public sealed record MetricsAuthTokenResponse([JsonProperty("token")] string? Token);

/// <summary>Sends the monitor's metrics to the server once a second, as this machine's job. Nothing in the game starts it.</summary>
public sealed class MetricsPush(PerformanceMonitor monitor, BackEndEndpointConfig endpoints, QueryManager queries, HttpClient client, SecureStore secrets, Frames frames) : IDisposable
{
    public const string TokenKey = "metrics_token", DeadlineKey = "metrics_token_deadline";

    const int PushInterval = 1000, RetryPause = 5000;
    static readonly TimeSpan PushLimit = TimeSpan.FromSeconds(5);

    MetricPusher? _pusher;
    HttpClient? _pushClient;

    // the pusher's thread shares these two with the loop; the deadline is Unix time in milliseconds
    volatile AuthenticationHeaderValue? _credentials;
    /// <summary>
    /// Starts at 0, which is long past, so a run without a stored token asks for one in the first
    /// pass of the loop.
    /// </summary>
    long _deadline;

    long Now => frames.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    /// <summary>Keeps the push's token fresh until it is cancelled. The push itself lasts as long as this service.</summary>
    public async Task InitializeMetricsAndRunMetricPusherLoop(CancellationToken token)
    {
        // The closing slash lets the address of the token be appended: reporting/ and token/ give
        // reporting/token/, where reporting alone would be replaced.
        var address = new Uri(endpoints.Current.PlatformUrl + "reporting/");
        if (address.Scheme != Uri.UriSchemeHttps && !address.IsLoopback)
        {
            TinyLog.Error("Metrics are only pushed over https or within this machine");
            return;
        }
        var deviceId = queries.GetDeviceId();
        // A stored token without a readable deadline counts as due now: it signs pushes at once,
        // and the first pass of the loop asks for another.
        if (secrets.GetText(TokenKey) is { Length: > 0 } stored)
            Use(deviceId, stored, long.TryParse(secrets.GetText(DeadlineKey), CultureInfo.InvariantCulture, out var deadline) ? deadline : Now);
        StartPusher(address, deviceId);
        while (true)
        {
            await frames.DelayUnscaled(0, token);
            if (Interlocked.Read(ref _deadline) <= Now) await Renew(new Uri(address, "token/"), deviceId, token);
        }
    }

    public void Dispose()
    {
        if (_pusher != null) Detached.Run(_pusher.StopAsync);
        _pushClient?.Dispose();
    }

    void StartPusher(Uri address, string deviceId)
    {
        _pushClient = new HttpClient(new Credentials(this)) { Timeout = PushLimit };
        _pusher = new MetricPusher(new MetricPusherOptions
        {
            Endpoint = address.AbsoluteUri,
            Job = deviceId,
            IntervalMilliseconds = PushInterval,
            Registry = monitor.Registry,
            HttpClientProvider = () => _pushClient,
        });
        _pusher.Start();
    }

    async Task Renew(Uri address, string deviceId, CancellationToken token)
    {
        try
        {
            var (pushToken, expires) = await Request(address, deviceId, token);
            // a machine whose clock is far ahead must not ask in every frame
            Use(deviceId, pushToken, Math.Max(expires, Now + RetryPause));
            // The store gets the server's end, not the raised deadline. If that end lies 60 s
            // behind this clock, the run still waits 5 s, but the next start finds the token due
            // at once.
            secrets.Set(TokenKey, pushToken);
            secrets.Set(DeadlineKey, expires.ToString(CultureInfo.InvariantCulture));
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            // Only the deadline moves, so earlier credentials go on signing until a request
            // succeeds. After a cancellation the filter lets the exception through, which ends the
            // loop.
            Interlocked.Exchange(ref _deadline, Now + RetryPause);
            TinyLog.Error("No token for the metrics: {0}", failure.Message);
        }
    }

    async Task<(string Token, long Expires)> Request(Uri address, string deviceId, CancellationToken token)
    {
        using var body = new StringContent(JsonConvert.SerializeObject(new MetricsAuthTokenRequest(deviceId)), Encoding.UTF8, "application/json");
        using var answer = await client.PostAsync(address, body, token);
        answer.EnsureSuccessStatusCode();
        var payload = JsonConvert.DeserializeObject<MetricsAuthTokenResponse>(await answer.Content.ReadAsStringAsync(token));
        // The token's end comes from the Expires header, not from the body. An empty token or a
        // missing header throws, and Renew then tries again after its pause.
        return payload?.Token is { Length: > 0 } pushToken && answer.Content.Headers.Expires is { } expires
            ? (pushToken, expires.ToUnixTimeMilliseconds())
            : throw new InvalidDataException("The answer lacks the token or its end.");
    }

    void Use(string deviceId, string pushToken, long deadline)
    {
        // A new object for each token, because the handler compares references to tell whether the
        // token was replaced during a push.
        _credentials = new("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes($"{deviceId}:{pushToken}")));
        Interlocked.Exchange(ref _deadline, deadline);
    }

    /// <summary>Signs each push, and makes the token due when the server refuses it.</summary>
    sealed class Credentials(MetricsPush push) : DelegatingHandler(new SocketsHttpHandler { Proxy = new OutsideProxy() })
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            // Read once, so that the check after the answer compares with what signed this very
            // push, even if Renew has put a new object in place meanwhile.
            var credentials = request.Headers.Authorization = push._credentials;
            var answer = await base.SendAsync(request, token).ConfigureAwait(false);
            // without credentials a token is being asked for anyway, and replaced ones say nothing about the new ones
            if (answer.StatusCode == HttpStatusCode.Forbidden && credentials != null && ReferenceEquals(credentials, push._credentials)) Interlocked.Exchange(ref push._deadline, 0);
            return answer;
        }
    }
}
