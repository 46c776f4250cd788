/*
 * Runs a GameServer inside the test process and speaks to it over HTTP. StartAsync makes the
 * instance and Restart starts the server; the data folder, clock, token and collected faults
 * belong to the TestServer and so outlive a restart. Requests go from Ask through Post to Send,
 * which adds the current token. Service, Player and Change bypass HTTP and reach into the running
 * server, for setting up a state or checking it.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text;
using System.Text.Json.Nodes;
using Velmora.Server;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Tests;

/// <summary>A server with its own data, and a client that talks to it as the game does.</summary>
sealed class TestServer : IAsyncDisposable
{
    const string Authenticate = "mutation User($token: String!) { user { authenticate(token: $token, guestUserId: $guestUserId) { token } } }";

    readonly HttpClient _http = new();
    /// <summary>
    /// Null until the first Restart, which StartAsync awaits before it hands the instance out.
    /// </summary>
    GameServer _server = null!;

    public string Data { get; } = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// The server's log lines; Post adds them to its exception, so a failed request shows what went
    /// wrong inside.
    /// </summary>
    public List<string> Faults { get; } = [];
    public HandClock Clock { get; } = new() { RingsTimers = true };
    /// <summary>
    /// Sent as the bearer of later requests and sockets; null sends none. Tests change players by
    /// exchanging it.
    /// </summary>
    public string? Token { get; set; }
    public GameServer Server => _server;
    public Switches Switches => _server.Switches;

    /// <summary>Operations, listeners and tables of a test's own.</summary>
    public Type[] Features { get; init; } = [];

    /// <summary>Holds from the next start on.</summary>
    public bool Developer { get; set; }

    public static async Task<TestServer> StartAsync(params Type[] features)
    {
        // Features must be set before Restart, which hands them to the server as it starts.
        var test = new TestServer { Features = features };
        await test.Restart();
        return test;
    }

    public async Task Restart()
    {
        // their rewards would lie among those that other tests count
        var hasDrills = _server?.Switches.Drills == true;
        // The old server must be gone before a new one opens the same data folder. On the first
        // start there is none, so hasDrills is false.
        if (_server is not null)
            await _server.DisposeAsync();
        // Switches belong to the server and are lost with it, so drills are carried over by hand
        // and the tutorial is turned off on every start.
        _server = await GameServer.StartAsync(new(Data) { Clock = Clock, Developer = Developer, Log = Faults.Add, Extend = services => Array.ForEach(Features, services.HangIn) });
        (_server.Switches.Drills, _server.Switches.Tutorial) = (hasDrills, false);
    }

    public T Service<T>() where T : notnull => _server.Get<T>();

    /// <summary>Sends just this, and takes any status. Without a body it is a GET.</summary>
    public async Task<(HttpStatusCode Status, string Text)> Send(string path, HttpContent? body = null, params (string Name, string Value)[] headers)
    {
        // The path is resolved against the address of the present server, as it may change with a
        // restart.
        var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, new Uri(new(_server.Address), path)) { Content = body };
        if (Token is not null)
            request.Headers.Authorization = new("Bearer", Token);
        foreach (var (name, value) in headers)
            request.Headers.TryAddWithoutValidation(name, value);
        using var answer = await _http.SendAsync(request);
        return (answer.StatusCode, await answer.Content.ReadAsStringAsync());
    }

    /// <summary>Every row of every table, as text.</summary>
    public List<string> Rows() => [.. Service<Database>().All("select name from sqlite_schema where type = 'table'", row => row.GetString(0))
        .SelectMany(table => Service<Database>().All($"select * from {table}", row =>
            $"{table}: {string.Join(' ', Enumerable.Range(0, row.FieldCount).Select(i => row[i] is byte[] bytes ? Encoding.UTF8.GetString(bytes) : row[i]))}"))];

    public async Task<JsonNode> Post(string path, object body, params (string Name, string Value)[] headers)
    {
        var (status, text) = await Send(path, JsonContent.Create(body), headers);
        // Anything but 200 throws, even another success status. A refused GraphQL operation
        // arrives as 200 with errors in its body, so it is returned and Refusal can read it.
        return status == HttpStatusCode.OK ? JsonNode.Parse(text)! : throw new HttpRequestException($"{status} {string.Join('\n', Faults)}");
    }

    public Task<JsonNode> Ask(string document, object? variables = null, params (string Name, string Value)[] headers) =>
        Post("graphql", new { query = document, variables, operationName = (string?)null }, headers);

    /// <summary>Signs a new guest in.</summary>
    /// <returns>The player's id.</returns>
    public async Task<string> PlayAsGuest()
    {
        // A player signed in earlier must not appear as the sender of the registration. SignIn
        // then sets the new guest's token.
        Token = null;
        var guest = (await Ask("query User { user { registerGuestUser { userId tokens { access refresh } } } }"))["data"]!["user"]!["registerGuestUser"]!;
        Assert.Null(Refusal(await SignIn((string)guest["tokens"]!["access"]!)));
        return (string)guest["userId"]!;
    }

    public async Task<JsonNode> SignIn(string access, string? guest = null, string? proof = null)
    {
        Token = null;
        var answer = await Ask(Authenticate, new { token = access, guestUserId = guest }, proof is null ? [] : [("X-Velmora-Guest-Token", proof)]);
        // A refused sign-in leaves the token null, so later requests go out as nobody's and not as
        // the previous player's.
        Token = (string?)answer["data"]?["user"]?["authenticate"]?["token"];
        return answer;
    }

    /// <returns>An access token.</returns>
    public async Task<string> CreateAccount(string email, string password)
    {
        // Creating takes a form and logging in takes JSON, with the email as username. Nobody is
        // signed in by this; the returned token has to go to SignIn.
        var form = new FormUrlEncodedContent(new Dictionary<string, string> { ["email"] = email, ["password"] = password });
        (await _http.PostAsync($"{_server.Address}/account/create", form)).EnsureSuccessStatusCode();
        return (string)(await Post("account/login/", new { username = email, password }))["data"]!["access"]!;
    }

    /// <summary>
    /// Comes from the server running now, so fetch it again after a restart.
    /// </summary>
    public Player Player(string id) => _server.Players.Get(id);

    public Task Change(string id, Action<Player> change) => _server.Players.Change(id, change);

    /// <summary>
    /// Only the first error's message; null means that the answer has no errors, which is how tests
    /// recognise success.
    /// </summary>
    public static string? Refusal(JsonNode answer) => (string?)answer["errors"]?[0]?["message"];

    public static string? Code(JsonNode answer) => (string?)answer["errors"]?[0]?["extensions"]?["error_codes"]?.AsArray().FirstOrDefault();

    public async ValueTask DisposeAsync()
    {
        // The server stops first, since it works in the folder that is deleted last.
        await _server.DisposeAsync();
        _http.Dispose();
        Directory.Delete(Data, recursive: true);
    }
}
