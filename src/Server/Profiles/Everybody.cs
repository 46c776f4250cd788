using Velmora.Server.Neighbours;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Profiles;

/// <summary>Real players and neighbours alike, for reading only.</summary>
sealed class Everybody(Database data, PlayerStore players, Neighbourhood neighbours)
{
    /// <summary>By their ids, weak and strong ones are mixed.</summary>
    readonly Lazy<SortedList<string, Player>> _neighbours = new(() => new(neighbours.All.ToDictionary(neighbour => neighbour.Id), StringComparer.Ordinal));

    public bool IsNeighbour(string id) => _neighbours.Value.ContainsKey(id);

    public Player? Find(string id) => _neighbours.Value.GetValueOrDefault(id) ?? players.Find(id);

    /// <summary>A stretch of the row of all others, in which the real ones come first. After the last one it begins again.</summary>
    /// <returns>The players, and where the next stretch starts.</returns>
    public (List<Player> Others, int Next) Beside(Player player, int start, int count)
    {
        var real = data.First("select count(*) - 1 from players", row => row.GetInt32(0));
        var all = real + _neighbours.Value.Count;
        if (start < 0 || start >= all)
            start = 0;
        var ids = data.All("select id from players where id <> $self order by id limit $count offset $start",
            row => row.GetString(0), ("$self", player.Id), ("$count", count), ("$start", start));
        return (
            [.. ids.Select(players.Find).OfType<Player>(), .. _neighbours.Value.Values.Skip(Math.Max(0, start - real)).Take(count - ids.Count)],
            start + count < all ? start + count : 0);
    }
}
