using Avalonia.VisualTree;
using Velmora.Game.Daily;
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>The tiles of the day's drills and of the week's challenge.</summary>
public partial class HomeView
{
    [Inject] readonly DailyDrillsService _drills = null!;

    /// <summary>What the right column needs to hold the week's tile too.</summary>
    public double MinViewportHeightFor5Widgets { get; set; } = 1700;

    /// <summary>Measured on the stage: the column itself has no size before its first layout.</summary>
    bool CanShowAtLeast5Widgets => this.FindAncestorOfType<VelmoraViewRoot>()?.Bounds.Deflate(RightContainer.Margin).Height >= MinViewportHeightFor5Widgets;

    /// <summary>After the other banners, to which the week's gives way. What isn't known yet comes in when the server has answered.</summary>
    void InitDrillWidgets()
    {
        FillDrillWidgets();
        Follow<OnDailyReset>();
        Follow<OnDailyUpdate>();
        Follow<OnWeeklyReset>();
        Follow<OnWeeklyUpdate>();
        Follow<OnContainerUpdateRequested>();

        void Follow<TChange>() => _bus.Subscribe<TChange>(_ => FollowDrills()).AddTo(_subscriptions);
    }

    void FollowDrills()
    {
        FillDrillWidgets();
        if (ViewState == EViewState.Opened) ShowTiles();
    }

    void FillDrillWidgets()
    {
        var isBannerTaken = Banners.Children.Any(banner => banner != WeeklyChallengeBigWidget && banner.IsVisible);
        FillWeeklyWidget(WeeklyChallengeBigWidget, !isBannerTaken);
        FillWeeklyWidget(WeeklyChallengeWidget, isBannerTaken && CanShowAtLeast5Widgets);
        DailyDrillsWidget.IsActive = _drills.UserDailyDrills != null;
        if (!DailyDrillsWidget.IsActive) return;
        DailyDrillsWidget.Init();
        // where the partner event has the week's place, the drills' dot tells of both
        DailyDrillsWidget.UpdateNotificationGO(includeWeeklyChallengeRewards: !CanShowAtLeast5Widgets && LeaderboardEventWidget.IsActive && !WeeklyChallengeBigWidget.IsActive);
    }

    void FillWeeklyWidget(HomeWeeklyChallengeWidget widget, bool hasPlace)
    {
        widget.IsActive = hasPlace && _drills.WeeklyChallengeData != null;
        if (widget.IsActive) widget.Init(_drills.WeeklyChallengeData!, _drills);
    }
}
