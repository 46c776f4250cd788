/*
 * Builds the list of a match's moments, from the stream through Add and from the tutorial through
 * the scripted halves. Add puts the cards in order, drops what a shortened half has too much of,
 * and draws a missing opposing card before it stores the moment. Readers such as HalfFeed remember
 * a position in this live list, so new moments go only at its end.
 */
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using static Velmora.Game.Matches.MatchUtil;
using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>The moments of both halves in their order, each with the player's card first and the opponent's second. The list only grows.</summary>
public sealed class MatchEventList(PlayerManager player)
{
    const int HalfTimeMinute = 45;
    const int FullTimeMinute = 90;
    const int NonGoalEventsOfAShortHalf = 2;

    readonly List<EventData> _events = [];
    /// <summary>
    /// Counts within one half and only while the match is shortened; a half's start sets it back to
    /// zero.
    /// </summary>
    int _nonGoalEventCount;

    public IReadOnlyList<EventData> Events => _events;

    /// <summary>Each half keeps only its first moments without a goal.</summary>
    public bool IsShortened { get; set; }

    /// <summary>Takes a moment as the stream tells it, with the one who acts first.</summary>
    public void Add(EventData moment)
    {
        // The later steps rely on this order. An away goal arrives as (scorer, none), becomes
        // (none, scorer), and then gets the player's keeper in the first place.
        if (!moment.IsHome) (moment.Footballer1Id, moment.Footballer2Id) = (moment.Footballer2Id, moment.Footballer1Id);
        if (IsShortened && IsOneTooMany(moment.Type)) return;
        if (NeedsKeeper(moment)) SetOpposingCard(moment, ERandomFootballerMode.GKP_ONLY);
        else if (moment.Type == MatchEventType.Save && !HasOpposingCard(moment)) SetOpposingCard(moment, ERandomFootballerMode.ALL_EXCEPT_GKP);
        _events.Add(moment);
    }

    /// <summary>Only before the kick-off.</summary>
    public void Clear() => _events.Clear();

    /// <summary>
    /// Both cards are the player's here: first the one who goes off, then the one who comes on.
    /// These moments bypass Add, which would draw an opponent's card over the second.
    /// </summary>
    public void AddSubstitutions(IEnumerable<SubPair> substitutions) => _events.AddRange(substitutions.Select(sub => new EventData
    {
        Type = MatchEventType.Substitution,
        Time = HalfTimeMinute,
        IsHome = true,
        Footballer1Id = sub.FootballerIdA,
        Footballer2Id = sub.FootballerIdB,
    }));

    public void AddScriptedFirstHalf(IReadOnlyList<EventData> goals) =>
        AddScripted(goals, MatchEventType.FirstHalfStart, 0, MatchEventType.FirstHalfEnd, HalfTimeMinute);

    public void AddScriptedSecondHalf(IReadOnlyList<EventData> goals) =>
        AddScripted(goals, MatchEventType.SecondHalfStart, HalfTimeMinute, MatchEventType.SecondHalfEnd, FullTimeMinute);

    void AddScripted(IReadOnlyList<EventData> goals, MatchEventType start, int from, MatchEventType end, int until)
    {
        _events.Add(new() { Type = start, Time = from });
        // Scripted goals bypass Add's swap, so they must come with the player's card first
        // already. The keeper replaces whatever card the script had in the opposing place.
        foreach (var goal in goals) SetOpposingCard(goal, ERandomFootballerMode.GKP_ONLY);
        _events.AddRange(goals);
        // The half ends with its last goal if that falls in added time: goals at 44 and 47 end the
        // first half at 47, and no goals at 45.
        _events.Add(new() { Type = end, Time = goals.Select(goal => goal.Time).Append(until).Max() });
    }

    bool IsOneTooMany(MatchEventType type)
    {
        if (type is MatchEventType.FirstHalfStart or MatchEventType.SecondHalfStart) _nonGoalEventCount = 0;
        // The count rises only for the types listed, so goals are never dropped. Miss, Goal, Save,
        // Injury keeps the first three and drops the injury.
        return type is MatchEventType.Miss or MatchEventType.Injury or MatchEventType.Save or MatchEventType.CardRed or MatchEventType.CardYellow
            && ++_nonGoalEventCount > NonGoalEventsOfAShortHalf;
    }

    /// <summary>
    /// Judges the cards after Add's swap. For the remaining types, a home moment draws a keeper if
    /// its opposing place holds one of the player's own cards, an away moment if its opposing place
    /// holds none of them.
    /// </summary>
    bool NeedsKeeper(EventData moment) => moment.Type switch
    {
        MatchEventType.Goal or MatchEventType.Miss => true,
        MatchEventType.Save => false,
        _ => moment.IsHome ? IsPlayerFootballer(moment.Footballer2Id) : !IsPlayerFootballer(moment.Footballer1Id),
    };

    static bool HasOpposingCard(EventData moment) => !string.IsNullOrEmpty(moment.IsHome ? moment.Footballer2Id : moment.Footballer1Id);

    /// <summary>
    /// Changes the moment it is given, and overwrites any card already there. The place becomes
    /// null if nobody can be drawn.
    /// </summary>
    void SetOpposingCard(EventData moment, ERandomFootballerMode mode)
    {
        if (moment.IsHome) moment.Footballer2Id = player.GetRandomOpponentFootballer(mode);
        else moment.Footballer1Id = player.GetRandomPlayerFootballer(mode);
    }

    bool IsPlayerFootballer(string? footballerId) => footballerId != null && player.GetSquadRosterEntryFromFootballerId(footballerId) != null;
}
