/*
 * Takes the place of the real socket in tests and keeps what the game does with it: Connects holds
 * the tries, Sent the texts. The test plays the server through Listener, which the last successful
 * ConnectAsync has set, with messages that Phase and Deed build. Refuses and Cut stand for a
 * failed connect and a broken line.
 */
namespace Velmora.Tests;

/// <summary>A socket whose other end is the test.</summary>
public sealed class FakeSockets : IWebSocketsManager
{
    public List<(string Url, IReadOnlyDictionary<string, string> Headers)> Connects { get; } = [];
    public List<string> Sent { get; } = [];
    /// <summary>
    /// Null until a connect succeeds, so Cut may not be called before; closing leaves it in place.
    /// </summary>
    public SocketListener Listener { get; private set; } = null!;
    public bool Refuses { get; set; }
    public bool IsWebSocketConnected { get; private set; }

    public static string Phase(string outcome) => $$"""
        { "data": { "eventType": "PhaseEvent", "event": { "Phase": { "outcome_action": { "outcome_action_type": "{{outcome}}" } } }, "narrative": { "data": [] } } }
        """;

    /// <summary>
    /// `actor` does the deed and `other` the build-up, but the trait belongs to "a" whatever is
    /// passed.
    /// </summary>
    public static string Deed(string outcome, string team = "home", string actor = "a", string other = "b", string time = "12") => $$"""
        { "data": { "momentId": 7, "eventType": "FootballerEvent", "narrative": { "data": ["Through!"] }, "event": { "Footballer": {
          "time": "{{time}}", "home_intensity_score": 3, "away_intensity_score": 1,
          "outcome_action": { "actor_ids": ["{{actor}}"], "outcome_action_type": "{{outcome}}", "team": "{{team}}" },
          "build_up_actions": [{ "actor_ids": ["{{other}}"], "tactical_traits": [{ "actor_id": "a", "id": 4, "effect": { "stat": "DEF", "modifier": 2 } }] }] } } } }
        """;

    public Task ConnectAsync(string url, IReadOnlyDictionary<string, string> headers, SocketListener listener)
    {
        // Noted before the refusal, so that refused tries count too.
        Connects.Add((url, headers));
        if (Refuses) throw new System.Net.WebSockets.WebSocketException("refused");
        (Listener, IsWebSocketConnected) = (listener, true);
        return Task.CompletedTask;
    }

    public Task<bool> SendTextAsync(string text)
    {
        // Without a connection the text is not noted and the answer is false.
        if (IsWebSocketConnected) Sent.Add(text);
        return Task.FromResult(IsWebSocketConnected);
    }

    public Task CloseAsync()
    {
        IsWebSocketConnected = false;
        return Task.CompletedTask;
    }

    public void Cut()
    {
        // Lowered before the listener hears of it, so that a reconnect made inside Failed is not
        // undone.
        IsWebSocketConnected = false;
        Listener.Failed("cut");
    }
}
