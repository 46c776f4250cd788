using System.Net;

namespace Velmora.Tests;

/// <summary>
/// Answers the client's requests in place of a game server: <c>server.Answer("serverTime", "...")</c> gives the whole text for each request
/// that has this word in its address or body.
/// </summary>
public sealed class FakeServer : HttpMessageHandler
{
    readonly List<(string Word, Func<HttpResponseMessage> Answer)> _answers = [];

    /// <summary>What arrived, each with its headers.</summary>
    public List<(string Url, string Body, Dictionary<string, string> Headers)> Requests { get; } = [];

    public ErrorList Errors { get; } = new();

    public void Answer(string word, string text) => Answer(word, () => new(HttpStatusCode.OK) { Content = new StringContent(text) });

    /// <summary>The newest answer for a word holds. To lose a request, throw an <see cref="HttpRequestException"/>.</summary>
    public void Answer(string word, Func<HttpResponseMessage> answer) => _answers.Insert(0, (word, answer));

    public HttpService Connect()
    {
        var endpoints = new BackEndEndpointConfig();
        endpoints.Initialize(new BackEndEndpoint(BackEndEndpointType.Production, new("http://game.test")));
        return new(new HttpClient(this), endpoints, new HastyClock());
    }

    public QueryManager CreateQueries(PreferenceStore? preferences = null) =>
        new(Connect(), VersionInfo.OfThisProgram, Errors, preferences ?? new(Path.Combine(AppContext.BaseDirectory, "players", $"{Guid.NewGuid()}.json")), new HastyClock(), new Bus());

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
    {
        var url = request.RequestUri!.AbsoluteUri;
        var body = request.Content == null ? "" : await request.Content.ReadAsStringAsync(token);
        Requests.Add((url, body, request.Headers.ToDictionary(header => header.Key, header => header.Value.Single(), StringComparer.OrdinalIgnoreCase)));
        var answer = _answers.FirstOrDefault(answer => url.Contains(answer.Word) || body.Contains(answer.Word)).Answer
            ?? throw new HttpRequestException($"Nothing is prepared for {url} {body}");
        return answer();
    }

    public sealed class ErrorList : List<IError>, IApplicationErrorService
    {
        public void Report(Exception exception) => throw exception;

        public void Report(IError error) => Add(error);
    }
}
