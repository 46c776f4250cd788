using static Velmora.Game.Matches.MatchWebSocketMessages;

namespace Velmora.Game.Matches;

/// <summary>Picks one half's moments from the growing list of the match, each once.</summary>
public sealed class HalfFeed(IReadOnlyList<EventData> events, bool isSecondHalf)
{
    int? _next;

    public bool HasBegun => _next != null;

    /// <summary>The half's end has been taken.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>What has come since the last call. With the end of the first half, moments of the second may come along.</summary>
    public IReadOnlyList<EventData> TakeNew()
    {
        if (IsComplete) return [];
        IsComplete = IndexOf(isSecondHalf ? MatchEventType.SecondHalfEnd : MatchEventType.FirstHalfEnd) >= 0;
        if ((_next ?? FindStart()) is not { } from) return [];
        _next = events.Count;
        return [.. events.Skip(from)];
    }

    int? FindStart()
    {
        var start = IndexOf(isSecondHalf ? MatchEventType.SecondHalfStart : MatchEventType.FirstHalfStart);
        // the whistle alone is nothing to show yet
        if (start >= 0) return IsComplete || start + 1 < events.Count ? start : null;
        if (!isSecondHalf) return events.Count > 0 ? 0 : null;
        if (!IsComplete) return null;
        EngineLog.Error("SecondHalfStart event missing");
        return IndexOf(MatchEventType.FirstHalfEnd) + 1;
    }

    int IndexOf(MatchEventType type) => events.Index().FirstOrDefault(entry => entry.Item.Type == type, (-1, null!)).Index;
}
