using Velmora.Game.Backend;

namespace Velmora.Game.Matches;

/// <summary>A moment of the match with its cards: the player's first. A card that nobody knows is absent.</summary>
public readonly record struct KeyEventData(bool IsHome, int Time, MatchWebSocketMessages.MatchEventType Type, CardData? Card1, CardData? Card2);

/// <summary>The match to look back on.</summary>
public sealed class KeyEventsService(ShortMatchService match)
{
    /// <summary>Every event of the match, of every type, in their order.</summary>
    public IReadOnlyList<KeyEventData> KeyEventsData { get; private set; } = [];

    public void InitializeKeyEventsData() => KeyEventsData =
    [
        .. match.GetMatchEvents().Select(moment =>
            new KeyEventData(moment.IsHome, moment.Time, moment.Type, match.GetFootballer(moment.Footballer1Id), match.GetFootballer(moment.Footballer2Id))),
    ];
}
