using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>The overlay waited in vain for something to point at, and has gone: the step that wanted it can't end.</summary>
public readonly record struct FtueTargetLostEvent;

public static class FtueOverlay
{
    /// <summary>The tutorial's overlay, shown or hidden; none while it isn't there.</summary>
    public static ViewFtue? Ftue(this IViewService views) => views.TryGetView<ViewFtue>(EViewKey.Ftue, out var overlay) ? overlay : null;
}

/// <summary>
/// Lies over every screen while the tutorial leads: it holds presses back, points at the one thing to press, and lets the guide speak.
/// It never holds a player who has nothing to press for long.
/// </summary>
public partial class ViewFtue : VelmoraBaseView, IDisposable
{
    /// <summary>Seconds after which a blocker that offers nothing lets go.</summary>
    public const double LongestBlock = 10;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly FtueAsset _script = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    Action? _actionListeners;
    bool _blocksInput;
    double _blockedFor;

    public ViewFtue()
    {
        InitializeComponent();
        ActionButton.Click += (_, _) => _actionListeners?.Invoke();
        Dialog.Closed += HideBrisaDialog;
        Blocker.PointerReleased += OnBlockedPress;
    }

    bool WaitsForClose => ShowingBrisaDialog && Dialog.HasCloseButton;

    public void Dispose()
    {
        _subscriptions.Dispose();
        _packSubscriptions.Dispose();
        MarkLead(null);
    }

    public void BlockInput(bool value)
    {
        (_blocksInput, _blockedFor) = (value, 0);
        Refresh();
    }

    public void DisplayActionButton(string term, Action listener)
    {
        _actionListeners += listener;
        ActionButtonText.SetTerm(term);
        ActionButton.IsVisible = true;
    }

    public void HideActionButton()
    {
        _actionListeners = null;
        ActionButton.IsVisible = false;
    }

    protected override void OnInjected()
    {
        _bus.Subscribe<FtueButtonEvent>(_ => OnFtueButtonPointerUp()).AddTo(_subscriptions);
        _bus.Subscribe<FtueBehaviourReadyEvent>(OnFtueBehaviourReady).AddTo(_subscriptions);
        _bus.Subscribe<FtueComponentStarted>(started => OnStepStarted(started.Guid)).AddTo(_subscriptions);
        _bus.Subscribe<FtueActionStarted>(started => OnStepStarted(started.Guid)).AddTo(_subscriptions);
        _frames.OnTick(Tick).AddTo(_subscriptions);
    }

    protected override Task OnOpenAsync(CancellationToken token)
    {
        _isButtonActive = Dialog.HasCloseButton = false;
        Refresh();
        return base.OnOpenAsync(token);
    }

    void Tick()
    {
        if (!IsOpen) return;
        SeekTarget();
        TickPackPointer();
        Refresh();
        WatchBlocker();
        WatchTarget();
    }

    /// <summary>Brings all that is seen in line with the state and with where the target is now.</summary>
    void Refresh()
    {
        var target = FollowTarget();
        Blocker.IsVisible = _blocksInput || WaitsForClose && _dimsBehindDialog;
        var darkness = ShowingBrisaDialog && _dimsBehindDialog ? 0.56 : Tap.IsVisible && _blocksInput ? 0.45 : 0;
        Spotlight.Show(darkness, darkness > 0 || Tap.IsVisible ? target : null, CornerOfTarget);
        if (ShowingBrisaDialog) PlaceDialog(target);
    }

    void WatchBlocker()
    {
        var offersNothing = _blocksInput && !_isButtonActive && !ActionButton.IsVisible && !WaitsForClose;
        _blockedFor = offersNothing ? _blockedFor + _frames.Delta : 0;
        if (_blockedFor > LongestBlock) BlockInput(false);
    }

    /// <summary>A press beside the target is answered too: the guide hurries, or the hand shows the way again.</summary>
    void OnBlockedPress(object? sender, PointerReleasedEventArgs release)
    {
        if (ShowingBrisaDialog) Dialog.Hurry();
        if (Hand.IsVisible) Hand.Insist();
    }
}
