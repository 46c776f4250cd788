/*
 * Ends the tutorial at once or sets it back to its start. The skip marks it completed before it
 * reloads the player and home, so that both are built on the new state. The reset goes on only
 * while each answer allows it, and quits at the end so that the next start begins afresh.
 */
using System.ComponentModel;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.DevTools;

public sealed class FTUECheats(
    FtueService tutorial, DynamicFtueService guide, PlayerManager player, IViewService views, QueryManager queries, ClientGameStateService clientState,
    PreferenceStore preferences, GameOptions options)
{
    [Category("FTUE")]
    public async Task SkipFTUE()
    {
        await tutorial.SetFtueCompleted();
        await player.Initialize(force: true);
        guide.AbandonSteps();
        await views.UnloadViewAsync(EViewKey.Ftue);
        await tutorial.ReloadHome();
        AdminPanel.ClosePanel();
    }

    /// <summary>The player stays signed in: his token lies in the secure store.</summary>
    [Category("FTUE")]
    public async Task ResetFTUE()
    {
        // No data, or a status still true, ends the reset here, with the game state and the
        // preferences untouched.
        if ((await queries.Send(new ResetFtueStatusQuery())).Data is not { Status: false }) return;
        if (!await clientState.UpdateClientGameState(Forget)) return;
        // Comes after both checks, since the wipe can't be undone; the two star markers outlast
        // it.
        preferences.DeleteAll(except: [FtueMarkers.StarAreaKey, FtueMarkers.StarNameKey]);
        await queries.Send(new SetLeagueRewardTrackAmountCheatQuery(0, (int)RewardsCheats.LeagueRewardTrackIds.FTUE));
        options.Quit();
    }

    static void Forget(ClientGameStateObject state) =>
        (state.FtueMarkers, state.FtueCurrentMatch, state.FtueLastCompletedSeason, state.FtueCollectionSetIntroduced, state.LastPlayedLeague) = (null, 0, 0, false, null);
}
