using Autofac;

namespace Velmora.Game.Tutorial;

/// <summary>All of them. Each is asked, also after a no.</summary>
public sealed class MultipleRequirements : FtueRequirement
{
    [Inject] readonly ILifetimeScope _scope = null!;

    public FtueRequirement[] Requirement { get; init; } = [];

    public override void Initialize()
    {
        foreach (var requirement in Requirement) _scope.Inject(requirement).Initialize();
    }

    public override bool IsMet() => Requirement.Count(requirement => !requirement.IsMet()) == 0;
}
