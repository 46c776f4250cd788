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

    /// <summary>A stretch of the endless row of all others. Up to half of it are real ones, so that they are met wherever it begins.</summary>
    /// <returns>The players, and where the next stretch starts.</returns>
    public (List<Player> Others, int Next) Beside(Player player, int start, int count)
    {
        start = Math.Max(start, 0);
        var real = data.First("select count(*) - 1 from players", row => row.GetInt32(0));
        var most = Math.Min(real, count / 2);
        var ids = real == 0 ? [] : Real(start % real).Concat(Real(0)).Distinct().Take(most);
        var made = _neighbours.Value.Values;
        return ([.. ids.Select(players.Find).OfType<Player>(), .. made.Concat(made).Skip(start % made.Count).Take(count - most)], start + count - most);

        List<string> Real(int from) => data.All("select id from players where id <> $self order by id limit $most offset $from",
            row => row.GetString(0), ("$self", player.Id), ("$most", most), ("$from", from));
    }
}
