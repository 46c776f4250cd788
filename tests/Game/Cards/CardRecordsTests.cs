/*
 * Checks how the footballer and card records take in the server's JSON and what they work out from
 * it: stamina, injuries, skills, levels and names. The tests go through Read, which deserialises
 * with Json.NET, or build a record by hand where one rule is at stake. Time is passed in as the
 * fixed Now, so the injury results don't depend on the day of the run.
 */
using Newtonsoft.Json;

namespace Velmora.Tests;

public class CardRecordsTests
{
    static readonly DateTime Now = new(2026, 8, 1, 12, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void A_footballer_is_read_from_the_servers_answer_whatever_the_types_of_its_numbers()
    {
        // Numbers come both bare and quoted here (17 and "62.5", 3 and "500"), next to an unknown
        // field and a null id, and none of these may stop the read.
        var footballer = Read<UserFootballer>("""
            {
              "id": 17, "stamina": "62.5", "staminaUiColor": "Red", "unknown": { "a": 1 },
              "statuses": { "injury": { "eventTime": "2026-08-01T11:00:00Z", "expiration": "2026-08-01T15:00:00Z", "refillPrices": [{ "price": "20", "currency": "GEMS" }] } },
              "cardData": { "OverallRating": "81", "primaryPitchArea": "ST", "secondaryPitchAreas": ["LW", "RW"], "collectionSetId": null, "proRataStats": { "attack": 90 },
                            "player": { "firstName": "Ada", "lastName": "Lund" }, "skills": { "level": 3, "xp": 10, "maxXp": "500" } }
            }
            """);

        Assert.Equal("ID: 17, Name: Ada Lund, Rating: 81", footballer.ToString());
        Assert.Equal(0.625f, footballer.StaminaPercentage);
        Assert.True(footballer.IsLowStaminaThreshold);
        Assert.Equal(20, footballer.Statuses!.Injury!.HealPrices.Single().Price);
        // The injury runs from 11:00 to 15:00 and Now is 12:00, so three of its four hours are
        // left: 3 / 4 = 0.75.
        Assert.Equal(0.75f, footballer.InjuryTimeLeftPercentage(Now));
        Assert.Equal([EPitchAreaType.LW, EPitchAreaType.RW], footballer.CardData.SecondaryPitchAreas);
        Assert.Equal((3, 10, 500), (footballer.CardData.Level, footballer.CardData.Exp, footballer.CardData.MaxExp));
        Assert.Equal(90, footballer.CardData.Stats.Attack);
    }

    /// <summary>
    /// The hours count from Now. The last case ends exactly at Now and no longer counts, so the end
    /// is exclusive.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, true)]
    [InlineData(1, 2, false)]
    [InlineData(-2, 0, false)]
    public void An_injury_counts_between_its_begin_and_its_end(int begin, int end, bool counts)
    {
        var footballer = new UserFootballer { Statuses = new() { Injury = new() { EventTime = Now.AddHours(begin), Expiration = Now.AddHours(end) } } };

        Assert.Equal(counts, footballer.HasInjury(Now));
        Assert.Equal(TimeSpan.FromHours(counts ? end : 0), footballer.TimeUntilInjuryExpires(Now));
    }

    [Fact]
    public void Skills_keep_the_last_five_in_order_of_level()
    {
        var card = Read<CardData>("""{ "skills": { "level": 2, "skills": [{"level":2},{"level":3},{"level":4},{"level":5},{"level":5},{"level":3},{"level":2}] } }""");

        // The last five of the seven are 4, 5, 5, 3, 2, and sorting follows the cut; the other way
        // round would give 3, 3, 4, 5, 5.
        Assert.Equal([2, 3, 4, 5, 5], card.SkillStats.Skills!.Select(option => option.Level));
    }

    [Fact]
    public void A_card_without_skills_is_at_the_first_level_and_can_rise()
    {
        var card = new CardData();
        Assert.Equal((1, 0, 4000, false), (card.Level, card.Exp, card.MaxExp, card.IsReadyToUpgrade()));

        card.Level = 3;
        Assert.Equal(3, card.Level);
    }

    /// <summary>
    /// Experience equal to the requirement is enough. Level 5 isn't ready even with 900 of 100, nor
    /// is a card without a requirement.
    /// </summary>
    [Theory]
    [InlineData(4, 100, 100, true)]
    [InlineData(4, 99, 100, false)]
    [InlineData(5, 900, 100, false)]
    [InlineData(4, 900, null, false)]
    public void A_card_is_ready_for_its_next_level_when_its_experience_is_there(int level, int exp, int? required, bool ready)
    {
        var card = new CardData
        {
            SkillStats = new() { Tier = level, XP = exp, Skills = [], UpgradeRequirements = required is { } xp ? new() { XP = xp } : null },
        };

        Assert.Equal(ready, card.IsReadyToUpgrade());
    }

    /// <summary>
    /// The text is divided when a single space separates two words; a third word or a doubled space
    /// leaves it whole as the first name.
    /// </summary>
    [Theory]
    [InlineData("Ada Lund", "Ada", "Lund")]
    [InlineData("Ada", "Ada", "")]
    [InlineData("Ada van Lund", "Ada van Lund", "")]
    [InlineData("Ada  Lund", "Ada  Lund", "")]
    public void A_single_name_becomes_first_and_last_name(string value, string first, string last)
    {
        var player = new Player();
        player.SetPlayerNameFromSingleValue(value);

        Assert.Equal((first, last), (player.FirstName, player.LastName));
    }

    static T Read<T>(string json) => JsonConvert.DeserializeObject<T>(json)!;
}
