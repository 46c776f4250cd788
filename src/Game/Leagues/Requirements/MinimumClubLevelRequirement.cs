/*
 * Is met once the club's level has reached the given one.
 */
using Velmora.Game.Backend;
using Velmora.Game.Daily;

namespace Velmora.Game.Leagues;

public sealed class MinimumClubLevelRequirement(int clubLevel) : ProgressRequirement
{
    [Inject] readonly ClubProgressionService _club = null!;

    public int ClubLevel => clubLevel;

    /// <summary>
    /// While there is no club progression the level is null, so the comparison gives false and the
    /// requirement isn't met.
    /// </summary>
    public override bool IsMet => _club.UserClubProgression?.Level >= clubLevel;
    public override ERequirementType RequirementType => ERequirementType.MinimumClubLevel;
    public override string LocTerm => "Leagues/Requirements/ClubLevel";
    public override string ValueString => $"{clubLevel}";
    public override string ParamValue => $"{clubLevel}";
}
