using Autofac;
using R3;
using Velmora.Game.Framework;

namespace Velmora.Game.Tutorial;

/// <summary>The overlay is to swallow the player's presses, or to let them through. The last one counts.</summary>
public readonly record struct BlockInputEvent(bool Value);

public readonly record struct FtueActionStarted(SerializableGuid Guid);

/// <summary>Something that the tutorial does or waits for. A run ends once: it completes, fails, or is stopped by its owner. Then it can start anew.</summary>
public abstract class BaseFtueAction : IFtueNode
{
    [Inject] readonly FtueMarkers _markers = null!;

    CancellationTokenSource? _run;
    Action? _completed, _failed;

    /// <summary>When it isn't met, the action completes without running.</summary>
    public FtueRequirement? Requirement { get; init; }

    public SerializableGuid Guid { get; init; }
    public string Name { get; init; } = "";
    public EFtueTarget[] Target { get; init; } = [];
    public bool BlockInput { get; init; }
    public bool SaveGuidWhenCompleted { get; init; }

    public bool IsRunning => _run != null;

    /// <summary>Itself and all actions inside it.</summary>
    public IEnumerable<BaseFtueAction> Tree => Children.SelectMany(child => child.Tree).Prepend(this);

    protected virtual IEnumerable<BaseFtueAction> Children => [];

    [field: Inject] protected ILifetimeScope Scope { get; private set; } = null!;
    [field: Inject] protected Bus Bus { get; private set; } = null!;
    [field: Inject] protected Frames Frames { get; private set; } = null!;
    [field: Inject] protected IViewService Views { get; private set; } = null!;

    /// <summary>Ends with the present run, however that ends.</summary>
    protected CancellationToken Token => _run?.Token ?? new(canceled: true);

    public virtual void Initialize(Action completed, Action failed)
    {
        (_completed, _failed) = (completed, failed);
        if (Requirement != null) Scope.Inject(Requirement).Initialize();
    }

    public void Start()
    {
        Stop();
        _run = new();
        Run(token =>
        {
            if (Requirement?.IsMet() == false) Complete();
            else
            {
                Bus.Publish(new BlockInputEvent(BlockInput));
                Bus.Publish(new FtueActionStarted(Guid));
                if (!token.IsCancellationRequested) StartInternal();
            }
            return Task.CompletedTask;
        });
    }

    public void Tick()
    {
        if (IsRunning) TickInternal();
    }

    /// <summary>Ends the run without a marker, and tells nobody.</summary>
    public void Stop()
    {
        var run = _run;
        _run = null;
        foreach (var child in Children) child.Stop();
        run?.Cancel();
    }

    /// <summary>Its step won't come to its end: what the action has locked beyond its own run, no later one will free.</summary>
    public virtual void OnStepBrokenOff()
    {
    }

    protected abstract void StartInternal();

    protected virtual void TickInternal()
    {
    }

    protected void Complete()
    {
        if (!IsRunning) return;
        Stop();
        if (SaveGuidWhenCompleted) _markers.Store(Guid);
        _completed?.Invoke();
    }

    /// <summary>What it waits for won't come: the whole step stops without a marker, and may begin again.</summary>
    protected void Fail()
    {
        if (!IsRunning) return;
        Stop();
        _failed?.Invoke();
    }

    /// <summary>Work of the present run. When it throws, the action fails.</summary>
    protected void Run(Func<CancellationToken, Task> work) => Detached.Run(async () =>
    {
        var token = Token;
        try
        {
            await work(token);
        }
        catch when (!token.IsCancellationRequested)
        {
            Fail();
            throw;
        }
    });

    protected void CompleteAfter(Func<CancellationToken, Task> work) => Run(async token =>
    {
        await work(token);
        if (!token.IsCancellationRequested) Complete();
    });

    /// <summary>Whoever leaves for another part of the game won't do there what is waited for here.</summary>
    protected void FailElsewhere() => Scope.Resolve<IGameStateService>().CurrentStateRp.DistinctUntilChanged().Skip(1).Subscribe(_ => Fail()).RegisterTo(Token);

    /// <summary>Hears a message until the present run ends.</summary>
    protected void Listen<T>(Action<T> handler) => Token.Register(Bus.Subscribe(handler).Dispose);
}
