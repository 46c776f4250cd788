using Velmora.Server.Players;

namespace Velmora.WorldTool;

public enum Purpose { Upgrades, Packs, Deals, Scout, Matches }

/// <summary>What a player did on one day, and where its end found him.</summary>
public sealed class Day
{
    public int Number { get; init; }
    public List<(Purpose For, Cost Cost)> Spent { get; } = [];

    /// <summary>By currency, with the sales.</summary>
    public Dictionary<string, int> Earned { get; set; } = [];

    /// <summary>In coins.</summary>
    public int Sales { get; set; }
    public int Packs { get; set; }
    public int Upgrades { get; set; }
    public int Swaps { get; set; }
    public int Gifts { get; set; }
    public int Scouted { get; set; }
    public int TopDrops { get; set; }
    public int Matches { get; set; }
    public int Wins { get; set; }
    public string Season { get; set; } = "";

    public int ClubLevel { get; set; }
    public int Team { get; set; }

    /// <summary>The mean of his best eleven, without levels and traits.</summary>
    public int Printed { get; set; }
    public int Leagues { get; set; }
    public int Tiers { get; set; }
    public int Sets { get; set; }

    /// <summary>His places on the album's board, and on those that end tonight.</summary>
    public List<Placing> Placings { get; } = [];

    public int SpentOf(string currency, Purpose? purpose = null) =>
        Spent.Where(spent => spent.Cost.Currency == currency && spent.For == (purpose ?? spent.For)).Sum(spent => spent.Cost.Price);
}

public sealed record Placing(string Board, int Score, int Rank);
