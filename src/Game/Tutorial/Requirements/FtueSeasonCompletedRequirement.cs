namespace Velmora.Game.Tutorial;

/// <summary>This season of the tutorial, or a later one.</summary>
public sealed class FtueSeasonCompletedRequirement : FtueRequirement
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required int Season { get; init; }

    public override bool IsMet() => _tutorial.LastCompletedSeason >= Season;
}
