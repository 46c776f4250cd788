/*
 * Moves the hand where no tutorial target leads it. SetDragPointer starts a loop that carries the
 * hand from a point to a control until a newer drag or StopDragPointer changes _drags. For packs,
 * StartPackPointer listens to the reward animation: its start shows the hand, a skip hides it, and
 * TickPackPointer brings it back when the player idles. Both ways place the hand through PutHand.
 */
using Avalonia;
using Avalonia.Controls;
using Velmora.Game.Rewards;

namespace Velmora.Game.Tutorial;

// The hand without a target: it shows a drag, or that a pack wants presses.
public partial class ViewFtue
{
    const double PackIdleTime = 3;
    const double DragStartRest = 0.1, DragTime = 2, DragEndRest = 0.2;

    readonly Bag _packSubscriptions = new();

    bool _startedPackOpening;
    double _lastTimeSkip;
    int _interactionCount;
    bool _stopMovePointer;
    int _drags;

    /// <param name="from">In the overlay's own units.</param>
    public void SetDragPointer(Point from, Control to)
    {
        if (!_stopMovePointer) Detached.Run(() => ShowDrag(from, to));
    }

    /// <summary>For good: this overlay shows no drag again.</summary>
    public void StopDragPointer()
    {
        _stopMovePointer = true;
        // The running loop compares its own number with this one; it moves the hand no more and
        // ends after its present round.
        _drags++;
        SetPointerVisible(false);
    }

    public void StartPackPointer()
    {
        // Without this, a second start would count a skip twice.
        _packSubscriptions.Dispose();
        _bus.Subscribe<StartedRewardAnimationEvent>(_ => OnPackAnimationStarted()).AddTo(_packSubscriptions);
        _bus.Subscribe<SkipRewardAnimationEvent>(_ => OnSkipNextCard()).AddTo(_packSubscriptions);
    }

    public void CompletePackPointer()
    {
        _startedPackOpening = false;
        _packSubscriptions.Dispose();
        StopPointer();
    }

    async Task ShowDrag(Point from, Control to)
    {
        var (drag, token) = (++_drags, this.LifetimeToken());
        while (drag == _drags)
        {
            PutHand(from);
            SetPointerVisible(true);
            await _frames.Delay(DragStartRest, token);
            await _frames.TweenAsync(0, 1, TimeSpan.FromSeconds(DragTime), Carry, token: token);
            await _frames.Delay(DragEndRest, token);
        }

        void Carry(double share)
        {
            // The end is looked up anew at each step, so the hand follows a control that moves;
            // while that can't be seen, the hand stays put. From x 100 to 300, a share of 0.5
            // gives 200.
            if (drag == _drags && PlaceOf(to) is { } end) Hand.Carry(from + (end.Center - from) * share);
        }
    }

    void OnPackAnimationStarted()
    {
        (_lastTimeSkip, _startedPackOpening) = (0, true);
        PutHand(PackPointerMiddlePosition.Bounds.Center);
        SetPointerVisible(true);
    }

    void OnSkipNextCard()
    {
        // The first skip moves the hand aside, the sixth puts it back in the middle, and the
        // eighth ends the reminders.
        switch (_interactionCount++)
        {
            case 0: PutHand(PackPointerPosition.Bounds.Center); break;
            case 5: PutHand(PackPointerMiddlePosition.Bounds.Center); break;
            case 7: _startedPackOpening = false; break;
        }
        StopPointer();
        _lastTimeSkip = 0;
    }

    void TickPackPointer()
    {
        // A skip sets the time back to 0, so the hand returns only after more than three seconds
        // without one.
        if (_startedPackOpening && (_lastTimeSkip += _frames.Delta) > PackIdleTime) _isPointerActive = true;
    }

    void PutHand(Point place)
    {
        (_pointerTarget, _currentUIBehaviour) = (null, null);
        // A place without size gets no offset in PointAt: the tip lies exactly on it. The target
        // was cleared before, or FollowTarget would draw the hand back there.
        Hand.PointAt(new Rect(place, place), Bounds.Size);
    }
}
