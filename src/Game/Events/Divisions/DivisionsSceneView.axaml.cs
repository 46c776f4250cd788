/*
 * Shows the whole ladder and scrolls to the player's place in it. OnInitializeAsync builds entries
 * and tiers from the Info and picks the current tier; OnOpenAsync then relies on that choice to
 * scroll, or leaves for the squad if there are no tiers. While the view is open, news of pending
 * rewards refreshes the tiers, and closing restores the top bar.
 */
using Avalonia;
using Avalonia.Media;
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The ladder of the divisions from the bottom up: each tier with its reward, and the player's place among them.</summary>
public partial class DivisionsSceneView : VelmoraBaseView<DivisionsSceneView.Info>
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>The lowest first.</summary>
    List<TierView> _tiers = [];
    /// <summary>
    /// The tier that carries the player's mark. It is null only when the ladder has no tiers, which
    /// OnOpenAsync takes as the sign to leave.
    /// </summary>
    TierView? _current;

    public DivisionsSceneView() => InitializeComponent();

    public sealed record Info(DivisionDataContainer Ladder, int Points);

    /// <summary>Lays one of the ladder's popups over it. It goes by itself when it has been answered.</summary>
    public T Open<T>() where T : LadderPopup, new()
    {
        var popup = _instantiator.Instantiate<T>();
        Root.Children.Add(popup);
        return popup;
    }

    protected override void OnInjected()
    {
        Ground.Club = _player.GetUserClub()?.CrestId ?? "";
        Close.Click += (_, _) => OnCloseClicked();
    }

    protected override Task OnInitializeAsync(Info info, CancellationToken token)
    {
        SetVersusEvent(info.Ladder.TeamSide, info.Ladder.EventType);
        SetData(info.Ladder.DivisionDatas, info.Points);
        return Task.CompletedTask;
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        _bars.TabBarVisibility.Value = _bars.TopBarVisibility.Value = false;
        // Tied to the close token, so a closed view no longer refreshes its tiers.
        _bus.Subscribe<GetPendingRewardsEvent>(_ => _tiers.ForEach(tier => tier.Refresh(animate: true))).RegisterTo(CloseCancellationToken);
        var opening = base.OnOpenAsync(token);
        // Puts the lower edge of the current tier, where its stretch begins, in the middle of the
        // viewport: an edge at 1200 in a viewport 800 high gives an offset of 800.
        if (_current is { } tier) Scroll.Offset = new(0, tier.TranslatePoint(new(0, tier.Bounds.Height), Entries)!.Value.Y - Scroll.Viewport.Height / 2);
        else LeaveEmptyLadder();
        return opening;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _bars.TopBarVisibility.Value = true;
        _sounds.Post("AUE_UI_REWARD_PROGRESSBAR_STOP_SILENCE");
        return base.OnCloseAsync(isInstant, token);
    }

    void OnCloseClicked() => _bus.Publish(new GameStateChangeEvent(EGameState.Squad));

    void SetVersusEvent(TeamSide side, VersusEventType type)
    {
        // Without a configuration for this event type the resources keep the tints they have;
        // likewise OnTint stays when the edition names no text colour.
        if (_versus.Config?.GetConfigForEventType(type) is not { } edition) return;
        Resources["Tint"] = new SolidColorBrush(edition.ColorOf(side));
        if (edition.TextColorOf(side) is { } ink) Resources["OnTint"] = new SolidColorBrush(ink);
    }

    void SetData(List<DivisionData> divisions, int points)
    {
        // Clears the entries of an earlier initialization, working on a copy because destroying a
        // child may change the collection.
        foreach (var old in Entries.Children.ToList()) old.Destroy();
        List<DivisionEntryView> entries = [.. divisions.Select(division => _instantiator.Instantiate<DivisionEntryView>().SetData(division))];
        // The list runs from the lowest division up, the panel from the top down, hence the
        // reversal. The tiers below are gathered from the unreversed list, and the searches depend
        // on that order.
        Entries.Children.AddRange(Enumerable.Reverse(entries));
        _tiers = [.. entries.SelectMany(entry => entry.TierViews)];
        // The first tier still out of reach, or the top one when all are reached. With tiers at 0,
        // 100 and 300 and 150 points, the mark goes to 300, while the heading further down names
        // the tier at 100.
        _current = _tiers.Find(tier => tier.Data.PointsToTier > points) ?? _tiers.LastOrDefault();
        if (_current == null) return;

        foreach (var tier in _tiers) tier.Show(points, hasMark: tier == _current);
        // the mark reaches into the stretch beneath
        entries.First(entry => entry.TierViews.Contains(_current)).ZIndex = _current.ZIndex = 1;
        var reached = (_tiers.FindLast(tier => tier.Data.PointsToTier <= points) ?? _current).Data.Tier;
        Division.Text = _player.GetTierName(reached.Division, reached.Id);
        CurrentPoints.Text = DataUtil.ToAmountText(points);
        // Lets DivisionGameState report only tiers above this value next time. It is capped at the
        // top tier: 700 points on a ladder ending at 500 store 500, so a tier added later at 600
        // still counts as new.
        _preferences.Set(DivisionGameState.SeenPointsKey, Math.Min(points, _tiers[^1].Data.PointsToTier));
    }

    void LeaveEmptyLadder()
    {
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        // DivisionGameState shows an existing container but prepares a new one when there is none,
        // so clearing it makes the next entry start afresh.
        _player.DivisionDataContainer = null;
        OnCloseClicked();
    }
}
