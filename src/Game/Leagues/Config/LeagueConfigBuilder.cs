/*
 * Turns the server's regions, leagues and tiers into a LeagueConfigAsset. CreateConfigs works from
 * the top down, each level building the one below it, and the lists are filled at once, so a
 * failure shows here and not at a later read. The unlock demands of a tier become requirement
 * objects, which get their services from the scope before they are stored. A card demand that
 * can't be read is logged and dropped without stopping the rest.
 */
using Autofac;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Leagues;

/// <summary>Makes the ladder of the server's answer.</summary>
/// <param name="scope">Gives the requirements their services.</param>
public sealed class LeagueConfigBuilder(IComponentContext scope)
{
    public LeagueConfigAsset CreateConfigs(IEnumerable<LeaguesRegion> regions) => new() { Regions = [.. regions.Select(CreateRegion)] };

    /// <summary>
    /// A region without map coordinates lands at 0, 0. Leagues are sorted by id because
    /// RegionConfig promises that order, whatever order the server sends.
    /// </summary>
    RegionConfig CreateRegion(LeaguesRegion region) => new(
        region.Name,
        region.NameLocalizationKey,
        new(region.MapCoordinates?.X ?? 0, region.MapCoordinates?.Y ?? 0),
        [.. region.LeaguesInfos.Select(CreateLeague).OrderBy(league => league.Id)]);

    LeagueConfig CreateLeague(LeaguesInfo league) => new()
    {
        Id = league.ID,
        Name = league.Name,
        NameLocalizationKey = league.NameLocalizationKey,
        CountryCode = league.CountryCode,
        LeagueRewardTrackId = league.LeagueRewardTrack,
        Story = league.Story ?? new(),
        InitialUnlockRequirement = league.InitialUnlockRequirement,
        LeagueStartTime = league.LeagueStartTime,
        LeagueEndTime = league.LeagueEndTime,
        SquadBuildingBackgroundTextureUrl = league.SquadBuildingBackgroundUrl,
        Tiers = [.. league.Tiers.Select(CreateTier)],
    };

    /// <summary>
    /// Requirements are made by static methods without services, so each goes through scope.Inject
    /// before it is kept. Tiers stay in the order in which the server sent them.
    /// </summary>
    LeagueTierConfig CreateTier(Tier tier) => new()
    {
        Id = tier.Id,
        LeagueId = tier.LeagueId,
        TierNumber = tier.TierLevel,
        TotalMatchPerSeason = tier.MatchesPerSeason,
        SeasonRewardTrackId = tier.SeasonRewardTrack,
        TargetTeamOvr = tier.TargetTeamOvr,
        QuickMatchBackgroundTextureUrl = tier.QuickMatchBackgroundUrl,
        Requirements = [.. CreateRequirements(tier.UnlockRequirement, tier.LeagueId).Select(scope.Inject)],
        BoostTraitIds = [.. tier.TraitsEffects.Select(effect => new BoostedTrait(effect.TraitId, effect.EffectMultiplier))],
    };

    /// <summary>A tier that asks for no cards asks for nothing.</summary>
    static IEnumerable<BaseRequirement> CreateRequirements(UnlockRequirement? asked, int leagueId)
    {
        // This drops the other demands as well: a tier that names a minimum club level of 5 but no
        // cards ends up with no requirements at all. A missing UnlockRequirement takes the same
        // way out.
        if (asked is not { CardRequirements.Count: > 0 }) return [];
        // The points belong to a season in this very league, so the requirement is told its id;
        // the other progress demands carry theirs as the value.
        IEnumerable<BaseRequirement> season = asked.PreviousSeasonPoints is { } points ? [new PreviousSeasonPointsRequirement(points) { LeagueId = leagueId }] : [];
        // Progress demands come first and cards last. A list of several ids gives one requirement
        // for each, so completed tiers 3 and 4 make two entries. OfType takes out the nulls left
        // by unreadable card demands.
        return
        [
            .. Progress(ERequirementType.CompletedTier, asked.CompletedTierIds),
            .. Progress(ERequirementType.UnlockedLeague, asked.UnlockedLeagueIds),
            .. Progress(ERequirementType.MinimumClubLevel, asked.MinimumClubLevel is { } level ? [level] : []),
            .. season,
            .. asked.CardRequirements.Select(CreateCardRequirement).OfType<BaseRequirement>(),
        ];

        static IEnumerable<BaseRequirement> Progress(ERequirementType type, List<int> values) =>
            values.Select(value => Requirements.CreateRequirementFromIntValue(type, value));
    }

    /// <summary>One that can't be read is left out: the rest of the ladder can still be played.</summary>
    static BaseRequirement? CreateCardRequirement(CardRequirement asked)
    {
        // Upper and lower case don't matter, so the server's spelling may differ from the enum's
        // in that.
        if (!Enum.TryParse<ERequirementType>(asked.RequirementType, ignoreCase: true, out var type))
        {
            TinyLog.Error($"Requirement type {asked.RequirementType} not found");
            return null;
        }
        // Only a value in the wrong format is forgiven here; other exceptions pass through and
        // stop the building. A missing number of cards or minimum rating counts as 0.
        try
        {
            return Requirements.CreateCardRequirement(type, asked.RequirementValue, asked.NumberOfCards ?? 0, asked.MinimumOvr ?? 0);
        }
        catch (FormatException failure)
        {
            TinyLog.Error(failure.Message);
            return null;
        }
    }
}
