using Autofac;

namespace Velmora.Game.Framework;

/// <summary>
/// A screen or mode of the game, in the tree of states. A state overrides the hooks it needs and takes its services in
/// <c>[Inject]</c> fields, which are filled before every load.
/// </summary>
public abstract class VelmoraGameState
{
    public VelmoraGameState? Parent { get; init; }

    /// <summary>
    /// The scope that views and pooled objects of this state get their services from: that of the parent, unless the state makes one of its own
    /// while it loads and injects itself from there.
    /// </summary>
    [field: Inject] public ILifetimeScope Container { get; set; } = null!;

    /// <summary>From the start of the load to the start of the unload.</summary>
    public bool IsLoaded { get; private set; }

    /// <summary>From the start of the enter to the start of the exit.</summary>
    public bool IsActive { get; private set; }

    /// <summary>Stays loaded when it is left.</summary>
    public virtual bool IsPersistent => false;

    public Task LoadAsync(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        (Parent ?? this).Container.Inject(this);
        IsLoaded = true;
        return OnLoadAsync(token);
    }

    public Task EnterAsync(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        IsActive = true;
        return OnEnterAsync(token);
    }

    public Task ExitAsync(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        IsActive = false;
        return OnExitAsync(token);
    }

    public Task UnloadAsync(CancellationToken token)
    {
        token.ThrowIfCancellationRequested();
        IsLoaded = false;
        return OnUnloadAsync(token);
    }

    /// <summary>Runs once a frame while the state is active.</summary>
    public virtual void OnUpdate() { }

    protected virtual Task OnLoadAsync(CancellationToken token) => Task.CompletedTask;

    protected virtual Task OnEnterAsync(CancellationToken token) => Task.CompletedTask;

    protected virtual Task OnExitAsync(CancellationToken token) => Task.CompletedTask;

    protected virtual Task OnUnloadAsync(CancellationToken token) => Task.CompletedTask;
}
