using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Boards;

/// <summary>One ranking at one moment: a week's, an event's, or the album's.</summary>
/// <param name="Elapsed">From 0 to 1: how far its neighbours have come.</param>
sealed record Board(string Id, Pace Pace, double Elapsed)
{
    public DateTimeOffset? Start { get; init; }
    public DateTimeOffset? End { get; init; }

    /// <summary>How many places its neighbours take; all of them take part unless it says so.</summary>
    public int? Rivals { get; init; }
    public bool HasPairs { get; init; }

    public static Board Between(string id, Pace pace, DateTimeOffset start, DateTimeOffset end, DateTimeOffset now) =>
        new(id, pace, Math.Clamp((now - start) / (end - start), 0, 1)) { Start = start, End = end };
}

/// <param name="Points">His own.</param>
sealed record Entrant(string Id, string Name, string Crest, int Points)
{
    public static Entrant Of(Player player, int points) => new(player.Id, player.Name, player.Club.Crest, points);
}

/// <summary>One place on a board.</summary>
sealed record Standing(Entrant Entrant, Entrant? Partner = null, int Rank = 0)
{
    public int Score => Entrant.Points + (Partner?.Points ?? 0);
}
