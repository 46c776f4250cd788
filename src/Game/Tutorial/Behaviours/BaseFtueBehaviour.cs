using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

public readonly record struct FtueBehaviourReadyEvent(
    BaseFtueBehaviour FtueBehaviour, bool UsePointer, bool IsPointerActive, bool SetSpecificScale, double SpecificScale, bool UpsideDown);

/// <summary>
/// The bridge between the script, which knows no screens, and a screen. It stands unseen in any panel of a layout. When a step that names its
/// <see cref="Target"/> starts, it finds the thing to point at, and at the player's press it does what a press on that thing does.
/// </summary>
public abstract class BaseFtueBehaviour : Control, IInjected, IDisposable
{
    /// <summary>For a target that is there with its screen, or never.</summary>
    protected const double ShortPatience = 3;

    [Inject] readonly FtueAsset _script = null!;

    SerializableGuid[] _activeComponentGuid = [];

    protected BaseFtueBehaviour() => IsVisible = false;

    public EFtueTarget Target { get; set; }

    public bool UsePointer { get; set; } = true;

    public bool PointerActiveOnStart { get; set; } = true;

    /// <summary>The size of the hand; none for its usual one.</summary>
    public double? SpecificScale { get; set; }

    public bool UpsideDown { get; set; }

    /// <summary>The press is taken where the hand points, and not at this behaviour's own place.</summary>
    public bool UsePointerPositionForButton { get; set; }

    /// <summary>What it has found last.</summary>
    public Control? Place { get; private set; }

    public virtual bool CanBeClicked => true;

    /// <summary>Seconds for which the overlay waits for the target to turn up.</summary>
    public virtual double Patience => ViewFtue.LongestBlock;

    protected virtual bool NeedUi => true;

    [field: Inject] protected IViewService Views { get; private set; } = null!;

    [field: Inject] protected Bus Bus { get; private set; } = null!;

    protected Bag Subscriptions { get; } = new();

    public virtual void OnInjected()
    {
        _activeComponentGuid = _script.GuidsOf(Target);
        Bus.Subscribe<FtueComponentStarted>(started => WhenListed(started.Guid, OnComponentStarted)).AddTo(Subscriptions);
        Bus.Subscribe<FtueActionStarted>(started => WhenListed(started.Guid, OnActionStarted)).AddTo(Subscriptions);
        // its step began before its screen was there; the overlay asks for the target once the screen is complete
        if (Views.Ftue()?.AwaitedTargets.Contains(Target) == true) Announce();
    }

    public void Dispose() => Subscriptions.Dispose();

    public virtual void Clicked() { }

    /// <summary>The overlay gives up on the target; it goes when this has ended.</summary>
    public virtual Task OnTargetMissing() => Task.CompletedTask;

    public void Seek()
    {
        Place = FindTarget();
        if (Views.Ftue() is not { } overlay) return;
        overlay.SetDynamicBehaviorPosition(Place);
        if (UsePointer) overlay.SetPointerTarget(Place ?? this);
    }

    /// <summary>None while the screen doesn't have it.</summary>
    protected abstract Control? FindTarget();

    protected virtual void StartInternal() => Seek();

    /// <summary>None while it isn't shown.</summary>
    protected TView? Screen<TView>(EViewKey key) where TView : VelmoraBaseView => Views.TryGetView<TView>(key, out var view) && view.IsActiveInScene() ? view : null;

    protected void WhenListed(SerializableGuid step, Action answer)
    {
        if (_activeComponentGuid.Contains(step)) answer();
    }

    void OnComponentStarted()
    {
        Place = null;
        StartInternal();
        Announce();
    }

    void OnActionStarted()
    {
        Place = null;
        Announce();
        StartInternal();
    }

    void Announce()
    {
        if (NeedUi) Bus.Publish(new FtueBehaviourReadyEvent(this, UsePointer, PointerActiveOnStart, SpecificScale != null, SpecificScale ?? 1, UpsideDown));
    }
}
