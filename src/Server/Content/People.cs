namespace Velmora.Server.Content;

/// <param name="Art">The seed of crest, shirts and stadium.</param>
public sealed record Club(int Id, string Name, string Short, string Initials, string City, string Country, int League, string Art, int Strength);

/// <param name="Stats">As the card has them at level 1: attack, defense, possession, pressing.</param>
public sealed record Footballer(
    int Id, string First, string Last, string Gender, string Country, DateOnly Born, Club Club, string Area, string[] Others,
    int Overall, int[] Stats, string Rarity, string Edition, string Art)
{
    public string Name => $"{First} {Last}";
    public string Lane => Lanes.Of(Area);

    /// <summary>Whole years of 365 days, as the game counts them.</summary>
    public int Age(DateOnly day) => (day.DayNumber - Born.DayNumber) / 365;
}

public static class Lanes
{
    /// <summary>The places on the pitch.</summary>
    public static readonly string[] Areas = ["GK", "LB", "CB", "RB", "LM", "AM", "CM", "DM", "RM", "LW", "ST", "RW"];

    public static string Of(string area) => area switch { "GK" => "GKP", "LB" or "CB" or "RB" => "DEF", "LM" or "AM" or "CM" or "DM" or "RM" => "MID", _ => "FWD" };
}

/// <summary>Which footballers something is about; packs, sets and traits share it. An absent part asks for nothing.</summary>
public sealed record Filter(string? Country, int? Club, int? League, string? Lane, string? Edition, string? Rarity, string? Gender, int? MinAge, int? MaxAge, int? MinOverall, int[]? Players)
{
    public bool Fits(Footballer f, DateOnly day) =>
        (Country is null || f.Country == Country) && (Club is null || f.Club.Id == Club) && (League is null || f.Club.League == League)
        && (Lane is null || f.Lane == Lane) && (Edition is null || f.Edition == Edition) && (Rarity is null || f.Rarity == Rarity)
        && (Gender is null || f.Gender == Gender) && (MinOverall is null || f.Overall >= MinOverall) && (Players is null || Players.Contains(f.Id))
        && (MinAge is null || f.Age(day) >= MinAge) && (MaxAge is null || f.Age(day) <= MaxAge);
}
