namespace Velmora.Game.Collection;

/// <summary>What the board's screen begins with.</summary>
public sealed record CollectionViewInfo
{
    /// <summary>The sets through which the player is led.</summary>
    public IReadOnlyList<int> SetIds { get; init; } = [];

    /// <summary>Those, and the ones that he hasn't discovered.</summary>
    public int AllSetCount { get; init; }

    /// <summary>The set that opens at once.</summary>
    public int SpecificId { get; init; } = -1;
}
