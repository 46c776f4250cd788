namespace Velmora.Engine;

/// <summary>
/// The frame loop. Whoever drives the game calls <see cref="Step"/> once a frame on the main thread; everything that waits for time waits here.
/// In a step come, one after the other: ticks, waits, animations.
/// </summary>
public sealed class Frames(TimeProvider clock)
{
    /// <summary>A longer pause, such as a window that was dragged, counts as this much.</summary>
    const double LongestFrame = 1.0 / 3;

    readonly long _start = clock.GetTimestamp();
    readonly List<Turn> _ticks = [];
    readonly List<Turn> _animations = [];
    readonly List<Wait> _waits = [];
    double _lastStep;

    /// <summary>Seconds of play: stands still while <see cref="TimeScale"/> is 0.</summary>
    public double GameTime { get; private set; }

    /// <summary>Seconds of frames, whatever the scale.</summary>
    public double UnscaledTime { get; private set; }

    /// <summary>Seconds since the loop was made, read anew at each call.</summary>
    public double RealTime => clock.GetElapsedTime(_start).TotalSeconds;

    public double TimeScale { get; set; } = 1;

    /// <summary>Seconds of play that the present frame added.</summary>
    public double Delta { get; private set; }

    public long Count { get; private set; }

    /// <summary>Something is animated or waits for more than time to pass: every frame counts.</summary>
    public bool IsMoving => _animations.Count > 0 || _waits.Exists(wait => !wait.IsPatient);

    public TimeProvider Clock => clock;

    /// <summary>Runs once a frame, in order of registration, until disposed.</summary>
    public IDisposable OnTick(Action tick) => Subscription.Add(_ticks, new Turn(tick));

    /// <summary>As <see cref="OnTick"/>, after the waits: for what moves on the screen.</summary>
    public IDisposable OnAnimate(Action animate) => Subscription.Add(_animations, new Turn(animate));

    public Task Next(CancellationToken token = default)
    {
        var now = Count;
        return Until(() => Count > now, token);
    }

    /// <summary>Waits in game time.</summary>
    public Task Delay(double seconds, CancellationToken token = default)
    {
        var end = GameTime + seconds;
        return Enlist(() => GameTime >= end, token, isPatient: true);
    }

    public Task DelayUnscaled(double seconds, CancellationToken token = default)
    {
        var end = UnscaledTime + seconds;
        return Enlist(() => UnscaledTime >= end, token, isPatient: true);
    }

    /// <summary>Waits for a time of day. It keeps looking at the clock, since no frames pass while the machine sleeps.</summary>
    public async Task DelayUntil(DateTime due, Func<DateTime> now, CancellationToken token = default)
    {
        while ((due - now()).TotalSeconds is > 0 and var left) await DelayUnscaled(Math.Min(left, 1), token);
    }

    /// <summary>Tests the condition once a frame, from the next frame on.</summary>
    public Task Until(Func<bool> condition, CancellationToken token = default) => Enlist(condition, token);

    /// <summary>As <see cref="Until"/>, for what hangs on the player, who may take any time: the frames may rest meanwhile.</summary>
    public Task UntilPatiently(Func<bool> condition, CancellationToken token = default) => Enlist(condition, token, isPatient: true);

    public void Step()
    {
        var now = RealTime;
        var elapsed = Math.Min(now - _lastStep, LongestFrame);
        _lastStep = now;
        Delta = elapsed * TimeScale;
        UnscaledTime += elapsed;
        GameTime += Delta;
        Count++;
        foreach (var tick in Subscription.Present(_ticks)) tick.Take();
        ReleaseWaits();
        foreach (var animation in Subscription.Present(_animations)) animation.Take();
    }

    async Task Enlist(Func<bool> condition, CancellationToken token, bool isPatient = false)
    {
        token.ThrowIfCancellationRequested();
        var wait = new Wait(condition, token) { IsPatient = isPatient };
        _waits.Add(wait);
        await wait.Task;
        // others may have had their turn between the end of the wait and this moment
        token.ThrowIfCancellationRequested();
    }

    void ReleaseWaits()
    {
        // what begins to wait during this pass is looked at in the next frame
        var present = _waits.ToArray();
        foreach (var wait in present)
            if (wait.TryEnd())
                _waits.Remove(wait);
    }

    /// <summary>What runs in every frame. When it fails, the others still have their turn, and one report is enough until it goes well again.</summary>
    sealed class Turn(Action action)
    {
        bool _isFailing;

        public void Take()
        {
            try
            {
                action();
                _isFailing = false;
            }
            catch (Exception failure)
            {
                if (!_isFailing) Detached.Failed(failure);
                _isFailing = true;
            }
        }
    }

    sealed class Wait
    {
        readonly TaskCompletionSource _end = new();
        readonly Func<bool> _condition;
        readonly CancellationTokenRegistration _cancelling;

        public Wait(Func<bool> condition, CancellationToken token)
        {
            _condition = condition;
            _cancelling = token.Register(() => _end.TrySetCanceled(token));
        }

        public Task Task => _end.Task;

        /// <summary>Can bear to end a little late.</summary>
        public bool IsPatient { get; init; }

        public bool TryEnd()
        {
            if (_end.Task.IsCompleted) return true;
            try
            {
                if (!_condition()) return false;
                _cancelling.Dispose();
                _end.TrySetResult();
            }
            catch (Exception failure)
            {
                _end.TrySetException(failure);
            }
            return true;
        }
    }
}
