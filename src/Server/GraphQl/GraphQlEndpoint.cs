/*
 * Takes a request from its body to its JSON answer. The constructor collects the marked methods of
 * all groups into one table; Answer then parses the document, looks up each selected field,
 * settles who asks, and runs the fields either directly or inside one transaction. Values are
 * written as soon as their operation returns, into a buffer that is sent only when complete. A
 * Refusal thrown on the way replaces the whole answer with an error.
 */
using System.Buffers;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;
using Velmora.Server.Accounts;
using Velmora.Server.Changes;
using Velmora.Server.Players;

namespace Velmora.Server.GraphQl;

/// <summary>Answers documents: one request may select fields of several groups, and all of it happens or nothing.</summary>
sealed class GraphQlEndpoint(IEnumerable<IOperations> groups, PlayerStore players, Transactions transactions, KeptAnswers kept, Tokens tokens, GameServerOptions options)
{
    /// <summary>Clients ask for some twenty at the sign-in.</summary>
    const int MostFields = 100;

    sealed record Question(string? Query);

    /// <summary>Read apart from the question, and after it: anybody can send a lot of them, and they take many times their length.</summary>
    sealed record Given(JsonElement Variables);

    /// <summary>
    /// A method with several marks is entered once for each. Two marks with the same name make
    /// ToDictionary throw when the endpoint is built. Inherited methods aren't found, since only
    /// declared ones are asked for.
    /// </summary>
    readonly Dictionary<string, Operation> _operations = (
        from @group in groups
        from method in @group.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
        from mark in method.GetCustomAttributes<QueryAttribute>()
        select (mark.Name, Operation: new Operation(@group, method, mark))).ToDictionary(o => o.Name, o => o.Operation);

    /// <summary>
    /// Only a Refusal becomes an answer here, and the status code stays untouched; other exceptions
    /// pass on to the caller.
    /// </summary>
    public async Task Answer(HttpContext http)
    {
        byte[] answer;
        try
        {
            var body = await http.Request.ReadBody();
            answer = await Answer(Parse<Question>(body).Query ?? throw NoRequest(), body, http.Request);
        }
        catch (Refusal refusal)
        {
            answer = Errors(refusal);
        }
        http.Response.ContentType = "application/json; charset=utf-8";
        await http.Response.Body.WriteAsync(answer, http.RequestAborted);
    }

    async Task<byte[]> Answer(string query, byte[] body, HttpRequest http)
    {
        var selected = Documents.Read(query);
        // Each field is looked up before any runs, so an unknown one refuses the request before
        // its neighbours have done anything.
        var operations = selected.SelectMany(group => group.Members.Select(field => Find(group.Name, field.Name))).ToList();
        if (operations.Count > MostFields)
            throw new Refusal("This is too much for one request.");
        // One field that needs a sign-in makes the whole request need it. If all are for anyone,
        // the token isn't read, and operations get a null player even from somebody signed in.
        var id = operations.All(o => o.ForAnyone) ? null : tokens.PlayerOf(http.Headers.Authorization) ?? throw new Refusal("Sign in first.", "unauthenticated");
        // Anything but an object counts as no variables. An argument that is just a variable then
        // takes its parameter's default, or is refused as missing.
        var variables = Parse<Given>(body).Variables is { ValueKind: JsonValueKind.Object } given ? JsonObject.Create(given) : null;

        if (!operations.Any(o => o.NeedsTransaction))
            return Write(id is null ? null : await players.Current(id), null);
        // A query that takes the transaction but changes nothing gets no id, so its answer isn't
        // kept and it runs anew each time.
        var requestId = operations.Any(o => o.Changes) ? (string?)http.Headers["X-Request-Id"] : null;
        // The answer is written inside the transaction, because it is stored there too. For a
        // repeated id, Once returns the stored bytes and no operation runs.
        return await transactions.Run(transaction => kept.Once(id, requestId, body, transaction.Now, () => Write(id is null ? null : transaction.Player(id), transaction)));

        byte[] Write(Player? player, Transaction? transaction) =>
            Data(selected, (group, field) => Find(group.Name, field.Name).Run(field, variables, http.Headers, player, transaction), $"{http.Scheme}://{http.Host}");
    }

    static T Parse<T>(byte[] body) where T : class => Routes.Parse<T>(body) ?? throw NoRequest();

    static Refusal NoRequest() => new("This is no request.");

    /// <summary>
    /// The exact name wins over the group's "*", so experiments.ftueLoginScreen keeps its own rule
    /// on signing in. Unless the server is set up for developers, "debug" fields are refused just
    /// like unknown ones.
    /// </summary>
    Operation Find(string group, string field) =>
        (_operations.TryGetValue($"{group}.{field}", out var operation) || _operations.TryGetValue($"{group}.*", out operation)) && (group != "debug" || options.Developer)
            ? operation
            : throw new Refusal($"This server doesn't know {group}.{field}.", "unknown_operation");

    /// <summary>
    /// Operations run one after another in the order of the document, so a later field can see what
    /// an earlier one changed. The flush must come before the buffer is read: until then the
    /// writer's last bytes aren't counted in it.
    /// </summary>
    byte[] Data(IReadOnlyList<Field> groups, Func<Field, Field, object?> run, string address)
    {
        var buffer = new ArrayBufferWriter<byte>(4096);
        using var json = new Utf8JsonWriter(buffer);
        var writer = new AnswerWriter(json, address, options.UnknownMember);
        json.WriteStartObject();
        json.WriteStartObject("data");
        foreach (var group in groups)
        {
            json.WriteStartObject(group.Answer);
            foreach (var field in group.Members)
                writer.WriteMember(field.Answer, run(group, field), field.Members);
            json.WriteEndObject();
        }
        json.WriteEndObject();
        json.WriteEndObject();
        json.Flush();
        return buffer.WrittenSpan.ToArray();
    }

    /// <summary>
    /// The list of codes is there even when the refusal has none; it is then empty.
    /// </summary>
    public static byte[] Errors(Refusal refusal) => JsonSerializer.SerializeToUtf8Bytes(new
    {
        errors = new[] { new { message = refusal.Message, extensions = new { error_codes = refusal.Code is { } code ? [code] : Array.Empty<string>(), client_error = refusal.Message } } },
    });
}
