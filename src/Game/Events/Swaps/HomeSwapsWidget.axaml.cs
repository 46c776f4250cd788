/*
 * Shows the swaps tile on Home while swaps are scheduled. Init hides it, then waits for the
 * service and lets ShowSchedule set timer and dot; the service's refresh event and the closing of
 * the swaps view call ShowSchedule again. Dispose ends the subscription.
 */
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Leads to the swaps. It tells how long they last, and has a dot until the player has looked at them.</summary>
public partial class HomeSwapsWidget : HomeWidget, IDisposable
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    public HomeSwapsWidget()
    {
        InitializeComponent();
        Swaps.Click += (_, _) => Detached.Run(OnClick);
    }

    public override void Init()
    {
        base.Init();
        // Drops the handler of an earlier Init, so repeated calls leave a single subscription;
        // removing one that isn't there does nothing.
        Dispose();
        IsActive = false;
        if (!_player.Experiments.SwapsEnabled)
        {
            RequestContainerUpdate();
            return;
        }
        _swaps.OnSwapsRefreshedAfterTimerEnded += ShowSchedule;
        Detached.Run(async () =>
        {
            // Init itself returns without waiting, and the tile stays inactive until the service
            // is ready.
            if (!_swaps.IsInitialized) await _frames.Until(() => _swaps.IsInitialized, this.LifetimeToken());
            ShowSchedule();
        });
    }

    public void Dispose() => _swaps.OnSwapsRefreshedAfterTimerEnded -= ShowSchedule;

    void ShowSchedule()
    {
        IsActive = _swaps.HasScheduledSwaps;
        if (!IsActive) return;
        Timer.Init(_swaps.CurrentSwapsEndTime);
        News.IsVisible = !_swaps.AlreadySawCurrentSwaps() && !_player.BaseFtueCompletedThisSession;
        RequestContainerUpdate();
    }

    async Task OnClick()
    {
        // The schedule may have run out since the tile was last updated.
        if (!_swaps.HasScheduledSwaps) return;
        var view = await Swaps.WhileBusy(() =>
        {
            _bus.Publish(new SwapsWidgetClickedAnalyticEvent());
            return _views.ShowViewAsync(EViewKey.Swaps);
        });
        await _views.UntilClosed(view, this.LifetimeToken());
        // Looking at the swaps can change whether they count as seen, so the dot is judged anew,
        // provided the widget outlived the view.
        if (this.IsAlive()) ShowSchedule();
    }
}
