using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Shop;

/// <summary>The offer of two teams, once when it begins and once when it is over.</summary>
public sealed class TwoTeamGreeting(ShopService shop, PlayerManager player, PickOneBundleConfig teams, PreferenceStore preferences, IViewService views, DateTimeUtil time) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit)
    {
        if (visit.IsFree && player.ShouldGoToDueloAfterFtue() && PickOneBundleView.IsDue(shop.LatestPickOneBundleResponse?.Event, teams, preferences, time.GetServerTime()))
            await views.UntilClosed(await views.ShowViewAsync(EViewKey.PickOneBundle), visit.Left);
        return true;
    }
}
