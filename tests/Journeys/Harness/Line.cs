using System.Collections.Concurrent;
using System.Net;
using System.Net.Http.Json;

namespace Velmora.Tests;

/// <summary>
/// The wire between game and server, on which a test makes trouble. A request is named by any piece of its address or body, such as the field
/// it asks for; the empty name means all. A trouble lasts for so many tries (the game makes three), or until it is disposed or the line mended.
/// </summary>
public sealed class Line(TimeProvider clock) : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
{
    /// <summary>What the server says in a refusal for which the test has no words of its own.</summary>
    public const string Refusal = "The server says no.";

    const int Always = int.MaxValue;

    /// <summary>As long as the game waits for an answer.</summary>
    static readonly TimeSpan TryLimit = TimeSpan.FromSeconds(15);

    static readonly TimeSpan Aftermath = TimeSpan.FromSeconds(0.5);

    readonly List<Trouble> _troubles = [];
    readonly ConcurrentQueue<string> _sent = [];
    int _travelling, _sentBeforeFailure;
    long _failedAt = long.MinValue;

    /// <summary>No request is with the server. Those that a trouble keeps waiting don't count.</summary>
    public bool IsQuiet => _travelling == 0;

    /// <summary>A request has just got no answer, or one that the line made up.</summary>
    public bool HasJustFailed => clock.GetTimestamp() < _failedAt + Aftermath.Ticks;

    /// <summary>Since the latest try of this request left, it or another has got no answer, or one that the line made up.</summary>
    public bool HasFailedSince(string request) => _sent.Skip(_sentBeforeFailure).All(sent => !sent.Contains(request)) && Count(request) > 0;

    /// <summary>Address and body of every try so far.</summary>
    public IEnumerable<string> Sent => _sent;

    /// <summary>The time limit is the line's, on its clock: a busy machine is no lost connection.</summary>
    public HttpClient CreateClient() => new(this, disposeHandler: false) { Timeout = Timeout.InfiniteTimeSpan };

    public int Count(string request) => _sent.Count(sent => sent.Contains(request));

    /// <summary>The server gets the request so many seconds late.</summary>
    public IDisposable Slow(double seconds, string request = "", int times = Always) =>
        Add(request, times, async (send, _, token) =>
        {
            await Task.Delay(TimeSpan.FromSeconds(seconds), clock, token).ConfigureAwait(false);
            return await send().ConfigureAwait(false);
        });

    /// <summary>The server does the work at once, but its answer waits until the trouble ends.</summary>
    public IDisposable Hold(string request) =>
        Add(request, Always, async (send, ended, token) =>
        {
            var answer = await send().ConfigureAwait(false);
            await ended.WaitAsync(token).ConfigureAwait(false);
            return answer;
        });

    /// <summary>The request never gets there.</summary>
    public IDisposable Cut(string request = "", int times = Always) => Add(request, times, (_, _, _) => throw new HttpRequestException("The line is cut."));

    /// <summary>The server does the work, but its answer never arrives.</summary>
    public IDisposable LoseAnswer(string request = "", int times = Always) =>
        Add(request, times, async (send, _, _) =>
        {
            (await send().ConfigureAwait(false)).Dispose();
            throw new HttpRequestException("The answer was lost.");
        });

    /// <summary>The server does nothing and says no.</summary>
    public IDisposable Refuse(string request, string message = Refusal, string? code = null, int times = Always) => Answer(request, new
    {
        errors = new[] { new { message, extensions = new { error_codes = code is null ? Array.Empty<string>() : [code], client_error = message } } },
    }, times);

    /// <summary>The server does nothing, and this is its whole answer.</summary>
    public IDisposable Answer(string request, object answer, int times = Always) =>
        Add(request, times, (_, _, _) => Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = JsonContent.Create(answer) }));

    /// <summary>Hears of each try before it leaves: a trouble that begins here meets it.</summary>
    public event Action<string>? Sending;

    public void Mend()
    {
        lock (_troubles) _troubles.ForEach(trouble => trouble.Dispose());
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var text = $"{request.RequestUri} {(request.Content == null ? "" : await request.Content.ReadAsStringAsync(token).ConfigureAwait(false))}";
        _sent.Enqueue(text);
        Sending?.Invoke(text);
        using var limit = new CancellationTokenSource(TryLimit, clock);
        using var either = CancellationTokenSource.CreateLinkedTokenSource(token, limit.Token);
        try
        {
            var answer = await (Take(text) is { } trouble ? trouble.Act(Send, trouble.Ended, either.Token) : Send()).ConfigureAwait(false);
            if (answer.StatusCode >= HttpStatusCode.InternalServerError || answer.Content is JsonContent) NoteFailure();
            return answer;
        }
        catch
        {
            NoteFailure();
            throw;
        }

        Task<HttpResponseMessage> Send() => Travel(request, either.Token);
    }

    void NoteFailure() => (_failedAt, _sentBeforeFailure) = (clock.GetTimestamp(), _sent.Count);

    async Task<HttpResponseMessage> Travel(HttpRequestMessage request, CancellationToken token)
    {
        Interlocked.Increment(ref _travelling);
        try
        {
            var answer = await base.SendAsync(request, token).ConfigureAwait(false);
            await answer.Content.LoadIntoBufferAsync(token).ConfigureAwait(false);
            return answer;
        }
        finally
        {
            Interlocked.Decrement(ref _travelling);
        }
    }

    Trouble Add(string request, int times, Act act)
    {
        var trouble = new Trouble(request, times, act);
        lock (_troubles) _troubles.Add(trouble);
        return trouble;
    }

    Trouble? Take(string request)
    {
        lock (_troubles) return _troubles.Find(trouble => trouble.Takes(request));
    }

    delegate Task<HttpResponseMessage> Act(Func<Task<HttpResponseMessage>> send, Task ended, CancellationToken token);

    sealed class Trouble(string name, int times, Act act) : IDisposable
    {
        readonly TaskCompletionSource _end = new(TaskCreationOptions.RunContinuationsAsynchronously);

        public Act Act => act;

        public Task Ended => _end.Task;

        public bool Takes(string request) => !Ended.IsCompleted && times > 0 && request.Contains(name) && times-- > 0;

        public void Dispose() => _end.TrySetResult();
    }
}
