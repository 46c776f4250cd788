using Velmora.Game.App;
using Velmora.Game.Events;

namespace Velmora.Game.Home;

/// <summary>The banners of the events. A stage event's comes before the versus event's, unless the prize of that one waits.</summary>
public partial class HomeView
{
    [Inject] readonly VersusEventService _versus = null!;

    void InitEventWidgets()
    {
        ShowEvent();
        _bus.Subscribe<RenewedEvent>(_ => FollowEvent()).AddTo(_subscriptions);
    }

    void ShowEvent()
    {
        var stage = _versus.GetPossibleEndedEvent() == null ? _stage.GetActiveStageEvent() : null;
        (StageEventWidget.IsActive, DueloWidget.IsActive) = (stage != null, stage == null && _versus.IsTeamSelected);
        if (stage != null) Detached.Run(() => StageEventWidget.Init(stage));
        if (DueloWidget.IsActive) DueloWidget.Init();
    }

    /// <summary>The week's challenge gives way to a banner that has come, and takes the place of one that has gone.</summary>
    void FollowEvent()
    {
        SetBackground();
        ShowEvent();
        FollowDrills();
    }
}
