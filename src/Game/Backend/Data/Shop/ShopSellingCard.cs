using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A card of the player, with what the shop would pay for it.</summary>
public sealed class ShopSellingCard
{
    /// <summary>That of the owned card.</summary>
    public string Id { get; set; } = "";

    public ShopCardContent Card { get; set; } = new();

    /// <summary>In use, and so not for sale.</summary>
    public bool Locked { get; set; }
}

/// <summary>The boosted numbers are those of the card's level; a server may leave them out.</summary>
public sealed class ShopCardContent : ShopSingleCardData
{
    public int Price { get; set; }

    [JsonProperty("boosted_rating")]
    public int? BoostedRating { get; set; }

    [JsonProperty("boosted_attack")]
    public int? BoostedAttack { get; set; }

    [JsonProperty("boosted_defense")]
    public int? BoostedDefense { get; set; }

    [JsonProperty("boosted_pressing")]
    public int? BoostedPressing { get; set; }

    [JsonProperty("boosted_possession")]
    public int? BoostedPossession { get; set; }
}
