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
        if ((await queries.Send(new ResetFtueStatusQuery())).Data is not { Status: false }) return;
        await clientState.UpdateClientGameState(state => state.FtueMarkers = null);
        preferences.DeleteAll(except: ["STAR_CHOSEN_AREA_TYPE", "STAR_CHOSEN_NAME"]);
        await queries.Send(new SetLeagueRewardTrackAmountCheatQuery(0, (int)RewardsCheats.LeagueRewardTrackIds.FTUE));
        options.Quit();
    }
}
