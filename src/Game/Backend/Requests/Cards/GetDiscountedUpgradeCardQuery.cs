/*
 * Asks which cards of one squad have a cheaper upgrade, and for what time. GetPrice then finds a
 * card's entry by UserCardId and gives its price, or null without an entry; it doesn't look at the
 * time window, which stands apart in StartTime and EndTime.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The cards of a squad whose next level is cheaper for a while.</summary>
public sealed class GetDiscountedUpgradeCardQuery(string squadId) : BackendQuery<DiscountedSquads>(
    "squads.discountedCardUpgrades",
    """
    query Squads($squadId: String!) { squads { discountedCardUpgrades(squadId: $squadId) {
      startTime endTime discountPercent
      discountedUpgrades { userCardId price { price currency } }
    } } }
    """,
    new { squadId });

public sealed class DiscountedSquads
{
    public DateTime? StartTime { get; set; }
    public DateTime? EndTime { get; set; }

    /// <summary>
    /// The server's key lacks the "ed" of the property, so without this attribute the value would
    /// stay 0.
    /// </summary>
    [JsonProperty("discountPercent")]
    public int DiscountedPercent { get; set; }

    [JsonProperty("discountedUpgrades")]
    public List<DiscountedCardUpgrade> DiscountedCardUpgrades { get; set; } = [];

    /// <summary>None for a card that isn't cheaper.</summary>
    public int? GetPrice(CardData card) => DiscountedCardUpgrades.Find(upgrade => upgrade.UserCardId == card.UserCardId)?.Price.Price;
}

public sealed class DiscountedCardUpgrade
{
    public string UserCardId { get; set; } = "";
    public UpgradePrice Price { get; set; } = new();
}

public sealed class UpgradePrice : CurrencyPrice;
