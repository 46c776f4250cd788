using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <param name="Odds">Chances by bands of ratings, such as "52-58".</param>
public sealed record StartSquad(string[] Areas, Dictionary<string, double> Odds);
public sealed record StartReserve(int Cards, Dictionary<string, double> Odds);

/// <summary>What a new player begins with.</summary>
public sealed record Start(int Coins, int Gems, int StaminaBoosters, int InjuryBoosters, StartSquad Squad, StartReserve Reserve);

/// <param name="Xp">For each card of the eleven.</param>
public sealed record Pay(int Coins, int Supporters, int Xp);

public sealed record ByResult<T>(T Win, T Draw, T Loss)
{
    /// <param name="lead">Own goals less the opponent's.</param>
    public T For(int lead) => lead > 0 ? Win : lead == 0 ? Draw : Loss;
}

/// <param name="From">The least stamina of this band.</param>
/// <param name="Stats">What it does to the stats of a team.</param>
public sealed record StaminaBand(int From, string Color, int Stats);

/// <summary>Either of the two pays.</summary>
public sealed record CarePrice(int Boosters, int Gems);

/// <param name="Cap">How many boosters a player can have by winning them: the rest waits. More must be bought.</param>
/// <param name="Match">What a short match costs each card.</param>
public sealed record StaminaRules(int Match, int LeagueMatch, int PerHour, StaminaBand[] Bands, CarePrice RefillCard, CarePrice RefillSquad, int Cap);

/// <param name="ChancePerMatch">For each side.</param>
/// <param name="Hours">The shortest and the longest.</param>
public sealed record InjuryRules(float ChancePerMatch, int[] Hours, CarePrice Heal, int Cap);

public sealed record FreeGems(int Hours, int Gems);

/// <param name="Daily">How many are rewarded in a day.</param>
public sealed record Video(int Daily, string Kind, int Value);

/// <summary>Rewards for reaching a number of points.</summary>
public sealed record Milestone(int Points, Reward[] Gives);

public sealed record Drill(string Objective, int Target, int Coins, int Points);

/// <param name="Tasks">How many of the pool a day brings.</param>
/// <param name="Day">For doing all of them.</param>
public sealed record DrillPlan(int Tasks, Drill[] Pool, Reward[] Day, Milestone[] Week);

public sealed record Division(int Id, [property: JsonPropertyName("division")] string Name, string Rank, int Points, Reward[] Gives);

/// <param name="Year">The year to which all birth dates belong.</param>
/// <param name="Features">The club level that opens each feature.</param>
/// <param name="Streak">One entry for each day of a week.</param>
/// <param name="HighlightXp">More XP for each card, for the highlights of a match.</param>
public sealed record Economy(
    int Year, Start Start, ByResult<Pay> Match, ByResult<Pay> LeagueMatch, StaminaRules Stamina, InjuryRules Injury, Dictionary<string, int> Features, StageRules StageEvent,
    FreeGems FreeGems, Dictionary<string, Video> Videos, Reward[][] Streak, DrillPlan Drills, Division[] Divisions, ScoutRules Scout, ByResult<int> DivisionPoints, Dictionary<string, int> HighlightXp);

/// <param name="Supporters">How many it takes.</param>
public sealed record ClubLevel(int Level, int Supporters, Reward Reward);
