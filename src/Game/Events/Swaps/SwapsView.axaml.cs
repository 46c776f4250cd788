/*
 * Leads the player through the pages of the swaps, of which Show makes one visible at a time,
 * apart from the card overview. A tapped tile sets the chosen swap and starts a visit, whose token
 * ends the waits begun for that swap. From there the way goes to the first encounter or straight
 * to the main panel, then to the confirmation, and back to the overview through LeaveSwap. Slots
 * report over the bus, and the end of a schedule returns the player to a newly filled overview.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The swaps, over home: from the overview into one of them, through its slots to the reward, and back.</summary>
public partial class SwapsView : VelmoraBaseView
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>
    /// Holds the listeners and the two borrowed bars from opening to closing; disposing it gives
    /// all of them back together.
    /// </summary>
    readonly Bag _subscriptions = new();

    /// <summary>None on the overview.</summary>
    SwapDataConfig? _chosenSwap;

    /// <summary>Ends when the player leaves the chosen swap.</summary>
    CancellationTokenSource _visit = new();

    public SwapsView()
    {
        InitializeComponent();
        Overview.Header.Back.Click += (_, _) => Leave();
        FirstEncounter.Header.Back.Click += (_, _) => ShowOverview();
        FirstEncounter.Confirm.Click += (_, _) => Detached.Run(() => FirstEncounter.Confirm.WhileBusy(OpenMainPanel));
        MainPanel.Header.Back.Click += (_, _) => ShowOverview();
        MainPanel.MakeSwap.Click += (_, _) => OnSwapBtnClicked();
        FinalConfirmation.OnConfirmSwapBtnClicked += OnSwapCompleted;
        FinalConfirmation.OnCancelSwapBtnClicked += OnSwapConfirmationCanceled;
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        _sounds.Post("AUE_GENERIC_WHOOSH_SHORT");
        // A reactive property hands out its present value on subscribing. Without the skip the
        // view would leave as soon as it opened.
        _states.CurrentStateRp.Skip(1).Subscribe(_ => Leave()).AddTo(_subscriptions);
        _bars.TabBarVisibility.Borrow(false).AddTo(_subscriptions);
        _bars.TopBarVisibility.Borrow(false).AddTo(_subscriptions);
        _bus.Subscribe<SwapsSlotCardSelected>(OnSlotCardSelected).AddTo(_subscriptions);
        _bus.Subscribe<SwapsSlotCardRemoved>(OnSlotCardRemoved).AddTo(_subscriptions);
        _swaps.OnSwapsRefreshedAfterTimerEnded += OnTimerFinished;
        Detached.Run(ShowSwaps);
        await base.OnOpenAsync(token);
        // The view may have been closed during the wait. Going on would hide home after
        // OnCloseAsync has shown it again.
        if (!IsOpen) return;
        HomeScreen.SetActive(_views, false);
        Focus();
        Detached.Run(() => _swaps.ClaimWaitingRewards(CloseCancellationToken));
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        LeaveSwap();
        _subscriptions.Dispose();
        _swaps.OnSwapsRefreshedAfterTimerEnded -= OnTimerFinished;
        HomeScreen.SetActive(_views, true);
        return base.OnCloseAsync(isInstant, token);
    }

    /// <summary>Nobody waits for it, so the way back is open meanwhile.</summary>
    async Task ShowSwaps()
    {
        // The result isn't needed: after a failed fetch the overview is filled from the attempts
        // already known. Closing the view ends the wait by an exception, so Init isn't reached
        // then.
        await _swaps.FetchActiveSwaps().WaitAsync(CloseCancellationToken);
        Overview.Init(OnSwapTileClicked);
    }

    void Leave() => Detached.Run(() => _views.DestroyViewAsync(this));

    /// <summary>The card overview lies over the main panel; every other page is seen alone.</summary>
    void Show(Control page)
    {
        // The && binds tighter than the ||: a page is visible if it is the one asked for, or if it
        // is the main panel while the card overview is asked for.
        foreach (var one in Pages.Children) one.IsVisible = one == page || one == MainPanel && page == CardOverview;
        Ground.IsVisible = page != Overview;
        if (page == MainPanel) MainPanel.IgnoreSecondClick();
    }

    void ShowOverview()
    {
        // Clears the chosen swap, without which OnSwapTileClicked would turn down every further
        // tap.
        LeaveSwap();
        Overview.RefreshSwapsState();
        Show(Overview);
    }

    void LeaveSwap()
    {
        // Stops a picture or an opening still awaited, so that it can't appear over the overview
        // or in the next swap. Cancelling a visit that is over already does nothing, so this may
        // run twice.
        _visit.Cancel();
        (_chosenSwap, Picture.Source) = (null, null);
        MainPanel.CloseMainPanel();
        FinalConfirmation.ReleaseCards();
    }

    /// <summary>While one swap is opening, the other tiles do nothing.</summary>
    async Task OnSwapTileClicked(ScheduledSwap swap)
    {
        // The swap is chosen before the first wait, and so a second tap finds the field filled. A
        // swap missing from the schedule leaves it null, and the tiles stay open to taps.
        if (_chosenSwap != null || (_chosenSwap = _swaps.GetSwapData(swap.Id)) == null) return;
        // A cancelled source can't be used again, so each visit gets its own.
        var visit = (_visit = new()).Token;
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        // Runs beside the opening, so a slow picture doesn't hold up the page.
        Detached.Run(async () => Picture.Source = await _swaps.GetSwapBackgroundImageAsync(swap).WaitAsync(visit));
        await _swaps.SetCurrentSwapData(swap.Id).WaitAsync(visit);
        if (_swaps.CurrentActiveSwap != null)
        {
            await OpenMainPanel();
            return;
        }
        FirstEncounter.Init(swap);
        Show(FirstEncounter);
    }

    async Task OpenMainPanel()
    {
        if (_chosenSwap is not { } swap) return;
        // Copied before the wait, because by its end _visit may belong to another swap, whose
        // token would say nothing of this one.
        var visit = _visit.Token;
        await MainPanel.Open(swap, visit);
        if (!visit.IsCancellationRequested) Show(MainPanel);
    }

    void OnSlotCardSelected(SwapsSlotCardSelected slot)
    {
        _sounds.Post("AUE_UI_GLOBAL_SELECTCARD");
        CardOverview.Init(slot.CardComponent.CardData!, slot.SlotId);
        Show(CardOverview);
    }

    void OnSlotCardRemoved(SwapsSlotCardRemoved card)
    {
        Show(MainPanel);
        // An empty id only brings back the main panel; there is no card to take out.
        if (card.UserCardId != "") Detached.Run(() => MainPanel.RemovePlayerFromSlot(card.UserCardId));
        _sounds.Post("AUE_UI_CARD_VIEWCARDSDETAILS");
    }

    void OnSwapBtnClicked()
    {
        if (_chosenSwap is not { } chosen || FinalConfirmation.IsConfirming) return;
        FinalConfirmation.Init(chosen.Swap);
        Show(FinalConfirmation);
    }

    /// <summary>When the schedule has ended meanwhile, the player is elsewhere already.</summary>
    void OnSwapCompleted()
    {
        if (IsOpen && FinalConfirmation.IsVisible) ShowOverview();
    }

    void OnSwapConfirmationCanceled()
    {
        // Lets go of the cards shown here, but the visit and the chosen swap stay, so the player
        // can go on in the main panel.
        FinalConfirmation.ReleaseCards();
        Show(MainPanel);
    }

    void OnTimerFinished()
    {
        // The tiles must be set for the new schedule before ShowOverview refreshes their state.
        Overview.Init(OnSwapTileClicked);
        ShowOverview();
    }
}
