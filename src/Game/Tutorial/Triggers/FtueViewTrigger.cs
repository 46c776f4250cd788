namespace Velmora.Game.Tutorial;

/// <summary>A trigger that tries at every frame while a view is open.</summary>
public abstract class FtueViewTrigger : BaseFtueDynamicTrigger
{
    /// <summary>Whatever broke the step off may still be clearing the screen.</summary>
    const double SecondsToRest = 1;

    [Inject] readonly Frames _frames = null!;

    double _restsUntil;

    protected abstract bool IsViewOpen { get; }

    public override void Tick()
    {
        base.Tick();
        if (_frames.UnscaledTime >= _restsUntil && IsViewOpen) TryTrigger();
    }

    public override void Abandon()
    {
        _restsUntil = _frames.UnscaledTime + SecondsToRest;
        base.Abandon();
    }
}
