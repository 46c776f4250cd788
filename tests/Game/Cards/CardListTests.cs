/*
 * Checks how cards are sorted, filtered and summed up in words. Five fixed cards with the ids a to
 * e serve as data, and expected results are strings of those ids, so "bcade" gives both the
 * selection and its order. Filter picks are written as kind:value, separated by blanks, and go
 * through CardFilter.Toggle one after another.
 */
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public class CardListTests
{
    /// <summary>
    /// Cards a and c share an overall of 88, so the second key has to decide between them. d and e
    /// differ only in their area and tie on each sorting key. The small first letters of "ålund"
    /// and "de Wit" must not push them behind the capitals.
    /// </summary>
    static readonly UserFootballer[] Cards =
    [
        Card("a", "Brandt", 88, 1, EPitchAreaType.GK, "COMMON", "DE"),
        Card("b", "ålund", 91, 2, EPitchAreaType.CM, "RARE", "SE"),
        Card("c", "de Wit", 88, 5, EPitchAreaType.AM, "RARE", "NL"),
        Card("d", "Castro", 75, 5, EPitchAreaType.DM, "LIMITED", "BR"),
        Card("e", "Castro", 75, 5, EPitchAreaType.ST, "LIMITED", "BR"),
    ];

    /// <summary>
    /// Without reverse, overall and level run from high to low and names from A to Z. Full ties
    /// come out in the order of the ids.
    /// </summary>
    [Theory]
    [InlineData(ECardSortingOption.Overall, false, ECardSortingOption.Name, false, "bacde")]
    [InlineData(ECardSortingOption.Overall, false, ECardSortingOption.Name, true, "bcade")]
    [InlineData(ECardSortingOption.Overall, true, ECardSortingOption.Name, false, "deacb")]
    [InlineData(ECardSortingOption.Name, false, ECardSortingOption.Overall, false, "badec")]
    [InlineData(ECardSortingOption.Level, false, ECardSortingOption.Overall, false, "cdeba")]
    [InlineData(ECardSortingOption.Level, true, ECardSortingOption.Level, false, "abcde")]
    public void Cards_are_ordered_by_two_keys(ECardSortingOption first, bool isFirstReverse, ECardSortingOption second, bool isSecondReverse, string expected)
    {
        // Turned round because List.Sort does not keep the order of equal items: d before e must
        // come from Compare, not from the input.
        var cards = Cards.Reverse().ToList();
        cards.Sort(new CardSorting(first, isFirstReverse, second, isSecondReverse).Compare);
        Assert.Equal(expected, Ids(cards));
    }

    /// <summary>
    /// Values of one kind are alternatives, and the different kinds must all fit. Leagues differ:
    /// "open" demands nothing, yet together with BR&gt;99 it lets no card pass. Picking a value
    /// twice takes it back, so "Levels:5 Levels:5" filters nothing. Edition names are compared with
    /// their case.
    /// </summary>
    [Theory]
    [InlineData("", "abcde")]
    [InlineData("Positions:CM", "bcd")] // the central midfield with those before and behind it
    [InlineData("Positions:AM", "c")]
    [InlineData("Positions:GK Positions:ST", "ae")]
    [InlineData("Levels:5 Rarities:LIMITED", "de")]
    [InlineData("Levels:5 Rarities:LIMITED Positions:CM Nationalities:BR Leagues:BR>0 Editions:Season", "d")]
    [InlineData("Leagues:BR>99", "")]
    [InlineData("Leagues:BR>99 Leagues:open", "")]
    [InlineData("Leagues:open", "abcde")]
    [InlineData("Levels:5 Levels:5", "abcde")]
    [InlineData("Editions:season", "")]
    public void A_card_passes_when_it_fits_one_value_of_each_picked_kind(string picked, string expected)
    {
        // Reads a requirement out of an invented league name: "BR>99" asks for country BR with a
        // minimum overall of 99, and a name without ">" asks for nothing.
        var filter = new CardFilter
        {
            DemandsOf = league => league.Split('>') is [var country, var overall] ? [new NationalityRequirement { Nationality = country, MinimumOverall = int.Parse(overall) }] : [],
        };
        foreach (var pick in picked.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            filter.Toggle(Enum.Parse<ECardFilterOption>(pick.Split(':')[0]), pick.Split(':')[1]);
        Assert.Equal(expected, Ids(Cards.Where(filter.Passes)));
    }

    /// <summary>
    /// Levels are listed in rising order however they were picked, while two editions are only
    /// counted.
    /// </summary>
    [Theory]
    [InlineData(ECardFilterOption.Levels, "5", "LV 5")]
    [InlineData(ECardFilterOption.Levels, "5 1", "LV 1, LV 5")]
    [InlineData(ECardFilterOption.Editions, "Summer Winter", "2 editions")]
    public void What_is_picked_is_told_in_few_words(ECardFilterOption option, string picked, string expected)
    {
        // The leagues can be null because no row asks for a league summary.
        var texts = new CardFilterTexts(new([new("Winter", ""), new("Summer", "")]), leagues: null!);
        Assert.Equal(expected, texts.Summarize(option, picked.Split(' ').ToHashSet()).Text);
    }

    [Fact]
    public void Every_edition_of_the_world_can_be_picked()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content");
        var config = JObject.Parse(File.ReadAllText(Path.Combine(content, "configs", "SortFilterConfig.json"))).ToObject<SortFilterConfig>()!;
        var editions = JObject.Parse(File.ReadAllText(Path.Combine(content, "world", "editions.json"))).Properties().Select(edition => (string)edition.Value["wire"]!);

        // Compared in both directions, so an edition that is added to only one of the two files
        // fails the test. Sorting leaves the order in the files free.
        Assert.Equal(editions.Order(), config.EditionValues.Select(edition => edition.EditionName).Order());
        string[] terms = [.. config.EditionValues.Select(edition => edition.EditionNameLocalized)];
        // A term that comes back unchanged counts as one without a text.
        Assert.DoesNotContain(terms, term => Terms.Get(term) == term);
    }

    static string Ids(IEnumerable<UserFootballer> cards) => string.Concat(cards.Select(card => card.FootballerId));

    static UserFootballer Card(string id, string name, int overall, int level, EPitchAreaType area, string rarity, string country) => new()
    {
        FootballerId = id,
        CardData = new()
        {
            OverallRating = overall,
            Level = level,
            PrimaryPitchArea = area,
            Rarity = rarity,
            Edition = "Season",
            Player = new() { LastName = name, CountryCode = country },
        },
    };
}
