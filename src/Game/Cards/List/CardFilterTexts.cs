using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;

namespace Velmora.Game.Cards;

/// <summary>The values by which a card list can be narrowed, and how the player reads them.</summary>
public sealed class CardFilterTexts(SortFilterConfig config, LeagueService leagues)
{
    static readonly string[] Areas = [.. Enum.GetValues<EPitchAreaType>().Where(area => area < EPitchAreaType.SUB).Select(area => area.ToString())];
    static readonly string[] Levels = [.. Enumerable.Range(GameConstants.Skills.FIRST_LEVEL, GameConstants.Skills.MAX_LEVEL).Select(level => level.ToString())];
    static readonly string[] Rarities = ["COMMON", "LIMITED", "RARE", "LEGENDARY"];

    /// <summary>Of the many countries only those of the cards.</summary>
    public IEnumerable<string> ValuesOf(ECardFilterOption option, IEnumerable<UserFootballer> cards) => option switch
    {
        ECardFilterOption.Positions => Areas,
        ECardFilterOption.Levels => Levels,
        ECardFilterOption.Rarities => Rarities,
        ECardFilterOption.Editions => config.EditionValues.Select(edition => edition.EditionName).Order(StringComparer.Ordinal),
        ECardFilterOption.Leagues => leagues.UnlockedLeagues.UnlockedLeaguesData.Select(league => $"{league.LeagueId}")
            .Where(id => LeagueOf(id) is { CountryCode: not GameConstants.League.FTUE_LEAGUE_COUNTRY_CODE } && DemandsOf(id).Any()),
        _ => cards.Select(card => card.CardData.Player.CountryCode).Distinct()
            .OrderBy(code => Of(option, code), StringComparer.Create(Terms.Culture, ignoreCase: true)),
    };

    public string Of(ECardFilterOption option, string value) => option switch
    {
        ECardFilterOption.Positions => DataUtil.ToPositionAcronym(Enum.Parse<EPitchAreaType>(value)),
        ECardFilterOption.Levels => $"{Terms.Get("Common/LVL")} {value}",
        ECardFilterOption.Rarities => Terms.Get($"Common/Rarity_{value}"),
        ECardFilterOption.Editions => Terms.Get(config.EditionValues.First(edition => edition.EditionName == value).EditionNameLocalized),
        ECardFilterOption.Leagues => LeagueOf(value) is { } league ? Terms.Get(league.FullNameLocalizationTerm) : value,
        _ => DataUtil.LocalizedCountryFromCountryCode(value) ?? value,
    };

    /// <summary>What the player's tier in a league asks of a card: a country, or, where it names none, an age.</summary>
    public IEnumerable<CardCountRequirement> DemandsOf(string league)
    {
        var demands = TierOf(league)?.Requirements ?? [];
        return demands.OfType<NationalityRequirement>().Any() ? demands.OfType<NationalityRequirement>() : demands.OfType<AgeRequirement>();
    }

    /// <summary>A league comes with the crest of the player's tier, and the rating that it asks for.</summary>
    public FilterDropdownValue Describe(ECardFilterOption option, string value) => option switch
    {
        ECardFilterOption.Nationalities => new(option, value, Of(option, value)) { Flag = Pictures.Flag(value) },
        ECardFilterOption.Leagues => new(option, value, Of(option, value))
        {
            Crest = (TierOf(value)!.TierNumber, LeagueOf(value)!.CountryCode),
            Demand = DemandsOf(value).First() is { MinimumOverall: > 0 } demand
                ? Terms.Get("CardList/MinimumOverall", ("PARAM_VALUE", demand.ParamValue))
                : Terms.Get("CardList/NoRequirement"),
        },
        _ => new(option, value, Of(option, value)),
    };

    /// <summary>A single picked value is described, several are told in few words: those with long names by their number.</summary>
    public FilterDropdownValue Summarize(ECardFilterOption option, IReadOnlySet<string> picked) =>
        picked.Count == 1 ? Describe(option, picked.First()) : new(option, null, List(option, picked));

    string List(ECardFilterOption option, IReadOnlySet<string> picked) =>
        option is ECardFilterOption.Editions or ECardFilterOption.Leagues or ECardFilterOption.Nationalities
            ? Terms.Get("CardList/Picked", ("COUNT_VALUE", picked.Count), ("PARAM_VALUE", Terms.Get($"CardList/{option}")))
            : string.Join(", ", ValuesOf(option, []).Where(picked.Contains).Select(value => Of(option, value)));

    LeagueConfig? LeagueOf(string id) => leagues.Config.FindLeagueConfig(int.Parse(id));

    LeagueTierConfig? TierOf(string league) => leagues.GetCurrentTierConfigForLeague(int.Parse(league), isUnlocked: false);
}
