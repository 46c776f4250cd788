using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Home;

/// <summary>The banners of the events. A stage event's comes before the versus event's, unless the prize of that one waits.</summary>
public partial class HomeView
{
    [Inject] readonly VersusEventService _versus = null!;

    void InitEventWidgets()
    {
        ShowEvent();
        _bus.Subscribe<RenewedEvent>(_ => FollowEvent()).AddTo(_subscriptions);
        _bus.Subscribe<RewardClaimedAnalyticEvent>(claim => FollowTokens(claim.Rewards)).AddTo(_subscriptions);
    }

    void ShowEvent()
    {
        var stage = _versus.GetPossibleEndedEvent() == null ? _stage.GetActiveStageEvent() : null;
        (StageEventWidget.IsActive, DueloWidget.IsActive) = (stage != null, stage == null && _versus.IsTeamSelected);
        if (stage != null) Detached.Run(() => StageEventWidget.Init(stage));
        if (DueloWidget.IsActive) DueloWidget.Init();
    }

    void FollowEvent()
    {
        ShowEvent();
        if (ViewState == EViewState.Opened) Detached.Run(PlayBannerIn);
    }

    /// <summary>Tokens that were left behind are claimed at home, and may reach a step of the track.</summary>
    void FollowTokens(IReadOnlyList<Bundle> rewards) => Detached.Run(async () =>
    {
        if (rewards.All(reward => reward.Kind != RewardKinds.EventTokens)) return;
        await _versus.GetLatest();
        if (IsOpen) FollowEvent();
    });
}
