/*
 * Describes the album's map and sets for clients, the same for every player. Collections joins one
 * tile for each flower with one for each petal of AlbumBoard, and lists the petals' sets beside
 * them. A player's own progress isn't here: AlbumOperations answers it by the same set ids.
 */
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;

namespace Velmora.Server.Album;

/// <summary>The board and its sets as clients get them.</summary>
sealed class AlbumLayout(World world, AlbumBoard board, CardAnswers cards) : IOperations
{
    const string Available = "AVAILABLE";

    sealed record CountryDetails(string CountryName, string CountryCode);

    [Query("init.collections")]
    public object Collections() => new { maps = new[] { Map(world.Album.Map) }, sets = board.Petals.Select(petal => Set(petal.Set)) };

    object Map(AlbumMap map) => new
    {
        id = map.Id,
        name = map.Name,
        startTileId = map.Start,
        locaKeyName = map.Id,
        tiles = world.Album.Flowers.Select(flower => Tile(flower.Id, null, flower.At, flower.Sets, flower.Gives))
            .Concat(board.Petals.Select(petal => Tile(petal.Set.Id, petal.Set.Id, petal.At, [], petal.Set.Gives))),
    };

    /// <summary>
    /// A tile without a set id belongs to a flower: it is typed REWARD and names the sets that it
    /// requires, while a set's tile requires none. Both kinds share one space of tile ids, which
    /// AlbumOperations uses again for its reward bundles.
    /// </summary>
    static object Tile(int id, int? setId, int[] at, CardSet[] required, Reward[] gives) => new
    {
        tileId = id,
        status = Available,
        setId,
        tileType = setId is null ? "REWARD" : "SET",
        requiredSetIds = required.Select(set => set.Id),
        coordinates = new { x = at[0], y = at[1], z = at[2] },
        completionRewards = gives,
    };

    /// <summary>
    /// The conditions hold one country, or nothing when CountryOf finds none; a code that it does
    /// find must be a key of world.Countries.
    /// </summary>
    object Set(CardSet set) => new
    {
        id = set.Id,
        setType = set.Type,
        setName = set.Name,
        amountOfCards = set.Cards,
        status = Available,
        locaKeyName = $"Set{set.Id}",
        locaKeyDescription = $"Set{set.Id}_Description",
        conditions = CountryOf(set.Of) is { } code ? [new(world.Countries[code], code)] : Array.Empty<CountryDetails>(),
        specificPlayers = (set.Of.Players ?? []).Select(id => cards.Card(world.Footballer(id))),
    };

    /// <summary>The set of a club or a league flies the flag of its home.</summary>
    string? CountryOf(Filter of) => of.Country ?? Array.Find(world.Clubs, club => club.Id == of.Club || club.League == of.League)?.Country;
}
