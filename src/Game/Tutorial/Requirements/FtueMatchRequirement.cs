namespace Velmora.Game.Tutorial;

/// <summary>The scripted match that the classic tutorial has come to.</summary>
public sealed class FtueMatchRequirement : FtueRequirement
{
    [Inject] readonly FtueService _classic = null!;

    public required int Match { get; init; }

    public override bool IsMet() => _classic.GetCurrentMatchIndex() == Match;
}
