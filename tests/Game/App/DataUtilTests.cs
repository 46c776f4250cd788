/*
 * Checks the helpers that turn durations, currencies, numbers, skill targets, country codes and
 * user names into what the player sees or the server accepts. The tests of the time left take two
 * steps: DataUtil picks a term with its parameters, or the parameters alone, and Terms makes the
 * text of them. They therefore depend on the English wording too and need English to be the
 * current language.
 */
using Avalonia.Headless.XUnit;

namespace Velmora.Tests;

public class DataUtilTests
{
    /// <summary>
    /// Minutes are rounded up once there are hours: 02:14:01 gives 15 minutes, and 01:59:30 carries
    /// over to "2h 0m". Below an hour the seconds are shown instead, and the long version cuts days
    /// down, so 1.23:00:00 is "1 day".
    /// </summary>
    [Theory]
    [InlineData("2.00:00:00", true, "2 days")]
    [InlineData("1.23:00:00", true, "1 day")]
    [InlineData("1.23:00:00", false, "1d 23h")]
    [InlineData("02:14:00", true, "2h 14m")]
    [InlineData("02:14:01", true, "2h 15m")]
    [InlineData("01:59:30", true, "2h 0m")]
    [InlineData("01:00:00", true, "1 hour")]
    [InlineData("00:59:59", true, "59m 59s")]
    [InlineData("00:01:00", true, "1 minute")]
    [InlineData("00:00:59", true, "59s")]
    [InlineData("00:00:00", true, "0s")]
    public void The_time_left_is_told_in_the_units_that_matter(string left, bool longVersion, string text)
    {
        var (term, parameters) = DataUtil.FormattedTimeLeftDynamic(TimeSpan.Parse(left), longVersion, useLeftFormat: false);
        Assert.Equal(text, Terms.Get(term, parameters));

        // The parameters of the first call serve here again, so the "left" form may differ in its
        // term but must fit the same parameters.
        var (termLeft, _) = DataUtil.FormattedTimeLeftDynamic(TimeSpan.Parse(left), longVersion, useLeftFormat: true);
        Assert.Equal(text + " left", Terms.Get(termLeft, parameters));
    }

    /// <summary>
    /// 1.02:14:01 is 24 + 2 hours, and the single second begins a fifteenth minute. Zero hours are
    /// still written, as in "0h 1m".
    /// </summary>
    [Theory]
    [InlineData("02:14:00", "2h 14m")]
    [InlineData("1.02:14:01", "26h 15m")]
    [InlineData("00:00:59", "0h 1m")]
    public void Hours_count_the_days_and_begun_minutes_count_whole(string left, string text) =>
        Assert.Equal(text, Terms.Get("MarketMenu/TimeLeftDaily", DataUtil.FormattedTimeLeftHourMin(TimeSpan.Parse(left))));

    /// <summary>
    /// StaminaRefill and InjuryHeal differ from their server names, so the member's own name would
    /// not do. Both directions are checked on each row.
    /// </summary>
    [Theory]
    [InlineData("COINS", CurrencyType.COINS)]
    [InlineData("GEMS", CurrencyType.GEMS)]
    [InlineData("TALENT_TOKENS", CurrencyType.TALENT_TOKENS)]
    [InlineData("STAMINA_REFILL_BOOSTER", CurrencyType.StaminaRefill)]
    [InlineData("INJURY_HEAL_BOOSTER", CurrencyType.InjuryHeal)]
    [InlineData("WORLD_STAGE_CURRENCY", CurrencyType.WORLD_STAGE_CURRENCY)]
    public void Currencies_have_their_names_on_the_server(string name, CurrencyType currency)
    {
        Assert.Equal(name, DataUtil.CurrencyTypeToCurrencyFilter(currency));
        Assert.Equal(currency, DataUtil.CurrencyFilterToCurrencyType(name));
    }

    /// <summary>
    /// Edition Y of player 1 stays, the second X goes, and the remaining cards keep their order.
    /// </summary>
    [Fact]
    public void Doubles_are_the_same_footballer_in_the_same_edition()
    {
        UserFootballer first = Card("1", "X"), other = Card("1", "Y"), again = Card("1", "X");

        Assert.Equal([first, other], DataUtil.RemoveDuplicates([first, other, again]));
    }

    /// <summary>
    /// A narrower target wins over TEAM beside it: with FOOTBALLER the mark is "Self", with one
    /// lane "Lane". All three lanes together count as "Team", and no target at all counts as
    /// "Self".
    /// </summary>
    [Theory]
    [InlineData("", "Self")]
    [InlineData("FOOTBALLER, POSITIONAL_LANE_MID", "SelfLane")]
    [InlineData("FOOTBALLER, POSITIONAL_LANE_FWD, POSITIONAL_LANE_MID, POSITIONAL_LANE_DEF", "Team")]
    [InlineData("FOOTBALLER, TEAM", "Self")]
    [InlineData("POSITIONAL_LANE_DEF, TEAM", "Lane")]
    [InlineData("TEAM", "Team")]
    public void A_skills_mark_tells_whom_it_helps(string targets, string bracket)
    {
        var effects = targets.Split(", ", StringSplitOptions.RemoveEmptyEntries).Select(target => new SkillEffect { Target = Enum.Parse<SkillTarget>(target) });

        Assert.Equal(bracket, CardsUtils.GetSkillBracket(new() { Effects = [.. effects] }));
    }

    /// <summary>
    /// The caller's pattern names three units, yet 1.02:05:00 loses its minutes and 00:04:01 its
    /// empty days and hours. The last second still rounds up to 5m.
    /// </summary>
    [Theory]
    [InlineData("00:04:01", "5m left")]
    [InlineData("02:05:00", "2h 5m left")]
    [InlineData("1.02:05:00", "1d 2h left")]
    public void A_compact_time_has_its_two_largest_units(string left, string expected) =>
        Assert.Equal(expected, DataUtil.FormattedTimeLeftDynamic(TimeSpan.Parse(left), "{0}d {1}h {2}m left"));

    /// <summary>
    /// Zero has no Roman form and stays a digit; 1994 is M + CM + XC + IV.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(4, "IV")]
    [InlineData(1994, "MCMXCIV")]
    public void Numbers_become_Roman(int number, string expected) => Assert.Equal(expected, DataUtil.ToRomanNumeral(number));

    [AvaloniaFact]
    public void Nations_and_leagues_without_a_country_have_a_flag()
    {
        Assert.All((string[])["GB_ENG", "GB-ENG", "U23", "O30", "FTUE", "CWC"], code => Assert.NotNull(DataUtil.CountryCodeToFlag(code)));
        Assert.Null(DataUtil.CountryCodeToFlag("de"));
    }

    /// <summary>
    /// The last row matters if the check is a regular expression: in .NET a closing $ also matches
    /// before a final line break.
    /// </summary>
    [Theory]
    [InlineData("abcde", true)]
    [InlineData("abcd", false)]
    [InlineData("ab cde", false)]
    [InlineData("abcdé", false)]
    [InlineData("abcde\n", false)]
    public void A_user_name_has_five_printable_characters_or_more(string name, bool isValid) => Assert.Equal(isValid, ValidationUtils.NameIsValid(name));

    static UserFootballer Card(string player, string edition) => new() { CardData = new() { Edition = edition, Player = new() { Id = player } } };
}
