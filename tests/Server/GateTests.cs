using System.Net;
using System.Net.Http.Headers;
using System.Text.Json;

namespace Velmora.Tests;

/// <summary>What no honest client sends gets a clear refusal, and changes nothing.</summary>
public class GateTests
{
    const string Json = "application/json", Form = "application/x-www-form-urlencoded";
    const string Register = "{ user { registerGuestUser { userId } } }", NewAccount = "email=eve@example.org&password=battery+staple";

    /// <param name="Told">A part of the refusal.</param>
    sealed record Odd(string Told, string Body, string Path = "graphql", string Type = Json, (string, string)? Header = null);

    static readonly Dictionary<string, Odd> Table = new()
    {
        ["2,000 aliases of a long text"] = new("too much", Ask(
            $"mutation {{ user {{ updateClientGameState(input: $input) {{ {Aliases(2000, "gameState")} }} }} }}", $$"""{ "input": { "gameState": "{{new string('x', 60_000)}}" } }""")),
        ["10,000 aliases in each card"] = new("too much", Ask($"{{ footballers {{ userFootballers {{ {Aliases(10_000, "id")} }} }} }}")),
        ["a few aliases on each level"] = new("more than once", Ask($"{{ footballers {{ userFootballers {{ {Aliases(9, $"cardData {{ {Aliases(9, "cardName")} }}")} }} }} }}")),
        ["100 guests"] = new("more than once", Ask($"{{ user {{ {Aliases(100, "registerGuestUser { userId }")} }} }}")),
        ["100 groups with a guest each"] = new("more than once", Ask($"{{ {Aliases(100, "user { registerGuestUser { userId } }")} }}")),
        ["100 guests, each for another type"] = new("inside a field", Ask($"{{ user {{ {Fragments(100, "registerGuestUser { userId }")} }} }}")),
        ["100 groups, each for another type"] = new("inside a field", Ask($"{{ {Fragments(100, "user { registerGuestUser { userId } }")} }}")),
        ["an alias of 50 kB in each card"] = new("too much", Ask($"{{ footballers {{ userFootballers {{ {new string('a', 50_000)}: id }} }} }}")),
        ["100,000 numbers in the document"] = new("too much", Ask($"{{ squads {{ getSquad(squadId: [{string.Join(' ', Enumerable.Repeat(1, 100_000))}]) {{ id }} }} }}")),
        ["one variable again and again"] = new("twice", Ask("{ squads { squadPreview(squad: { roster: [$place, $place] }) { teamOvr } } }", $$"""{ "place": {{Place("0")}} }""")),
        ["a preview of 1,000 cards"] = new("eleven cards", Ask("{ squads { squadPreview(squad: { roster: $roster }) { teamOvr } } }",
            $$"""{ "roster": [{{string.Join(',', Enumerable.Repeat("""{ "pitchArea": "CM", "footballerId": "x" }""", 1000))}}] }""")),
        ["a guest, and then a refusal"] = new("Sign in again", Ask("""{ user { registerGuestUser { userId } authenticate(token: "x") { token } } }""")),
        ["a text without end"] = new("be read", Ask("mutation { user { updateClientGameState(input: { gameState: $text }) { gameState } } }", $$"""{ "text": "{{new string('x', 200_000)}}" }""")),

        ["plain text"] = new("takes JSON", Ask(Register), Type: "text/plain"),
        ["a foreign page"] = new("only the game", Ask(Register), Header: ("Origin", "https://example.org")),
        ["a page on another port"] = new("only the game", Ask(Register), Header: ("Origin", "http://127.0.0.1:1")),
        ["a foreign page's form"] = new("only the game", NewAccount, "account/create", Form, ("Origin", "null")),
        ["a foreign name for this machine"] = new("only the game", Ask(Register), Header: ("Host", "example.org")),
        ["JSON to the form"] = new("takes a form", """{ "email": "eve@example.org" }""", "account/create"),
        ["a form without end"] = new("be read", string.Join('&', Enumerable.Repeat("a=b", 5000)), "account/create", Form),
        ["a form in UTF-7"] = new("be read", NewAccount, "account/create", Form + "; charset=utf-7"),
        ["half a pair as e-mail"] = new("is wrong", """{ "username": "\ud800", "password": "x" }""", "account/login"),

        ["a used id with another body"] = new("request_id_reused", Rename("Somebody new"), Header: ("X-Request-Id", "used")),
        ["an id without end"] = new("no request id", Rename("Somebody new"), Header: ("X-Request-Id", new string('x', 5000))),

        ["a Hangul filler in a name"] = new("invalid", Rename(@"Taken\u3164")),
        ["a tag space in a name"] = new("invalid", Rename(@"Taken\udb40\udc20")),
        ["a variation selector in a name"] = new("invalid", Rename(@"Taken\ufe00")),
        ["nothing but accents as a name"] = new("invalid", Rename(@"\u0301\u0301\u0301")),
        ["U+FFFE in a name"] = new("invalid", Rename(@"Taken\ufffe")),
        ["half a pair in a name"] = new("be read|no request", Rename(@"Taken\ud800")),
        ["half a pair written into the document"] = new("be read|Syntax", Ask("""mutation { user { setUsername(input: { username: "Taken\ud800" }) { username } } }""")),
        ["half a pair as a member"] = new("be read|no request", Ask(Register, """{ "\ud800": 1 }""")),
        ["a squad name of 200 kB"] = new("be read", Squad(name: new string('x', 200_000))),
        ["a squad name of 1 kB"] = new("max_length", Squad(name: new string('x', 1000))),

        ["a coordinate 1e999"] = new("be read", Squad(Place("1e999"))),
        ["a coordinate NaN"] = new("be read", Squad(Place("\"NaN\""))),
        ["a hole in the roster"] = new("be read", Squad("null")),
        ["a hole written into the document"] = new("be read", Ask("{ squads { squadPreview(squad: { roster: [$nothing] }) { teamOvr } } }")),
        ["lists in lists"] = new("be read", Ask($"{{ squads {{ getSquad(squadId: {new string('[', 70)}{new string(']', 70)}) {{ id }} }} }}")),
        ["an argument twice"] = new("twice", Ask("""mutation { user { setUserLanguage(input: "de", input: "fr") } }""")),
        ["a member twice in the document"] = new("twice", Ask("""mutation { user { setUsername(input: { username: "One", username: "Two" }) { username } } }""")),
        ["a member twice in a variable"] = new("be read|no request", Rename("One\", \"username\": \"Two")),
        ["a member twice in other letters"] = new("be read|no request", Rename("One\", \"USERNAME\": \"Two")),
        ["a variable twice"] = new("be read|no request", Ask("mutation { user { setUserLanguage(input: $a) } }", """{ "a": "de", "a": "fr" }""")),
    };

