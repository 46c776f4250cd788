using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Leagues;

/// <summary>Presents the leagues, once, to a club that has yet to finish a season there.</summary>
public sealed class LeagueNewsGreeting(LeagueService leagues, PlayerManager player, IViewService views) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit)
    {
        if (visit.IsFreeForNews && player.Experiments.LeaguesEnabled && leagues is { LeagueConfigFetched: true, HasFinishedSeason: false } && !await player.ShouldDisplayNewLeaguesPopupAsync()
            && !visit.IsOver) await views.UntilClosed(await views.ShowViewAsync(EViewKey.NewLeagueFeaturePopup), visit.Left);
        return true;
    }
}
