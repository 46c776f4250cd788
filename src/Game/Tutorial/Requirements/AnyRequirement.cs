/*
 * Met as soon as one child is: Initialize injects each child before initializing it, and IsMet
 * asks them in order and stops at the first yes.
 */
using Autofac;

namespace Velmora.Game.Tutorial;

/// <summary>At least one of them.</summary>
public sealed class AnyRequirement : FtueRequirement
{
    [Inject] readonly ILifetimeScope _scope = null!;

    public required FtueRequirement[] Requirement { get; init; }

    public override void Initialize()
    {
        foreach (var requirement in Requirement) _scope.Inject(requirement).Initialize();
    }

    public override bool IsMet() => Array.Exists(Requirement, requirement => requirement.IsMet());
}
