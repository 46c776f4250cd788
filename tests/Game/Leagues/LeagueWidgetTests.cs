/*
 * Checks what small league controls show, without a window: the tests set them up directly and
 * read their text or their drawing. A crest without a size must draw nothing, the play button must
 * find its words from the match number and the state of the squad, and a demand must be told with
 * its count.
 */
using Avalonia.Controls;
using Avalonia.Headless.XUnit;
using Avalonia.LogicalTree;

namespace Velmora.Tests;

public class LeagueWidgetTests
{
    [AvaloniaFact]
    public async Task A_crest_that_has_no_room_yet_draws_nothing()
    {
        var (crest, drawing) = (new LeagueTierIcon(), new Avalonia.Media.DrawingGroup());
        await crest.InitAsync(2, "GB-ENG");
        // The context has to be closed before Children is read, as the drawing is handed to the
        // group at that point.
        using (var context = drawing.Open()) crest.Render(context);

        Assert.Empty(drawing.Children);
    }

    /// <summary>
    /// Match 1 and match 11 of 10 both read "Play", since no season is under way; 4 and 10 resume
    /// it. With canPlay false the words change only if updateText is true, but the button is
    /// unavailable either way.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(1, true, true, "Play")]
    [InlineData(4, true, true, "Resume 4/10")]
    [InlineData(10, true, true, "Resume 10/10")]
    [InlineData(11, true, true, "Play")]
    [InlineData(4, false, false, "Resume 4/10")]
    [InlineData(4, false, true, "Change your eleven")]
    public void The_play_button_tells_the_next_match_or_what_is_in_the_way(int match, bool canPlay, bool updateText, string words)
    {
        var button = new SquadLeaguePlayButton();
        button.Init(match, 10);
        button.UpdateButtonState(canPlay, updateText);

        // Joins the texts that are visible together with all their ancestors, because the button
        // also holds texts that are hidden in some states.
        Assert.Equal(words, string.Join(' ', button.GetLogicalDescendants().OfType<TextBlock>().Where(text => text.GetSelfAndLogicalAncestors().OfType<Control>().All(part => part.IsVisible)).Select(text => text.Text)));
        Assert.Equal(canPlay, button.IsAvailable);
    }

    /// <summary>
    /// An overall of 0 adds no "rated" part. MIN_OVR has its own wording, with a count that stands
    /// at 0 until cards have been checked.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(ERequirementType.Nationality, "France", 0, "Field 3 × France")]
    [InlineData(ERequirementType.Nationality, "France", 65, "Field 3 × France, rated 65+")]
    [InlineData(ERequirementType.Age_Max, "23", 70, "Field 3 aged 23 or younger, rated 70+")]
    [InlineData(ERequirementType.MIN_OVR, "75", 0, "Cards rated 75+: 0/3")]
    public void A_demand_is_told_with_its_number_of_cards_and_its_overall(ERequirementType type, string value, int overall, string words)
    {
        var line = new LeagueCardRequirementText();
        line.Init(Requirements.CreateCardRequirement(type, value, 3, overall));

        Assert.Equal(words, line.Text);
    }

    [AvaloniaTheory]
    [InlineData(2, "Cards rated 75+: 2/3")]
    [InlineData(5, "Cards rated 75+: 3/3")]
    public void A_demand_counts_no_further_than_it_asks(int cards, string words)
    {
        var (line, demand) = (new LeagueCardRequirementText(), Requirements.CreateCardRequirement(ERequirementType.MIN_OVR, "75", 3, 0));
        // The cards' 80 beats the asked 75. The demand keeps the count, so this comes before Init,
        // which writes the text; five fitting cards still read 3/3.
        demand.MeetRequirement([.. Enumerable.Repeat(new UserFootballer { CardData = new() { OverallRating = 80 } }, cards)], out _);
        line.Init(demand);

        Assert.Equal(words, line.Text);
    }
}
