/*
 * Initializes both branches beforehand but starts only one of them, SuccessAction if all
 * requirements are met. Either branch reports to this action's own Complete and Fail, so its end
 * is the end of the whole.
 */
namespace Velmora.Game.Tutorial;

/// <summary>One of two actions, chosen at its start.</summary>
public sealed class IfAction : BaseFtueAction
{
    public FtueRequirement[] Requirements { get; init; } = [];
    public required BaseFtueAction SuccessAction { get; init; }
    public required BaseFtueAction FailureAction { get; init; }

    protected override IEnumerable<BaseFtueAction> Children => [SuccessAction, FailureAction];

    public override void Initialize(Action completed, Action failed)
    {
        base.Initialize(completed, failed);
        foreach (var requirement in Requirements) Scope.Inject(requirement).Initialize();
        foreach (var branch in Children) Scope.Inject(branch).Initialize(Complete, Fail);
    }

    /// <summary>
    /// With no requirements All gives true, so SuccessAction runs.
    /// </summary>
    protected override void StartInternal() => (Requirements.All(requirement => requirement.IsMet()) ? SuccessAction : FailureAction).Start();

    /// <summary>
    /// The choice isn't stored; it is read from whether SuccessAction is running.
    /// </summary>
    protected override void TickInternal() => (SuccessAction.IsRunning ? SuccessAction : FailureAction).Tick();
}
