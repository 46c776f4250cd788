/*
 * Shows itself while the current talent scout event is a special one. Init subscribes RefreshPanel
 * to the service's status event and fills the panel at once from the current event, and Dispose
 * takes the subscription back.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.TalentScout;

namespace Velmora.Game.Home;

/// <summary>Tells of the scout's special event for as long as it runs. Its owner leads there.</summary>
public partial class MainMenuTalentScoutEventPanel : UserControl, IDisposable
{
    [Inject] readonly TalentScoutService _scout = null!;

    public MainMenuTalentScoutEventPanel()
    {
        InitializeComponent();
        Timer.Format = left => ("Common/TimeLeftDynamic", DataUtil.FormattedTimeLeftDayHourMin(left));
    }

    /// <summary>
    /// RefreshPanel reads it, so a value set after Init shows only at the next status change.
    /// </summary>
    public bool IsNotificationActiveByDefault { get; set; } = true;

    public void Init()
    {
        // Unsubscribing first keeps a repeated Init from leaving two subscriptions.
        Dispose();
        _scout.OnEnventStatusChanged += RefreshPanel;
        RefreshPanel(_scout.CurrentTalentScoutEvent);
    }

    public void Dispose() => _scout.OnEnventStatusChanged -= RefreshPanel;

    void RefreshPanel(TalentScoutEventInfo? current)
    {
        (IsVisible, News.IsVisible, Timer.IsVisible) = (current?.IsSpecial == true, IsNotificationActiveByDefault, false);
        if (IsVisible && current?.EndDateTime is { } end) Timer.Init(end);
    }
}