    public static TheoryData<string> Cases => [.. Table.Keys];

    [Theory, MemberData(nameof(Cases))]
    public async Task Refuses(string what)
    {
        var odd = Table[what];
        await using var server = await TestServer.StartAsync();
        var squad = server.Player(await server.PlayAsGuest()).Squads[0].Id;
        Assert.StartsWith("{\"data\"", (await server.Send("graphql", Body(Rename("Taken"), Json), ("X-Request-Id", "used"))).Text);
        var before = server.Rows();

        var (status, text) = await server.Send(odd.Path, Body(odd.Body.Replace("SQUAD", squad), odd.Type), odd.Header is { } header ? [header] : []);

        Assert.Empty(server.Faults);
        Assert.True(status < HttpStatusCode.InternalServerError);
        Assert.Matches(odd.Told, text);
        Assert.Equal(before, server.Rows());
    }

    [Fact]
    public async Task LetsItsOwnPagesIn()
    {
        await using var server = await TestServer.StartAsync();
        var (_, page) = await server.Send("account/create", Body(NewAccount, Form), ("Host", "localhost:5080"), ("Origin", "http://localhost:5080"));
        Assert.Contains("Your account is ready", page);
    }

    [Fact]
    public async Task BehindAProxyThatEncryptsItsAddressesAreEncryptedToo()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();

        var (_, answer) = await server.Send("graphql", Body(Ask("{ user { accountDeletionUrl } }"), Json), ("Host", "localhost:8443"), ("X-Forwarded-Proto", "https"));

        Assert.Contains("\"https://localhost:8443/", answer);
    }

    [Fact]
    public async Task AMemberInOtherLettersIsAnsweredOnce()
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();

        var answer = await server.Ask("{ user { userDetails { username Username USERNAME } } }");

        Assert.Single(answer["data"]!["user"]!["userDetails"]!.AsObject());
    }

    static StringContent Body(string text, string type) => new(text, MediaTypeHeaderValue.Parse(type));

    static string Ask(string document, string variables = "null") => $$"""{ "query": {{JsonSerializer.Serialize(document)}}, "variables": {{variables}} }""";

    static string Aliases(int count, string field) => string.Join(' ', Enumerable.Range(0, count).Select(i => $"a{i}: {field}"));

    static string Fragments(int count, string field) => string.Join(' ', Enumerable.Range(0, count).Select(i => $"... on T{i} {{ {field} }}"));

    static string Rename(string name) => Ask("mutation { user { setUsername(input: $input) { username } } }", $$"""{ "input": { "username": "{{name}}" } }""");

    static string Place(string x) => $$"""{ "pitchArea": "CM", "pitchAreaRelativeCoords": { "x": {{x}}, "y": 0 } }""";

    static string Squad(string roster = "", string name = "First eleven") =>
        Ask("mutation { squads { updateSquad(squad: $squad) { id } } }", $$"""{ "squad": { "id": "SQUAD", "name": "{{name}}", "roster": [{{roster}}] } }""");
}
