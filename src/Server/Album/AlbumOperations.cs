/*
 * Answers how far a player's sets are filled and lets him place a card in one. Place finds the set
 * and the cards, has Check refuse before anything changes, then moves the cards and announces what
 * happened. When the set becomes full for the first time, it also reveals the neighbouring sets
 * and promises rewards. Which cards lie in a set is read from each card's Set; AlbumProgress keeps
 * just the discovered and completed ids.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Album;

/// <summary>A player's way through the album. A card never leaves its set but for another, so a full set stays full.</summary>
sealed class AlbumOperations(AlbumBoard board, RewardGiver rewards) : IOperations
{
    public sealed record PlaceInput(string UserCardId, int CollectionSetId, string? SwapOutUserCardId = null);

    sealed record TileBundle(string RewardBundleId, int RewardTileId);

    /// <summary>A set that he has once been told of stays discovered, also when he sells the card that fitted it.</summary>
    [Query("cards.collectionSets")]
    public object Progress(Transaction transaction, Player player)
    {
        // Must come before the filter below, or sets that he knows only through newly won cards
        // would be missing. It changes the player, although this is a query.
        DiscoverByCards(player);
        var placed = player.Cards.ToLookup(card => card.Set);
        return new
        {
            sets = board.Petals.Select(petal => petal.Set).Where(set => player.Album.Discovered.Contains(set.Id))
                .Select(set => new { id = set.Id, completedCards = placed[set.Id].Count(), requiredCards = set.Cards }).ToList(),
        };
    }

    [Mutation("cards.addCardToCollectionSet")]
    public object Place(Transaction transaction, Player player, PlaceInput input)
    {
        var petal = board.Find(input.CollectionSetId) ?? throw new Refusal("There is no such set.");
        var set = petal.Set;
        var card = player.Cards.Find(owned => owned.Id == input.UserCardId) ?? throw new Refusal("You have no such card.");
        var staying = player.Cards.FindAll(owned => owned.Set == set.Id);
        var leaving = input.SwapOutUserCardId is { } id ? staying.Find(placed => placed.Id == id) ?? throw new Refusal("That card isn't in this set.") : null;
        if (leaving is not null)
            staying.Remove(leaving);
        // The leaving card is no longer in staying, so a full set accepts a swap, and a card may
        // replace another of the same footballer.
        Check(card, set, staying);

        // Comes before the neighbours are added, so that discoveredSetIds names only those that
        // his cards hadn't revealed.
        DiscoverByCards(player);
        card.Set = set.Id;
        leaving?.Set = null;
        if (leaving is null)
            transaction.Announce(new CardPlaced(player, card, set));
        // In a set of 5, the fifth card gives 4 + 1 == 5 and Add returns true. A later swap gives
        // 4 + 1 again, but then Add returns false, so the set doesn't pay twice.
        var completes = staying.Count + 1 == set.Cards && player.Album.Completed.Add(set.Id);
        if (completes)
            transaction.Announce(new SetCompleted(player, set));
        return new
        {
            userCardId = card.Id,
            collectionSetId = set.Id,
            discoveredSetIds = completes ? board.Neighbours(petal).Select(other => other.Set.Id).Where(player.Album.Discovered.Add).ToList() : [],
            generatedRewardBundles = completes ? Pay(player, petal) : [],
        };
    }

    void Check(OwnedCard card, CardSet set, List<OwnedCard> staying)
    {
        if (card.Set is not null)
            throw new Refusal("This card lies in a set already.");
        if (!board.SetsOf(card.Footballer).Contains(set.Id))
            throw new Refusal("This card doesn't fit the set.");
        if (staying.Count >= set.Cards)
            throw new Refusal("This set is full.");
        if (staying.Exists(placed => placed.Footballer == card.Footballer))
            throw new Refusal("This footballer is in the set already.");
    }

    void DiscoverByCards(Player player)
    {
        foreach (var footballer in player.Cards.Select(card => card.Footballer).Distinct())
            player.Album.Discovered.UnionWith(board.SetsOf(footballer));
    }

    List<TileBundle> Pay(Player player, Petal petal)
    {
        // Place has already put this set into Completed, so the last set of a flower passes the
        // test below and brings two bundles, its own and the flower's; an earlier one brings only
        // its own.
        List<TileBundle> bundles = [Promise(petal.Set.Id, petal.Set.Gives)];
        if (petal.Flower.Sets.All(set => player.Album.Completed.Contains(set.Id)))
            bundles.Add(Promise(petal.Flower.Id, petal.Flower.Gives));
        return bundles;

        TileBundle Promise(int tile, Reward[] gives) => new(rewards.Promise(player, BundleKind.Album, $"{tile}", gives).Id, tile);
    }
}
