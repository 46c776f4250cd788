namespace Velmora.Server.Album;

/// <summary>What a player has found and filled, by set id. Which cards lie in a set, the cards tell.</summary>
public sealed class AlbumProgress
{
    public SortedSet<int> Discovered { get; init; } = [];

    /// <summary>These have paid.</summary>
    public SortedSet<int> Completed { get; init; } = [];
}
