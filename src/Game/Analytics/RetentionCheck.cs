using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Analytics;

/// <summary>Whether the player has come back on the day (UTC) after his first. The server remembers both, so it is told once for all his machines.</summary>
public sealed class RetentionCheck(ClientGameStateService clientState, QueryManager queries, PreferenceStore preferences, GameOptions options, TimeProvider clock)
{
    /// <summary>In the preference store, left by earlier versions.</summary>
    public const string TimeFirstOpenKey = "timeFirstOpen", DayOneSentKey = "qel_retention_d1";

    public async Task Run(Action<AnalyticsEvent> send)
    {
        var session = queries.Session;
        if (await clientState.GetClientGameState() is not { } state || session != queries.Session) return;
        var now = clock.GetUtcNow().UtcDateTime;
        if ((state.TimeFirstOpen ?? await StoreFirstOpen(now)) is not { } firstOpen || now.Date - firstOpen.Date != TimeSpan.FromDays(1)) return;
        if (state.D1RetentionSet || preferences.GetInt(DayOneSentKey) == 1 || session != queries.Session) return;
        send(AnalyticsEvents.RetentionEvent(1));
        await clientState.UpdateClientGameState(stored => stored.D1RetentionSet = true);
    }

    /// <summary>The time that this machine knows, or else the present one.</summary>
    async Task<DateTime?> StoreFirstOpen(DateTime now)
    {
        var firstOpen = now;
        if (preferences.GetText(TimeFirstOpenKey) is { Length: > 0 } text && !DateTime.TryParse(text, options.Culture, out firstOpen))
        {
            EngineLog.Error("Cannot parse TimeFirstOpen.");
            return null;
        }
        await clientState.UpdateClientGameState(stored => stored.TimeFirstOpen ??= firstOpen);
        return firstOpen;
    }
}
