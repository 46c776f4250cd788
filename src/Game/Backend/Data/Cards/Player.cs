using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>The footballer on a card.</summary>
public sealed class Player
{
    public string Id { get; set; } = "";
    public string Position { get; set; } = "";
    public string FirstName { get; set; } = "";
    public string LastName { get; set; } = "";
    public DateTime? BirthDate { get; set; }
    public string Country { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public string LeagueCountry { get; set; } = "";
    public string Gender { get; set; } = "";

    /// <summary>The name on the card. Some are known by their first name alone.</summary>
    [JsonIgnore]
    public string ShownName => LastName is "" ? FirstName : LastName;

    /// <summary>Two words are first and last name; anything else is a first name.</summary>
    public void SetPlayerNameFromSingleValue(string value) =>
        (FirstName, LastName) = value.Split(' ') is [var first, var last] ? (first, last) : (value, "");
}
