namespace Velmora.Tests;

public class ScoutEventTests
{
    static readonly DateTime Now = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    /// <param name="events">Each with its id and the hours until its start; a star marks an active one.</param>
    [Theory]
    [InlineData("soon 2, running* -5", "running*")]
    [InlineData("over -24, late 9, next 3", "next")]
    [InlineData("over -24", null)]
    public void The_event_that_matters_is_the_active_one_or_else_the_next(string events, string? expected)
    {
        var told = events.Split(", ").Select(one => one.Split(' ')).Select(one => new TalentScoutEvent(one[0], "", one[0].EndsWith('*'), Now.AddHours(int.Parse(one[1])), null));

        Assert.Equal(expected, TalentScoutEventInfo.Current([.. told], Now)?.EventId);
    }
}
