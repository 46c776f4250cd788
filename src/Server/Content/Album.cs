namespace Velmora.Server.Content;

public sealed record CardSet(int Id, int Cards, string Type, string Name, Filter Of, Reward[] Gives);

/// <summary>Six sets around a reward.</summary>
public sealed record Flower(int Id, int[] At, string Name, Reward[] Gives, CardSet[] Sets);

/// <param name="Start">The set from which the board opens.</param>
public sealed record AlbumMap(string Id, string Name, int Start);

/// <param name="Types">Packs that help with each type of set.</param>
public sealed record Album(AlbumMap Map, Dictionary<string, string[]> Types, Flower[] Flowers);
