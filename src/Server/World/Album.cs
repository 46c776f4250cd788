/*
 * Describes the album as plain data: an Album holds flowers, a Flower its sets, and both flowers
 * and sets name rewards.
 */
using System.Text.Json;

namespace Velmora.Server;

public sealed record CardSet(int Id, int Cards, string Type, string Name, Filter Of, Reward[] Gives);

/// <summary>Six sets around a reward.</summary>
public sealed record Flower(int Id, int[] At, string Name, Reward[] Gives, CardSet[] Sets);

public sealed record Album(Dictionary<string, JsonElement> Map, Dictionary<string, string[]> Types, Flower[] Flowers);
