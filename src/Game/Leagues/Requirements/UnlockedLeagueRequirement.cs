/*
 * Is met once the given league is unlocked, which the league service is asked at each look.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Leagues;

public sealed class UnlockedLeagueRequirement(int leagueId) : ProgressRequirement
{
    [Inject] readonly LeagueService _leagues = null!;

    public override bool IsMet => _leagues.IsLeagueUnlocked(leagueId);
    public override ERequirementType RequirementType => ERequirementType.UnlockedLeague;
    public override string LocTerm => "Leagues/Requirements/LeagueUnlocked";
    public override string ValueString => $"{leagueId}";
    /// <summary>
    /// A league that has no config gives an empty name, though IsMet can still be asked.
    /// </summary>
    public override string CountryValue => _leagues.Config.FindLeagueConfig(leagueId) is { } league ? Terms.Get(league.FullNameLocalizationTerm) : "";
    public override string CountryAdjValue => CountryValue;
}
