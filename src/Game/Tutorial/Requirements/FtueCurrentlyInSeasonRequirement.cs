/*
 * Met only while the dynamic tutorial's current season equals Season; a later one fails.
 */
namespace Velmora.Game.Tutorial;

public sealed class FtueCurrentlyInSeasonRequirement : FtueRequirement
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required int Season { get; init; }

    public override bool IsMet() => _tutorial.CurrentSeason == Season;
}
