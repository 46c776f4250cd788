namespace Velmora.Game.Framework;

/// <summary>
/// Moves the game through the tree of states, one hook at a time: out of the states that the target doesn't share, then into those that
/// lead to it. Only the newest request counts; earlier ones end with it, however it ends. After a failure everything stays as it is, and
/// the next request goes on from there.
/// </summary>
public sealed class HierarchicalGameStateRouter
{
    readonly Stack<VelmoraGameState> _history = [];
    readonly List<Hook> _hooks = [];
    TaskCompletionSource _newest = new();
    VelmoraGameState? _target;

    /// <summary>Loaded, or on the way to it, but not yet entered.</summary>
    VelmoraGameState? _upcoming;

    /// <summary>Has to be unloaded before anything else.</summary>
    VelmoraGameState? _spoilt;

    public VelmoraGameState? CurrentState { get; private set; }

    /// <summary>The states reached, the latest first.</summary>
    public IReadOnlyCollection<VelmoraGameState> StateHistory => _history;

    bool HasArrived => CurrentState == _target && CurrentState is { IsActive: true } && _spoilt == null;

    public Task SetStateAsync(VelmoraGameState state, CancellationToken token = default)
    {
        ArgumentNullException.ThrowIfNull(state);
        token.ThrowIfCancellationRequested();
        return ChangeAsync(state, token);
    }

    /// <summary>Ends the state's running hooks and enters it anew, also when it is the current one.</summary>
    public Task RestartAsync(VelmoraGameState state, CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        if (state == CurrentState || state == _upcoming) _spoilt = state;
        return ChangeAsync(state, token, () => StopHooks(state));
    }

    /// <summary>Goes back to the state before the current one.</summary>
    public Task BacktrackAsync(CancellationToken token = default)
    {
        token.ThrowIfCancellationRequested();
        if (_history.TryPeek(out var latest) && latest == CurrentState) _history.Pop();
        return ChangeAsync(_history.TryPop(out var previous) ? previous : null, token);
    }

    async Task ChangeAsync(VelmoraGameState? target, CancellationToken token, Action? first = null)
    {
        var change = _newest = new TaskCompletionSource();
        _target = target;
        var asking = _hooks.Find(hook => hook.Mark == HookMark.Current);
        if (asking != null) asking.Requests++;
        first?.Invoke();
        try
        {
            await MoveAsync(change, token);
            change.SetResult();
        }
        catch (Exception failure)
        {
            change.SetException(failure);
            // those who wait for this change hear of the failure; nobody has to
            _ = change.Task.Exception;
            throw;
        }
        finally
        {
            if (asking != null) asking.Requests--;
        }
    }

    void StopHooks(VelmoraGameState state)
    {
        foreach (var hook in _hooks.Where(hook => hook.State == state).ToArray())
            // the end of one may have ended others
            if (_hooks.Contains(hook))
                hook.Stop.Cancel();
    }

    async Task MoveAsync(TaskCompletionSource change, CancellationToken token)
    {
        while (!HasArrived)
        {
            token.ThrowIfCancellationRequested();
            try
            {
                // a hook that itself waits for a change would never end
                if (_hooks.FindLast(hook => hook.Requests == 0) is { } running) await running.Ended.Task.WaitAsync(token);
                else if (StateToLeave() is { } left) await LeaveAsync(left, token);
                else if (StateToEnter() is { } next) await EnterAsync(next, token);
                else return;
            }
            catch (OperationCanceledException) when (change != _newest)
            {
                // a newer request ended the hook
            }
            if (change != _newest) await _newest.Task.WaitAsync(token);
        }
        _history.Push(CurrentState!);
    }

    /// <summary>The highest state on the way to the target that isn't active; none when the target is.</summary>
    VelmoraGameState? StateToEnter()
    {
        if (_target is null or { IsActive: true }) return null;
        var next = _target;
        while (next.Parent is { IsActive: false } parent) next = parent;
        return next;
    }

    VelmoraGameState? StateToLeave()
    {
        if (_spoilt != null || StateToEnter() is not { } next) return _spoilt;
        if (_upcoming != null && _upcoming != next) return _upcoming;
        return CurrentState == next || CurrentState == next.Parent ? null : CurrentState;
    }

    async Task LeaveAsync(VelmoraGameState state, CancellationToken token)
    {
        if (state.IsActive)
        {
            await RunAsync(state, state.ExitAsync, token);
        }
        else if (state.IsLoaded && (!state.IsPersistent || state == _spoilt))
        {
            await RunAsync(state, state.UnloadAsync, token);
        }
        else
        {
            CurrentState = state.Parent;
            _upcoming = null;
            _spoilt = null;
        }
    }

    async Task EnterAsync(VelmoraGameState state, CancellationToken token)
    {
        if (state.IsLoaded)
        {
            _upcoming = null;
            CurrentState = state;
            await RunAsync(state, state.EnterAsync, token);
            return;
        }
        _upcoming = state;
        try
        {
            await RunAsync(state, state.LoadAsync, token);
        }
        catch
        {
            // half a load is none: the next request begins it anew
            if (_upcoming == state) _spoilt = state;
            throw;
        }
    }

    async Task RunAsync(VelmoraGameState state, Func<CancellationToken, Task> run, CancellationToken token)
    {
        using var stop = CancellationTokenSource.CreateLinkedTokenSource(token);
        using var mark = HookMark.Begin();
        var hook = new Hook(state, mark, stop);
        _hooks.Add(hook);
        try
        {
            await run(stop.Token);
        }
        finally
        {
            _hooks.Remove(hook);
            hook.Ended.SetResult();
        }
    }

    sealed class Hook(VelmoraGameState state, HookMark mark, CancellationTokenSource stop)
    {
        public VelmoraGameState State => state;
        public HookMark Mark => mark;
        public CancellationTokenSource Stop => stop;
        public TaskCompletionSource Ended { get; } = new();

        /// <summary>Changes that the hook asked for and that haven't ended.</summary>
        public int Requests { get; set; }
    }
}
