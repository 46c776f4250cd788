/*
 * Checks whether a popup is current at noon UTC for version 1.4.0, and which language its texts
 * are taken from.
 */
namespace Velmora.Tests;

public class PopupDataTests
{
    static readonly DateTime Now = new(2026, 8, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// Both ends of the time span belong to it, and 13:30+02:00 is 11:30 UTC, so already begun. A
    /// popup without any date is not current, unless both maintenance flags are set, which also
    /// outweighs an end date long past. Version limits include their own value, 1.4 lets 1.4.0 in,
    /// and a minimum that cannot be read holds nobody back.
    /// </summary>
    [Theory]
    [InlineData("""{ "StartDate": "2026-08-01T12:00:00Z" }""", true)]
    [InlineData("""{ "StartDate": "2026-08-01T12:00:01" }""", false)]
    [InlineData("""{ "StartDate": "2026-08-01T13:30:00+02:00", "EndDate": "2026-08-01T12:00:00Z" }""", true)]
    [InlineData("""{ "StartDate": "2026-07-01T00:00:00Z", "EndDate": "2026-08-01T11:59:59Z" }""", false)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z" }""", true)]
    [InlineData("""{ "StartDate": "", "EndDate": null }""", false)]
    [InlineData("""{ "IsMaintenanceInProgress": true }""", false)]
    [InlineData("""{ "IsMaintenanceInProgress": true, "IsMaintenancePopup": true, "EndDate": "2020-01-01T00:00:00Z" }""", true)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z", "OS": "Android" }""", false)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z", "MinVersion": "1.4.1" }""", false)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z", "MinVersion": "1.4", "MaxVersion": "1.4.0" }""", true)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z", "MaxVersion": "1.3.9" }""", false)]
    [InlineData("""{ "EndDate": "2026-08-02T00:00:00Z", "MinVersion": "soon" }""", true)]
    public void It_is_shown_at_its_time_to_the_versions_that_it_is_meant_for(string popup, bool isCurrent) =>
        Assert.Equal(isCurrent, BackendJson.Read<PopupData>(popup)!.IsCurrent(Now, new(1, 4, 0)));

    [Fact]
    public void Texts_fall_back_to_English_but_buttons_do_not()
    {
        // English is there twice on purpose: the later entry, "New", is the one expected for
        // French.
        var popup = new PopupData { TitleText = [new("en", "Old"), new("de", "Neu"), new("en", "New")], CTA = [new("https://game.test", [new("en", "Go")])] };

        Assert.Equal(("Neu", "New", ""), (popup.GetTitleText("de"), popup.GetTitleText("fr"), popup.GetDescriptionText("de")));
        // A button without the asked language gives an empty text, even though English exists.
        Assert.Equal(("Go", ""), (popup.CTA[0].GetCTAText("en"), popup.CTA[0].GetCTAText("de")));
    }
}
