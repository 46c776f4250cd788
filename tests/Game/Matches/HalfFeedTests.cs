/*
 * Feeds hand-written event frames into a HalfFeed and checks what it hands out after each one.
 * Feed and test share one event list: the test appends a frame's events, then calls TakeNew, which
 * must return only moments of its own half.
 */
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Tests;

public class HalfFeedTests
{
    static readonly Dictionary<char, MatchEventType> Signs = new()
    {
        ['('] = MatchEventType.FirstHalfStart,
        [')'] = MatchEventType.FirstHalfEnd,
        ['['] = MatchEventType.SecondHalfStart,
        [']'] = MatchEventType.SecondHalfEnd,
        ['g'] = MatchEventType.Goal,
    };

    /// <summary>Between two bars stands what arrives, and what is taken, in one frame.</summary>
    [Theory]
    [InlineData(false, "|(|g|g)|[g", "||(g|g)|")]
    [InlineData(false, "g|)", "g|)")]
    [InlineData(false, "(g)[g", "(g)[g")]
    [InlineData(true, "(g)|[|g|]", "||[g|]")]
    [InlineData(true, "(g)|g|g]", "||gg]")]
    public void A_half_takes_its_moments_once(bool isSecondHalf, string arriving, string taken)
    {
        List<EventData> events = [];
        var feed = new HalfFeed(events, isSecondHalf);

        // The join pulls one frame at a time, so events are added just before they are taken. In
        // the first row "(" alone yields nothing, and the next frame yields "(g".
        Assert.Equal(taken, string.Join('|', arriving.Split('|').Select(frame =>
        {
            events.AddRange(frame.Select(sign => new EventData { Type = Signs[sign] }));
            return string.Concat(feed.TakeNew().Select(moment => Signs.Single(sign => sign.Value == moment.Type).Key));
        })));
    }
}
