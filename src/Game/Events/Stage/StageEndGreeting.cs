using Velmora.Game.Framework;
using Velmora.Game.Home;
using static Velmora.Game.Home.PopupWorldStageView.EPopupWorldStageViewState;

namespace Velmora.Game.Events;

/// <summary>Tells that a stage event is over, and later that its shop has closed; whoever comes after both hears only of the shop.</summary>
public sealed class StageEndGreeting(StageEventService stage, IViewService views) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit)
    {
        if (!visit.IsFree || !stage.HasEventJustEnded && !stage.HasShopEventJustEnded) return true;
        var news = new PopupWorldStageViewInfo(stage.HasShopEventJustEnded ? Conversion : Ended);
        await views.UntilClosed(await views.ShowViewAsync(EViewKey.WorldStageInfoPopup, news), visit.Left);
        return true;
    }
}
