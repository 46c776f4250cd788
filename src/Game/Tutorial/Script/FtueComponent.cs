using Autofac;

namespace Velmora.Game.Tutorial;

public readonly record struct FtueComponentStarted(SerializableGuid Guid);

public readonly record struct FtueComponentCompleted(SerializableGuid Guid);

/// <summary>One step of the tutorial: when it may begin, and what it does.</summary>
public sealed class FtueComponent : IFtueNode
{
    public required SerializableGuid Guid { get; init; }
    public string Name { get; init; } = "";
    public EFtueTarget[] Target { get; init; } = [];
    public FtueRequirement[] Requirements { get; init; } = [];
    public required BaseFtueAction Action { get; init; }

    public bool CanStart => Requirements.All(requirement => requirement.IsMet());

    /// <param name="failed">The step can't come to its end and has stopped. It may be started again.</param>
    public void Initialize(IComponentContext scope, Action completed, Action failed)
    {
        foreach (var requirement in Requirements) scope.Inject(requirement).Initialize();
        scope.Inject(Action).Initialize(completed, failed);
    }

    public void Start() => Action.Start();

    /// <summary>Breaks the step off.</summary>
    public void Stop()
    {
        Action.Stop();
        foreach (var action in Action.Tree) action.OnStepBrokenOff();
    }
}
