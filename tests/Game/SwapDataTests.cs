/*
 * Checks two things a swap tells its player: how many free choices remain beside its requirements,
 * and which tags it bears. Words, Ask and Card turn the short texts of the cases into requirements
 * and placed cards.
 */
namespace Velmora.Tests;

public class SwapDataTests
{
    /// <param name="asks">Each is a number of cards and its clauses: a country or a lane.</param>
    /// <param name="placed">Each is a country and a lane.</param>
    [Theory]
    [InlineData(5, "2:FR 1:DEF", "", 2)]
    [InlineData(5, "2:FR 1:DEF", "FR/MID FR/MID ES/DEF", 2)]
    [InlineData(5, "2:FR 1:DEF", "FR/DEF", 2)]
    [InlineData(5, "2:FR 1:DEF", "FR/DEF FR/MID", 3)]
    [InlineData(5, "2:FR 1:DEF", "FR/DEF FR/MID ES/MID ES/MID ES/MID", 0)]
    [InlineData(3, "3:FR", "", 0)]
    [InlineData(4, "2:DEF 2:MID", "", 0)]
    [InlineData(4, "3:FR 3:DEF", "FR/DEF", 0)]
    [InlineData(4, "3:FR 3:DEF", "FR/DEF FR/DEF FR/DEF", 1)]
    [InlineData(5, "2:FR+DEF 1:ES", "FR/MID ES/DEF", 2)]
    [InlineData(5, "", "", 5)]
    [InlineData(5, "", "FR/DEF FR/MID", 3)]
    [InlineData(5, "1:FR", "ES/DEF ES/DEF ES/MID", 2)]
    public void Any_card_takes_what_the_requirements_leave(int cards, string asks, string placed, int amount)
    {
        var swap = new SwapDataConfig(new() { NumberOfCards = cards, Requirements = [.. Words(asks).Select(Ask)] });
        Assert.Equal(amount, swap.AnyCardAmount([.. Words(placed).Select(Card)]));
    }

    /// <summary>
    /// A difficulty may come as a name or a number. Both 0 and 3 repeats count as repeatable, 1
    /// does not, and an unknown name gives no tag instead of a failed read.
    /// </summary>
    [Theory]
    [InlineData("\"Hard\"", 3, "Repeatable Hard")]
    [InlineData("3", 1, "Hard")]
    [InlineData("\"Easy\"", 0, "Repeatable Easy")]
    [InlineData("\"Brutal\"", 1, "")]
    public void A_swap_has_its_tags_and_bears_an_unknown_difficulty(string difficulty, int repeats, string tags)
    {
        var swap = BackendJson.Read<ScheduledSwap>($$"""{ "difficulty": {{difficulty}}, "repeatsPerCycle": {{repeats}} }""")!;
        var config = Newtonsoft.Json.JsonConvert.DeserializeObject<SwapsConfig>(File.ReadAllText(Path.Combine(DataFolder.Content, "configs", "SwapsConfig.json")))!;
        Assert.Equal(Words(tags).Select(tag => $"Swaps/Tag_{tag}"), config.TagsOf(swap).Select(tag => tag.LocTerm));
    }

    /// <summary>
    /// Dropping empty entries makes an empty text no words at all, where a plain split would give
    /// one empty word.
    /// </summary>
    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// The number is a single digit, and the clauses start after the colon. Two letters are read as
    /// a nationality, anything else as a position.
    /// </summary>
    static SwapRequirements Ask(string ask) => new()
    {
        CardsRequired = ask[0] - '0',
        Clauses = [.. ask[2..].Split('+').Select(value => new RequirementClause(value.Length == 2 ? ERequirementType.Nationality : ERequirementType.POSITION, new(null, value)))],
    };

    static UserFootballer Card(string card) =>
        BackendJson.Read<UserFootballer>($$"""{ "cardData": { "player": { "countryCode": "{{card[..2]}}", "position": "{{DataUtil.PositionFromAcronym(card[3..])}}" } } }""")!;
}
