using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Asks for the best season in a league.</summary>
public sealed class PreviousSeasonPointsRequirement(int seasonPointsToReach) : ProgressRequirement
{
    [Inject] readonly LeagueService _leagues = null!;

    public int SeasonPointsToReach => seasonPointsToReach;

    /// <summary>That of the tier that asks; none is the selected one.</summary>
    public int? LeagueId { get; init; }

    public override bool IsMet => _leagues.GetLeagueProgression(LeagueId ?? _leagues.SelectedLeagueId)?.BestSeasonPoints >= seasonPointsToReach;
    public override ERequirementType RequirementType => ERequirementType.PreviousSeasonPoints;
    public override string LocTerm => "Leagues/Requirements/PreviousSeasonPoints";
    public override string ValueString => $"{seasonPointsToReach}";
    public override string ParamValue => $"{seasonPointsToReach}";
}
