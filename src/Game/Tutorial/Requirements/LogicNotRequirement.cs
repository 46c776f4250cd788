/*
 * Turns its child's answer round; Initialize injects the child first, since the child's own
 * Initialize may need its services.
 */
using Autofac;

namespace Velmora.Game.Tutorial;

public sealed class LogicNotRequirement : FtueRequirement
{
    [Inject] readonly ILifetimeScope _scope = null!;

    public required FtueRequirement Requirement { get; init; }

    public override void Initialize() => _scope.Inject(Requirement).Initialize();

    public override bool IsMet() => !Requirement.IsMet();
}
