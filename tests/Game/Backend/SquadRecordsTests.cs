/*
 * Checks how squad records are written to and read from the server's JSON.
 */
using Newtonsoft.Json;

namespace Velmora.Tests;

public class SquadRecordsTests
{
    [Fact]
    public void A_place_without_a_card_is_sent_without_card_and_coordinates()
    {
        // FootballerData is set but holds no card, and that must be written like no data at all.
        var entry = new SquadRosterEntry { PitchArea = "CM", PositionalLane = "MID", FootballerData = new() };

        Assert.Equal("""{"pitchArea":"CM","positionalLane":"MID"}""", JsonConvert.SerializeObject(entry));
    }

    /// <summary>
    /// Case matters: "Orange" gives MidLow, while "orange" is not recognised and ends at High, as a
    /// missing colour does.
    /// </summary>
    [Theory]
    [InlineData("""{ "teamStaminaEffects": { "uiColor": "Orange" } }""", StaminaThreshold.MidLow)]
    [InlineData("""{ "teamStaminaEffects": { "uiColor": "orange" } }""", StaminaThreshold.High)]
    [InlineData("{}", StaminaThreshold.High)]
    public void The_servers_colour_tells_a_squads_stamina(string squad, StaminaThreshold threshold) =>
        Assert.Equal(threshold, JsonConvert.DeserializeObject<UserSquad>(squad)!.TeamStaminaThreshold);

    /// <summary>
    /// Both cases are needed, because an initial value covers a missing key but is overwritten by
    /// an explicit null.
    /// </summary>
    [Theory]
    [InlineData("{}")]
    [InlineData("""{ "boosters": null }""")]
    public void Absent_boosters_are_none(string boosters) => Assert.Empty(JsonConvert.DeserializeObject<UserBoosters>(boosters)!.Boosters);
}
