/*
 * Reads a card with its footballer's details and stats from JSON, and turns it into the CardData
 * that other widgets take. ConvertToCardData builds a new object on each call: the card's own
 * fields go to the top level, the person's to Player and the four stats to Stats, while Id serves
 * as SerialNumber. PlayerId, Season and League are not carried over, so whoever needs them must
 * read them here.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>A card that can be had, but belongs to nobody yet.</summary>
public sealed class TalentScoutCardData
{
    public string Id { get; set; } = "";
    public string PlayerId { get; set; } = "";
    public string Name { get; set; } = "";
    public string Edition { get; set; } = "";
    public string Template { get; set; } = "";
    public string Season { get; set; } = "";
    public string Rarity { get; set; } = "";
    public string League { get; set; } = "";
    public string LeagueCountry { get; set; } = "";
    public string Position { get; set; } = "";
    public EPitchAreaType PrimaryPitchArea { get; set; }

    /// <summary>
    /// ConvertToCardData reads this without a null test. The object made here covers JSON that
    /// leaves the field out, and then gives zeros.
    /// </summary>
    [JsonProperty("proRataStats")]
    public TalentScoutProRataStats Stats { get; set; } = new();

    [JsonProperty("headshotSource")]
    public ImageAssetSource? HeadshotAssetSource { get; set; }

    public string FirstName { get; set; } = "";
    public string LastName { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public DateTime? BirthDate { get; set; }

    /// <summary>The same card as the ordinary card widgets show it.</summary>
    public CardData ConvertToCardData() => new()
    {
        CardName = Name,
        Rarity = Rarity,
        Edition = Edition,
        Template = Template,
        PrimaryPitchArea = PrimaryPitchArea,
        HeadshotAssetSource = HeadshotAssetSource,
        OverallRating = Stats.Ovr,
        SerialNumber = Id,
        Player = new()
        {
            Position = Position,
            FirstName = FirstName,
            LastName = LastName,
            CountryCode = CountryCode,
            LeagueCountry = LeagueCountry,
            BirthDate = BirthDate,
        },
        Stats = new() { Attack = Stats.Attack, Defense = Stats.Defense, Pressing = Stats.Pressing, Possession = Stats.Possession },
    };
}

public sealed class TalentScoutProRataStats
{
    public int Attack { get; set; }
    public int Defense { get; set; }
    public int Pressing { get; set; }
    public int Possession { get; set; }

    /// <summary>
    /// Taken from the JSON as it comes, not worked out from the four stats above.
    /// </summary>
    [JsonProperty("overallRating")]
    public int Ovr { get; set; }
}
