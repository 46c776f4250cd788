using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The values by which a card list can be narrowed, and how the player reads them.</summary>
public sealed class CardFilterTexts(SortFilterConfig config)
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
        ECardFilterOption.Editions => config.EditionValues.Select(edition => edition.EditionName),
        ECardFilterOption.Leagues => config.LeagueValues.Select(league => league.LeagueCountry),
        _ => cards.Select(card => card.CardData.Player.CountryCode).Distinct()
            .OrderBy(code => Of(option, code), StringComparer.CurrentCultureIgnoreCase),
    };

    public string Of(ECardFilterOption option, string value) => option switch
    {
        ECardFilterOption.Positions => DataUtil.ToPositionAcronym(Enum.Parse<EPitchAreaType>(value)),
        ECardFilterOption.Levels => $"{Terms.Get("Common/LVL")} {value}",
        ECardFilterOption.Rarities => Terms.Get($"Common/Rarity_{value}"),
        ECardFilterOption.Editions => Terms.Get(config.EditionValues.First(edition => edition.EditionName == value).EditionNameLocalized),
        ECardFilterOption.Leagues => Terms.Get(config.LeagueValues.First(league => league.LeagueCountry == value).LeagueNameLocalized),
        _ => DataUtil.LocalizedCountryFromCountryCode(value) ?? value,
    };

    /// <summary>All picked values of one kind in few words.</summary>
    public string Summarize(ECardFilterOption option, IReadOnlySet<string> picked) =>
        option is ECardFilterOption.Editions or ECardFilterOption.Leagues or ECardFilterOption.Nationalities && picked.Count > 2
            ? Terms.Get("CardList/Picked", ("COUNT_VALUE", picked.Count), ("PARAM_VALUE", Terms.Get($"CardList/{option}")))
            : string.Join(", ", ValuesOf(option, []).Union(picked).Where(picked.Contains).Select(value => Of(option, value)));
}
