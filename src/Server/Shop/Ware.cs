using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Shop;

/// <summary>Something that is for sale now, whatever section shows it.</summary>
sealed record Ware(string Id, string Name, Cost Cost)
{
    public Pack? Pack { get; init; }

    /// <summary>Currencies and boosters.</summary>
    public IReadOnlyList<(string Currency, int Amount)> Amounts { get; init; } = [];

    /// <summary>A single card.</summary>
    public Footballer? Footballer { get; init; }

    /// <summary>That of an offer's cards.</summary>
    public string Rarity { get; init; } = "";

    public DateTimeOffset? End { get; init; }

    /// <summary>How often a player may buy it before its end.</summary>
    public int? Limit { get; init; }

    /// <summary>Each new day lifts its limit.</summary>
    public bool IsDaily { get; init; }

    /// <summary>The id of another ware: who has bought that can't have this.</summary>
    public string? Rival { get; init; }

    public bool IsLeftFor(Player player, DateTimeOffset now) =>
        !(player.Shop.Count(Id, now) >= Limit) && (Rival is null || player.Shop.Count(Rival, now) == 0);
}
