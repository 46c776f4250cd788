using Autofac;
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Tutorial;

/// <summary>Owns a step, and decides when it runs.</summary>
public abstract class BaseFtueDynamicTrigger
{
    const int MostTries = 3;

    [Inject] readonly DynamicFtueService _runner = null!;
    [Inject] readonly FtueMarkers _markers = null!;
    [Inject] readonly PlayerManager _player = null!;

    CancellationTokenSource? _run;
    Control? _overlay;
    int _lostOverlays;
    bool _wasFtueCompleted, _isBrokenOff;

    public bool UseTrigger { get; init; } = true;

    /// <summary>With both of these it starts only before the tutorial's end.</summary>
    public bool CheckIfFtueIsCompleted { get; init; } = true;
    public bool ValidateFeatureFlag { get; init; } = true;

    public bool SetCompletedOnStart { get; init; }

    /// <summary>The step leaves no marker: it comes once after each sign-in.</summary>
    public bool DontSave { get; init; }

    /// <summary>The step leaves no marker, and comes whenever its requirements are met.</summary>
    public bool Repeats { get; init; }

    public required FtueComponent Component { get; init; }

    public bool IsStarted => _run != null;

    [field: Inject] protected Bus Bus { get; private set; } = null!;
    [field: Inject] protected IViewService Views { get; private set; } = null!;

    protected bool TriedToTrigger { get; set; }

    protected bool IsRunnerReady => _runner.IsReady;

    bool CanTrigger => !(ValidateFeatureFlag && CheckIfFtueIsCompleted && _player.GetFtueCompletionStatus());

    public void Initialize(IComponentContext scope) => Component.Initialize(scope, OnActionCompleted, Abandon);

    /// <summary>Waits for its moment as if it had never come.</summary>
    public virtual void Arm() => TriedToTrigger = false;

    public virtual void Tick()
    {
        // the tutorial's end takes the overlay away, and its last step goes on without
        if (_overlay?.IsAlive() == false && _wasFtueCompleted == _player.GetFtueCompletionStatus()) Abandon();
        Component.Action.Tick();
    }

    /// <summary>A running step stops without its marker, and may begin again.</summary>
    public virtual void Abandon()
    {
        if (!IsStarted) return;
        _isBrokenOff = true;
        // a step that keeps pointing at nothing must not lead the player in a circle
        if (_overlay?.IsAlive() == false && !Repeats && !DontSave && ++_lostOverlays >= MostTries) _markers.Store(Component.Guid);
        End();
        Component.Stop();
        Arm();
        _runner.OnStepBrokenOff();
    }

    protected void TryTrigger()
    {
        if (!UseTrigger || !IsRunnerReady || IsStarted || TriedToTrigger || !CanTrigger || _markers.IsStored(Component.Guid) || !Component.CanStart) return;
        (TriedToTrigger, _isBrokenOff, _wasFtueCompleted, _run) = (true, false, _player.GetFtueCompletionStatus(), new());
        Detached.Run(() => Start(_run.Token));
    }

    protected virtual void OnActionCompleted()
    {
        if (!DontSave && !Repeats) _markers.Store(Component.Guid);
        End();
        _runner.AddComponentCompleted(Component.Guid);
        if (Repeats) Arm();
    }

    async Task Start(CancellationToken token)
    {
        Control? overlay = null;
        try
        {
            overlay = await Views.ShowViewAsync(EViewKey.Ftue);
        }
        finally
        {
            if (overlay == null && !token.IsCancellationRequested) Abandon();
        }
        token.ThrowIfCancellationRequested();
        _overlay = overlay;
        Component.Start();
        if (_isBrokenOff) return;
        Bus.Publish(new FtueComponentStarted(Component.Guid));
        if (SetCompletedOnStart) _markers.Store(Component.Guid);
    }

    void End()
    {
        _run?.Cancel();
        (_run, _overlay) = (null, null);
    }
}
