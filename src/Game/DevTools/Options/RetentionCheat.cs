/*
 * Moves the date of the first opening one day back with each press, both in the preferences and in
 * the client's game state.
 */
using System.ComponentModel;
using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.DevTools;

public sealed class RetentionCheat(PreferenceStore preferences, ClientGameStateService clientState, GameOptions options, TimeProvider clock)
{
    /// <summary>On this machine and on the server, whose date holds once it has one.</summary>
    [Category("Retention")]
    public Task RemoveOneDay()
    {
        // Missing or unreadable text counts as now, so that the first press stores yesterday.
        // Reading and writing share one culture, or the next press might not parse the date.
        var firstOpen = DateTime.TryParse(preferences.GetText(RetentionCheck.TimeFirstOpenKey), options.Culture, out var stored) ? stored : clock.GetUtcNow().UtcDateTime;
        preferences.Set(RetentionCheck.TimeFirstOpenKey, firstOpen.AddDays(-1).ToString(options.Culture));
        // A date that is null stays null.
        return clientState.UpdateClientGameState(state => state.TimeFirstOpen = state.TimeFirstOpen?.AddDays(-1));
    }
}
