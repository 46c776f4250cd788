using System.Net.Http.Json;
using System.Text.Json.Nodes;
using Velmora.Server;
using Velmora.Server.Players;

namespace Velmora.Tests;

/// <summary>A server with its own data, and a client that talks to it as the game does.</summary>
sealed class TestServer : IAsyncDisposable
{
    const string Authenticate = "mutation User($token: String!) { user { authenticate(token: $token, guestUserId: $guestUserId) { token } } }";

    readonly HttpClient _http = new();
    readonly string _data = Directory.CreateTempSubdirectory().FullName;
    GameServer _server = null!;

    public HandClock Clock { get; } = new();
    public string? Token { get; set; }
    public Switches Switches => _server.Switches;

    public static async Task<TestServer> StartAsync()
    {
        var test = new TestServer();
        await test.Restart();
        return test;
    }

    public async Task Restart()
    {
        if (_server is not null)
            await _server.DisposeAsync();
        _server = await GameServer.StartAsync(new(_data) { Clock = Clock });
    }

    public async Task<JsonNode> Post(string path, object body, params (string Name, string Value)[] headers)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, $"{_server.Address}/{path}") { Content = JsonContent.Create(body) };
        if (Token is not null)
            request.Headers.Authorization = new("Bearer", Token);
        foreach (var (name, value) in headers)
            request.Headers.Add(name, value);
        var answer = await _http.SendAsync(request);
        return (await answer.EnsureSuccessStatusCode().Content.ReadFromJsonAsync<JsonNode>())!;
    }

    public Task<JsonNode> Ask(string document, object? variables = null, params (string Name, string Value)[] headers) =>
        Post("graphql", new { query = document, variables, operationName = (string?)null }, headers);

    /// <summary>Signs a new guest in.</summary>
    /// <returns>The player's id.</returns>
    public async Task<string> PlayAsGuest()
    {
        Token = null;
        var guest = (await Ask("query User { user { registerGuestUser { userId tokens { access refresh } } } }"))["data"]!["user"]!["registerGuestUser"]!;
        Assert.Null(Refusal(await SignIn((string)guest["tokens"]!["access"]!)));
        return (string)guest["userId"]!;
    }

    public async Task<JsonNode> SignIn(string access, string? guest = null, string? proof = null)
    {
        Token = null;
        var answer = await Ask(Authenticate, new { token = access, guestUserId = guest }, proof is null ? [] : [("X-Velmora-Guest-Token", proof)]);
        Token = (string?)answer["data"]?["user"]?["authenticate"]?["token"];
        return answer;
    }

    /// <returns>An access token.</returns>
    public async Task<string> CreateAccount(string email, string password)
    {
        var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = email, ["password"] = password });
        (await _http.PostAsync($"{_server.Address}/account/create", form)).EnsureSuccessStatusCode();
        return (string)(await Post("account/login/", new { username = email, password }))["data"]!["access"]!;
    }

    public Player Player(string id) => _server.Players.Get(id);

    public Task Change(string id, Action<Player> change) => _server.Players.Change(id, change);

    public static string? Refusal(JsonNode answer) => (string?)answer["errors"]?[0]?["message"];

    public static string? Code(JsonNode answer) => (string?)answer["errors"]?[0]?["extensions"]?["error_codes"]?.AsArray().FirstOrDefault();

    public async ValueTask DisposeAsync()
    {
        await _server.DisposeAsync();
        _http.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
