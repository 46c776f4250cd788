namespace Velmora.Game.Backend;

/// <summary>A reward that can be won or claimed: on a track, for a rank, in a pending bundle.</summary>
public sealed class RewardEntry
{
    public string RewardKind { get; set; } = "";
    public RewardEntryValue RewardValue { get; set; } = new();
}

/// <summary>Each kind of reward fills its own members.</summary>
public sealed class RewardEntryValue
{
    /// <summary>An amount, or the id of a league or tier.</summary>
    public int Value { get; set; }

    /// <summary>The key of a pack.</summary>
    public string? Name { get; set; }

    /// <summary>With <see cref="Amount"/>: points in this league.</summary>
    public string? LeagueId { get; set; }

    public int Amount { get; set; }
    public int? StatBoostId { get; set; }
}
