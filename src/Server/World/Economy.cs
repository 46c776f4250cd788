namespace Velmora.Server;

/// <param name="Odds">Chances by bands of ratings, such as "52-58".</param>
public sealed record StartSquad(string[] Areas, Dictionary<string, double> Odds);
public sealed record StartReserve(int Cards, Dictionary<string, double> Odds);

/// <summary>What a new player begins with.</summary>
/// <param name="Xp">Shared out among the best of the eleven, so that the first upgrades are at hand.</param>
public sealed record Start(int Coins, int Gems, int StaminaBoosters, int InjuryBoosters, int[] Xp, StartSquad Squad, StartReserve Reserve);

/// <param name="From">The least stamina of this band.</param>
/// <param name="Stats">What it does to the stats of a team.</param>
public sealed record StaminaBand(int From, string Color, int Stats);

/// <summary>Either of the two pays.</summary>
public sealed record CarePrice(int Boosters, int Gems);

public sealed record StaminaRules(int PerHour, StaminaBand[] Bands, CarePrice RefillCard, CarePrice RefillSquad, int Cap);

public sealed record InjuryRules(CarePrice Heal, int Cap);

public sealed record Division(int Id, [property: System.Text.Json.Serialization.JsonPropertyName("division")] string Name, string Rank, int Points, Reward[] Gives);

/// <param name="Features">The club level that opens each feature.</param>
public sealed record Economy(int Year, Start Start, StaminaRules Stamina, InjuryRules Injury, Division[] Divisions, Dictionary<string, int> Features);

public sealed record ClubLevel(int Level, int Supporters, Reward Reward);
