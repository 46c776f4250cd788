/*
 * Each start or skip of a reward animation hides the hand and begins a new wait, after which it
 * appears. StartPackPointer must be called first, as it makes the subscriptions.
 */
using Avalonia.Controls;

namespace Velmora.Game.Rewards;

/// <summary>A hand that shows a new player where to press when he has waited for a while.</summary>
public partial class CardPackOpeningFTUEHandController : Panel, IDisposable
{
    const double SecondsOfWaiting = 3;

    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    int _waits;

    public CardPackOpeningFTUEHandController() => InitializeComponent();

    public void StartPackPointer()
    {
        // Drops the subscriptions of an earlier call, so that one event doesn't start two waits.
        _subscriptions.Dispose();
        _bus.Subscribe<StartedRewardAnimationEvent>((_, _) => WaitAnew()).AddTo(_subscriptions);
        _bus.Subscribe<SkipRewardAnimationEvent>((_, _) => WaitAnew()).AddTo(_subscriptions);
    }

    public void Dispose() => _subscriptions.Dispose();

    async Task WaitAnew()
    {
        var wait = ++_waits;
        Show(false);
        await _frames.Delay(SecondsOfWaiting, this.LifetimeToken());
        // Only the latest wait may show the hand. With events at 0 and 2 seconds, the first wait
        // ends at 3 and finds the count moved on; the second shows the hand at 5.
        if (wait == _waits) Show(true);
    }

    public void Show(bool isShown)
    {
        IsVisible = isShown;
        Pointer.Show(isShown);
    }
}
