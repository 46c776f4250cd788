namespace Velmora.Server.Shop;

/// <summary>What the shop remembers of a player.</summary>
public sealed class Customer
{
    /// <summary>An offer that has ended still tells for a while whether it was bought.</summary>
    static readonly TimeSpan Memory = TimeSpan.FromDays(14);

    /// <summary>The latest ones, the oldest first.</summary>
    public List<Order> Orders { get; init; } = [];

    /// <summary>How often he has taken what is limited, by its id.</summary>
    public Dictionary<string, Tally> Taken { get; init; } = [];

    public int Count(string id, DateTimeOffset now) => Taken.GetValueOrDefault(id) is { } tally && tally.Until > now ? tally.Count : 0;

    /// <param name="until">Then the count begins anew.</param>
    public void Take(string id, DateTimeOffset now, DateTimeOffset until)
    {
        foreach (var (old, _) in Taken.Where(taken => taken.Value.Until < now - Memory).ToList())
            Taken.Remove(old);
        var count = Count(id, now);
        Taken[id] = new(count + 1, count > 0 ? Taken[id].Until : until);
    }
}

public sealed record Tally(int Count, DateTimeOffset Until);

/// <param name="PackIds">Null until it is paid.</param>
public sealed record Order(string Id, string Ware, int Price, string Currency, IReadOnlyList<string>? PackIds = null);
