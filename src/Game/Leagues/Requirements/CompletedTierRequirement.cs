/*
 * Is met once the player's current tier, in the league that holds the given tier, has a higher
 * number than that tier.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

/// <summary>The player has climbed beyond a tier, in whichever league that is.</summary>
public sealed class CompletedTierRequirement(int tierId) : ProgressRequirement
{
    [Inject] readonly LeagueService _leagues = null!;

    public int TierId => tierId;

    /// <summary>
    /// Standing in the tier itself is not enough: for tier number 3 the current one must be 4 or
    /// more. Without a league or a current tier the comparison is with null and gives false.
    /// </summary>
    public override bool IsMet => League is { } league && _leagues.GetCurrentTierConfigForLeague(league.Id, isUnlocked: false)?.TierNumber > TierNumber;
    public override ERequirementType RequirementType => ERequirementType.CompletedTier;
    public override string LocTerm => "Leagues/Requirements/TierUnlocked";
    public override string ValueString => $"{tierId}";
    public override string ParamValue => $"{TierNumber}";
    public override string CountryValue => League is { } league ? Terms.Get(league.FullNameLocalizationTerm) : "";
    public override string CountryAdjValue => CountryValue;

    LeagueConfig? League => _leagues.Config.TryFindLeagueConfig(tierId, out var league) ? league : null;

    int TierNumber => _leagues.GetTierConfig(tierId)?.TierNumber ?? 0;
}
