using Velmora.Game.Events;
using Velmora.Game.Rewards;

namespace Velmora.Game.Home;

/// <summary>The banners of the events. A stage event's comes before the versus event's, unless the prize of that one waits.</summary>
public partial class HomeView
{
    [Inject] readonly VersusEventService _versus = null!;

    void InitEventWidgets()
    {
        var stage = _versus.GetPossibleEndedEvent() == null ? _stage.GetActiveStageEvent() : null;
        (StageEventWidget.IsActive, DueloWidget.IsActive) = (stage != null, stage == null && _versus.IsTeamSelected);
        if (stage != null) Detached.Run(() => StageEventWidget.Init(stage));
        if (!DueloWidget.IsActive) return;
        DueloWidget.Init();
        _bus.Subscribe<RewardClaimedAnalyticEvent>(claim => Detached.Run(() => FollowTokens(claim))).AddTo(_subscriptions);
    }

    /// <summary>Tokens that were left behind are claimed at home, and may reach a step of the track.</summary>
    async Task FollowTokens(RewardClaimedAnalyticEvent claim)
    {
        if (claim.Rewards.All(reward => reward.Kind != RewardKinds.EventTokens)) return;
        await _versus.GetLatest();
        if (IsOpen) DueloWidget.Init();
    }
}
