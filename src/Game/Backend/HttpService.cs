using System.Text;
using Velmora.Game.Framework;

namespace Velmora.Game.Backend;

/// <summary>Carries requests to the server and files from it. A request that gets no readable answer is sent again, twice.</summary>
public sealed class HttpService(HttpClient client, BackEndEndpointConfig endpoints, TimeProvider clock) : IDisposable
{
    static readonly TimeSpan TryLimit = TimeSpan.FromSeconds(15);
    static readonly TimeSpan[] Pauses = [TimeSpan.FromSeconds(0.5), TimeSpan.FromSeconds(1)];
    static readonly TimeSpan ReachabilityLimit = TimeSpan.FromSeconds(5);

    bool _hasEnded;

    public static HttpClient CreateClient() => new(new SocketsHttpHandler { Proxy = new OutsideProxy() }) { Timeout = TryLimit };

    public string GetUrl<T>(BackendRequest<T> request) => request.GetUrl(endpoints.Current);

    /// <summary>Every try carries the same headers, so the server knows a repeated request by its id.</summary>
    public async Task<BackendAnswer<T>> Post<T>(BackendRequest<T> request, IReadOnlyDictionary<string, string> headers)
    {
        var url = GetUrl(request);
        var body = request.GetBody();
        for (var attempt = 0; ; attempt++)
        {
            try
            {
                // a big answer takes a while to read: the screens go on meanwhile
                return await Task.Run(async () => BackendJson.ReadAnswer<T>(await Send(url, body, headers), request.ResultPath));
            }
            catch (Exception failure)
            {
                ThrowIfEnded();
                var name = request.GetType().Name;
                if (attempt == Pauses.Length)
                {
                    TinyLog.Error("{0} failed: {1} url: {2}", name, failure.Message, url);
                    return new(default, [], failure.Message) { StatusCode = (int?)(failure as HttpRequestException)?.StatusCode ?? 0 };
                }
                TinyLog.Error("{0} failed: {1} Retrying in {2} seconds", name, failure.Message, Pauses[attempt].TotalSeconds);
                await Task.Delay(Pauses[attempt], clock);
            }
        }
    }

    /// <summary>Nothing when the file can't be had; the log tells why.</summary>
    public async Task<byte[]?> GetFile(string url, CancellationToken token = default)
    {
        try
        {
            return await client.GetByteArrayAsync(url, token);
        }
        catch (Exception failure) when (_hasEnded || IsLost(failure) && !token.IsCancellationRequested)
        {
            ThrowIfEnded();
            TinyLog.Error("File {0} failed: {1}", url, failure.Message);
            return null;
        }
    }

    /// <summary>The game needs no more of the internet than its server.</summary>
    public async Task<bool> TestInternetConnection()
    {
        using var limit = new CancellationTokenSource(ReachabilityLimit, clock);
        try
        {
            using var answer = await client.GetAsync(endpoints.Current.PlatformUrl + "alive", limit.Token);
            return answer.IsSuccessStatusCode;
        }
        catch (Exception failure) when (IsLost(failure))
        {
            return false;
        }
    }

    public void Dispose() => _hasEnded = true;

    /// <summary>What was on its way when the game ended has nobody to tell.</summary>
    void ThrowIfEnded()
    {
        if (_hasEnded) throw new OperationCanceledException();
    }

    async Task<string> Send(string url, string body, IReadOnlyDictionary<string, string> headers)
    {
        using var message = new HttpRequestMessage(HttpMethod.Post, url) { Content = new StringContent(body, Encoding.UTF8, "application/json") };
        foreach (var (name, value) in headers) message.Headers.Add(name, value);
        using var answer = await client.SendAsync(message);
        answer.EnsureSuccessStatusCode();
        return await answer.Content.ReadAsStringAsync();
    }

    static bool IsLost(Exception failure) => failure is HttpRequestException or OperationCanceledException or IOException;
}
