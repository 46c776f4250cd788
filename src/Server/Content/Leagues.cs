using System.Globalization;
using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>Cards that an eleven must hold to enter a tier.</summary>
public sealed record Ask(string Type, string Value, int Cards, int Overall = 0)
{
    public int Number() => int.Parse(Value, CultureInfo.InvariantCulture);
}

/// <param name="Boosts">By how much the effects of traits are multiplied here.</param>
public sealed record Tier(int Id, [property: JsonPropertyName("tier")] int Number, int Overall, Dictionary<int, int>? Boosts, int? Level, int? Points, int[]? Completed, Ask[]? Asks);

/// <param name="Key">Names its term.</param>
/// <param name="Opens">The club level that unlocks it.</param>
/// <param name="StageOnly">It is played only while a stage event runs.</param>
public sealed record League(
    int Id, string Name, string Key, string Text, string Title, string Code, int? Opens, string Pack, int TrackId, string Prestige, int Matches,
    string Guide, string GuideGender, int GuideAge, string[] Story, Tier[] Tiers, bool StageOnly = false)
{
    /// <summary>The tutorial's, and the one that follows it.</summary>
    public const int Tutorial = 9, First = 0;

    public Tier Tier(int id) => Tiers.Single(tier => tier.Id == id);

    public Tier? After(Tier tier) => Array.Find(Tiers, next => next.Number == tier.Number + 1);

    /// <summary>Names the tier's track among <see cref="Ladder.SeasonTracks"/>. The tutorial has its own.</summary>
    public string SeasonTrack(Tier tier) => (Id == Tutorial ? "tutorial-" : "") + tier.Number;
}

public sealed record Region(string Name, string Art, int[] Map, League[] Leagues);

/// <summary>What is added to a side's four values.</summary>
public sealed record StatBoost(int Attack = 0, int Defense = 0, int Possession = 0, int Pressing = 0);

/// <param name="Currency">None for one that is free.</param>
public sealed record Tactic(string Name, StatBoost Gives, int Price = 0, string? Currency = null);

/// <param name="Match">It opens when this many matches are played.</param>
/// <param name="Lasts">In matches.</param>
public sealed record TacticsWindow(int Match, int Lasts);

/// <param name="FromTier">A tier's number.</param>
/// <param name="PaidFromLevel">The club level from which tactics can be bought.</param>
public sealed record TacticsTable(TacticsWindow[] Windows, int FromTier, int PaidFromLevel, Tactic[] Opponent, Tactic[] Player);

/// <param name="FromPoints">The points of a season that earn a free kick, by the tier's number.</param>
/// <param name="Boosts">Their ids are their places.</param>
public sealed record FreeKickTable(Dictionary<int, int> FromPoints, Reward[] Prizes, StatBoost[] Boosts);

public sealed record Ladder(
    Dictionary<string, int> Points, Region[] Regions, Dictionary<string, TrackStep[]> SeasonTracks, Dictionary<string, TrackStep[]> PrestigeTracks,
    TacticsTable Tactics, FreeKickTable FreeKick)
{
    public int PointsFor(int lead) => Points[lead > 0 ? "win" : lead < 0 ? "loss" : "draw"];
}

/// <summary>Eleven of a league's club, with guests where the club has nobody for a place.</summary>
public sealed record Opponent(string Id, int Tier, int Club, int CardLevel, int Overall, int[] Eleven);
