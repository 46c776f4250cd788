using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>What keeps a footballer from playing. Times are UTC.</summary>
public sealed class Statuses
{
    public Injury? Injury { get; set; }
    public Suspension? Suspension { get; set; }
    public List<Card> Cards { get; set; } = [];
}

public sealed class Injury
{
    public DateTime EventTime { get; set; }
    public DateTime Expiration { get; set; }

    [JsonProperty("refillPrices")]
    public List<HealPrice> HealPrices { get; set; } = [];
}

public sealed class Suspension
{
    public string Competition { get; set; } = "";
    public int MatchesLeft { get; set; }
}

/// <summary>A booking by the referee.</summary>
public sealed class Card
{
    public string Competition { get; set; } = "";
    public DateTime EventTime { get; set; }
    public string MatchId { get; set; } = "";
}

/// <summary>The result of healing an injury, with what was charged for it.</summary>
public sealed class HealInjury
{
    public bool IsSuccess { get; set; }
    public HealPrice? Price { get; set; }
}
