/*
 * Turns the world's league data into the nested objects that clients read. Region is the way in:
 * it holds its leagues, a league its tiers and its story, and a tier its demands. The clock is
 * read in League alone, which looks up the window and hands it to Describe. The nested sequences
 * are lazy, so faulty data in a tier or story throws only when the answer is enumerated.
 */
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.Pictures;

namespace Velmora.Server.Leagues;

/// <summary>The ladder as clients get it. It is the same for all.</summary>
sealed class LadderAnswers(World world, LeagueTracks tracks, LeagueWindows windows, GameServerOptions options)
{
    public object Region(Region region) => new
    {
        name = region.Name,
        nameLocalizationKey = region.Name.Replace(' ', '_'),
        artAsset = region.Art,
        mapCoordinates = new { x = region.Map[0], y = region.Map[1] },
        leagues = region.Leagues.Select(League),
    };

    /// <summary>
    /// Only a league with StageOnly can have a window. For the others it is null, and so are
    /// startTime and endTime.
    /// </summary>
    object League(League league) => Describe(league, windows.Of(league, options.Clock.GetUtcNow()));

    object Describe(League league, Stage? window) => new
    {
        id = league.Id,
        name = league.Name,
        nameLocalizationKey = league.Key,
        leagueRewardDisplay = league.Pack,
        leagueAssetId = league.Name,
        leagueRewardTrack = tracks.Prestige(league).Name,
        leagueCountryCode = league.Code,
        squadBuildingBackground = Stadium(league),
        startTime = window?.Start,
        endTime = window?.End,
        initialUnlockRequirement = league.Opens is not { } level ? null
            : new { objectiveType = "ClubProgression", objectiveTargetType = "Level", objectiveTarget = level, objectiveLocalisationKey = "", sourceLeague = "" },
        tiers = league.Tiers.Select(tier => Tier(league, tier)),
        story = Story(league),
    };

    /// <summary>
    /// The opponent ids are those that leagues.opponentSquad takes. The tierRequirement is what
    /// must be met to enter this tier: Demands.ToClimb judges the same fields from the tier below,
    /// and reads a missing level or missing points as 0.
    /// </summary>
    object Tier(League league, Tier tier) => new
    {
        id = tier.Id,
        leagueId = league.Id,
        name = $"{league.Title} {tier.Number}",
        tier = tier.Number,
        matchesPerSeason = league.Matches,
        seasonRewardTrack = tracks.Season(league, tier).Name,
        opponentSquadIds = world.Opponents.Where(opponent => opponent.Tier == tier.Id).Select(opponent => opponent.Id),
        quickMatchBackground = Stadium(league),
        targetTeamOvr = tier.Overall,
        tierRequirement = new
        {
            name = $"tier-{tier.Id}",
            minimumClubLevel = tier.Level,
            previousSeasonPoints = tier.Points,
            unlockedLeagueIds = Array.Empty<int>(),
            completedTierIds = tier.Completed ?? [],
            cardRequirements = (tier.Asks ?? []).Select(Ask),
        },
        traitsEffects = Boosts(tier),
    };

    /// <summary>
    /// An edition is sent under its Wire name, while Demands compares the untranslated value with
    /// the footballer's edition. Both must go on reading the same Ask.
    /// </summary>
    public object Ask(Ask ask) => new
    {
        requirementType = ask.Type,
        requirementValue = ask.Type == "EDITION" ? world.Editions[ask.Value].Wire : ask.Value,
        numberOfCards = ask.Cards,
        minimumOvr = ask.Overall,
    };

    /// <summary>
    /// The story's words aren't sent, only a key for each, counted from 1: two entries give keys
    /// that end in _1 and _2. Without a tier that has exactly two boosts, the first tier's are
    /// shown.
    /// </summary>
    object Story(League league) => new
    {
        introText = league.Story.Select((_, i) => $"Stories/{league.Name}_{i + 1}"),
        cardPack1 = league.Pack,
        cardPack2 = league.Pack,
        cardPack3 = league.Pack,
        cardsFan = Gallery.Stars(league),
        character = new { largeImageUrl = Gallery.Guide(league), smallImageUrl = Gallery.Guide(league), name = league.Guide },
        background = Stadium(league),
        textDisplayColor = Rgba(Dark(Art.ClubColors.From(Stadium(league)).Main)),
        stadiumBackground = Stadium(league),
        // a story shows a pair
        traitsEffects = Boosts(Array.Find(league.Tiers, tier => tier.Boosts?.Count == 2) ?? league.Tiers[0]),
    };

    /// <summary>
    /// Single throws if a boost names a trait that the world lacks or has twice. A tier without
    /// boosts gives an empty list.
    /// </summary>
    IEnumerable<object> Boosts(Tier tier) =>
        (tier.Boosts ?? []).Select(boost => new { traitName = world.Traits.Single(trait => trait.Id == boost.Key).Key, traitId = boost.Key, effectMultiplier = boost.Value });

    /// <summary>White words stand on it.</summary>
    static SkiaSharp.SKColor Dark(SkiaSharp.SKColor color)
    {
        // The hue stays, saturation is capped at 60 and lightness is set to 20: a red of 100 and
        // 50 becomes one of 60 and 20.
        color.ToHsl(out var hue, out var saturation, out _);
        return SkiaSharp.SKColor.FromHsl(hue, Math.Min(saturation, 60), 20);
    }

    /// <summary>
    /// Alpha comes last, unlike in SKColor's own ToString, so opaque red is #FF0000FF.
    /// </summary>
    static string Rgba(SkiaSharp.SKColor color) => $"#{color.Red:X2}{color.Green:X2}{color.Blue:X2}{color.Alpha:X2}";

    /// <summary>Clients have the picture under this name.</summary>
    static string Stadium(League league) => $"IMG_{league.Name}";
}
