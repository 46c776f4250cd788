namespace Velmora.Game.Tutorial;

/// <summary>The step or action has left its marker.</summary>
public sealed class ActionSavedAsCompletedRequirement : FtueRequirement
{
    [Inject] readonly FtueMarkers _markers = null!;

    public required SerializableGuid Component { get; init; }

    public override bool IsMet() => _markers.IsStored(Component);
}
