namespace Velmora.Server.Scout;

/// <summary>What a player has with his talent scout.</summary>
public sealed class ScoutDesk
{
    /// <summary>All that can be bought until <see cref="Until"/>: also the open cards of deals that were renewed since.</summary>
    public List<Find> Finds { get; init; } = [];
    public DateTimeOffset Until { get; set; }

    /// <summary>How many deals he has had. The latest is the one on the table.</summary>
    public int Deals { get; set; }

    /// <summary>They count until <see cref="PointsUntil"/>.</summary>
    public int Points { get; set; }
    public DateTimeOffset PointsUntil { get; set; }

    /// <summary>When the next of his gifts has waited long enough for a neighbour.</summary>
    public DateTimeOffset? GiftDue { get; set; }
}

/// <summary>A card that the scout offers.</summary>
public sealed record Find(string Id, int Deal, int Slot, int Footballer, bool IsTopDrop, bool IsLocked, bool IsTaken = false);
