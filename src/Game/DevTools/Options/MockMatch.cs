/*
 * Turns a short list of made-up moments into the event data of a match. Of picks a ready script by
 * game type, while a custom match brings its own list. FirstHalf and SecondHalf cut that list at
 * the first SecondHalfStart and pass their share to Tell, which numbers the moments, spaces them
 * in time and picks a footballer for each. No event is stored, so asking for a half again picks
 * the footballers again.
 */
using Velmora.Game.Matches;
using Velmora.Game.PlayerStore;
using static Velmora.Game.Matches.MatchWebSocketMessages;
using static Velmora.Game.Matches.MatchWebSocketMessages.MatchEventType;

namespace Velmora.Game.DevTools;

public sealed record MockMoment(MatchEventType Type, bool IsHome, int Intensity = 0);

/// <summary>A match that developers have made up.</summary>
/// <param name="Moments">A SecondHalfStart parts the halves.</param>
public sealed record MockMatch(IReadOnlyList<MockMoment> Moments)
{
    const int MinutesOfAHalf = 45;

    /// <summary>
    /// Only its type matters, as the mark at which the halves are cut.
    /// </summary>
    static readonly MockMoment Break = new(SecondHalfStart, true);

    public static MockMatch Of(MatchCheats.EGameType type) => new(type switch
    {
        MatchCheats.EGameType.Win => [Own(Goal), Other(Goal), Break, Own(Goal)],
        MatchCheats.EGameType.Lose => [Other(Goal), Own(Goal), Break, Other(Goal)],
        MatchCheats.EGameType.Draw => [Own(Goal), Break, Other(Goal)],
        _ =>
        [
            Own(Miss), Other(Miss), Own(Save), Other(Save), new(Goal, true, 4), Other(CardYellow), Break,
            Own(CardYellow), Other(Goal), Other(Injury), Own(Injury), Other(CardRed), Own(CardRed),
        ],
    });

    /// <summary>With its two whistles.</summary>
    public IEnumerable<EventData> FirstHalf(PlayerManager player) =>
        [new() { Type = FirstHalfStart }, .. Tell(Moments.TakeWhile(IsBeforeBreak), 0, player), new() { Type = FirstHalfEnd, Time = MinutesOfAHalf }];

    /// <summary>Without whistles: the server blows them, so that the match is settled when its result is shown.</summary>
    public IEnumerable<EventData> SecondHalf(PlayerManager player) => Tell(Moments.SkipWhile(IsBeforeBreak), MinutesOfAHalf, player);

    /// <summary>
    /// Tell makes of this a HomeIntensity of 2 and an AwayIntensity of 0.
    /// </summary>
    static MockMoment Own(MatchEventType type) => new(type, true, 2);

    /// <summary>
    /// The minus sign marks the opponent's pressure: Tell makes of it a HomeIntensity of 0 and an
    /// AwayIntensity of 2.
    /// </summary>
    static MockMoment Other(MatchEventType type) => new(type, false, -2);

    static bool IsBeforeBreak(MockMoment moment) => moment.Type != SecondHalfStart;

    /// <summary>As the stream would, spread evenly over the half.</summary>
    static IEnumerable<EventData> Tell(IEnumerable<MockMoment> half, int start, PlayerManager player)
    {
        // Goes by the order of the enumeration. The second half still has its SecondHalfStart at
        // the head when it gets here. A list is needed because the spacing below depends on the
        // count.
        List<MockMoment> moments = [.. half.Where(moment => moment.Type <= Substitution)];
        // The half is cut into one part more than it has moments, in whole minutes. Two goals in
        // the first half fall on 15 and 30 with the ids 1 and 2; a single one in the second falls
        // on 45 + 45 / 2 = 67 with the id 46.
        return moments.Select((moment, i) => new EventData
        {
            MomentId = start + i + 1,
            Type = moment.Type,
            IsHome = moment.IsHome,
            Time = start + MinutesOfAHalf * (i + 1) / (moments.Count + 1),
            HomeIntensity = Math.Max(0, moment.Intensity),
            AwayIntensity = Math.Max(0, -moment.Intensity),
            Footballer1Id = moment.IsHome ? player.GetRandomPlayerFootballer(Actors(moment)) : player.GetRandomOpponentFootballer(Actors(moment)),
        });
    }

    /// <summary>
    /// A save goes to a GKP_ONLY footballer, the other moments to one outside that group.
    /// </summary>
    static MatchUtil.ERandomFootballerMode Actors(MockMoment moment) =>
        moment.Type == Save ? MatchUtil.ERandomFootballerMode.GKP_ONLY : MatchUtil.ERandomFootballerMode.ALL_EXCEPT_GKP;
}
