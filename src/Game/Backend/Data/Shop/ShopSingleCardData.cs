/*
 * Holds a card's identity, texts, stats and boosts as JSON delivers them; ShopCardContent extends
 * it with a price and boosted numbers. Strings start empty and ProRataStats starts as an object,
 * while the picture source and the boosts may be null.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A footballer's card as the shop shows it, before anybody owns it.</summary>
public class ShopSingleCardData
{
    /// <summary>That of the card's type.</summary>
    public string Id { get; set; } = "";

    public string PlayerId { get; set; } = "";
    public string Name { get; set; } = "";
    public string FirstName { get; set; } = "";
    public string LastName { get; set; } = "";
    public string Edition { get; set; } = "";
    public string Template { get; set; } = "";
    public string Season { get; set; } = "";
    public string Rarity { get; set; } = "";
    public string League { get; set; } = "";
    public string LeagueCountry { get; set; } = "";
    public string CountryCode { get; set; } = "";

    /// <summary>
    /// A null in the JSON is skipped, so the object made here stays.
    /// </summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)]
    public ProRataStats ProRataStats { get; set; } = new();

    public string Position { get; set; } = "";

    [JsonProperty("headshotSource")]
    public ImageAssetSource? HeadshotAssetSource { get; set; }

    public EPitchAreaType PrimaryPitchArea { get; set; }

    [JsonProperty("boost")]
    public ShopSingleCardBoosts? Boosts { get; set; }

    /// <summary>
    /// A second JSON name for LeagueCountry; having no getter, it is not written out. If both names
    /// come, the one read last wins.
    /// </summary>
    [JsonProperty("league_country")]
    string OtherLeagueCountry { set => LeagueCountry = value; }
}

public sealed record ShopSingleCardBoosts(
    [JsonProperty("attack_boost")] int Attack, [JsonProperty("defense_boost")] int Defense,
    [JsonProperty("pressing_boost")] int Pressing, [JsonProperty("possession_boost")] int Possession);
