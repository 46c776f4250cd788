namespace Velmora.Game.Tutorial;

/// <summary>Also a step that leaves no marker counts, until the game is closed.</summary>
public sealed class ComponentCompletedRequirement : FtueRequirement
{
    [Inject] readonly FtueService _classic = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required SerializableGuid Component { get; init; }

    public override bool IsMet() => _classic.IsComponentCompleted(Component) || _tutorial.IsComponentCompleted(Component);
}
