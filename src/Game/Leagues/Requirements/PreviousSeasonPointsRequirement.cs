using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>Asks for the best season in the selected league.</summary>
public sealed class PreviousSeasonPointsRequirement(int seasonPointsToReach) : ProgressRequirement
{
    [Inject] readonly LeagueService _leagues = null!;

    public int SeasonPointsToReach => seasonPointsToReach;

    public override bool IsMet => _leagues.GetCurrentLeagueProgression()?.BestSeasonPoints >= seasonPointsToReach;
    public override ERequirementType RequirementType => ERequirementType.PreviousSeasonPoints;
    public override string LocTerm => "Leagues/Requirements/PreviousSeasonPoints";
    public override string ValueString => $"{seasonPointsToReach}";
    public override string ParamValue => $"{seasonPointsToReach}";
}
