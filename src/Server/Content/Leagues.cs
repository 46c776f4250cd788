using System.Text.Json.Serialization;

namespace Velmora.Server.Content;

/// <summary>Cards that an eleven must hold to enter a tier.</summary>
public sealed record Ask(string Type, string Value, int Cards, int Overall = 0);

/// <param name="Boosts">By how much the effects of traits are multiplied here.</param>
public sealed record Tier(int Id, [property: JsonPropertyName("tier")] int Number, int Overall, Dictionary<int, int>? Boosts, int? Level, int? Points, int[]? Completed, Ask[]? Asks);

/// <param name="Opens">The club level that unlocks it.</param>
public sealed record League(int Id, string Name, string Text, string Title, string Code, int? Opens, string Pack, string Prestige, int Matches, string[] Story, Tier[] Tiers);

public sealed record Region(string Name, League[] Leagues);

public sealed record Ladder(Dictionary<string, int> Points, Region[] Regions, Dictionary<string, TrackStep[]> SeasonTracks, Dictionary<string, TrackStep[]> PrestigeTracks);

/// <summary>Eleven of a league's club, with guests where the club has nobody for a place.</summary>
public sealed record Opponent(string Id, int Tier, int Club, int CardLevel, int Overall, int[] Eleven);
