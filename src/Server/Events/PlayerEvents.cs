namespace Velmora.Server.Events;

/// <summary>A player's part in the events.</summary>
public sealed class PlayerEvents
{
    /// <summary>The last versus event that he joined, after those whose prize he hasn't claimed.</summary>
    public List<VersusEntry> Versus { get; init; } = [];

    /// <summary>Until then his stage tokens are good.</summary>
    public DateTimeOffset StageTokensUntil { get; set; }
}

/// <param name="Week">The event's number.</param>
/// <param name="Side">0 is the left one.</param>
public sealed record VersusEntry(int Week, int Side)
{
    public int Points { get; set; }

    /// <summary>The event is over, and its prize was promised.</summary>
    public bool IsSettled { get; set; }

    public bool IsClaimed { get; set; }
}
