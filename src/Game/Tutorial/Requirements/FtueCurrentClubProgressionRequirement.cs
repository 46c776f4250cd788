/*
 * Compares the club's level with WantedLevel for equality; without a progression the level is
 * null, which equals no wanted level.
 */
using Velmora.Game.Daily;

namespace Velmora.Game.Tutorial;

/// <summary>This very level, not a higher one.</summary>
public sealed class FtueCurrentClubProgressionRequirement : FtueRequirement
{
    [Inject] readonly ClubProgressionService _club = null!;

    public required int WantedLevel { get; init; }

    public override bool IsMet() => _club.UserClubProgression?.Level == WantedLevel;
}
