using Velmora.Server.Cards;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Profiles;

/// <summary>The cards that a player shows on his profile.</summary>
sealed class Pins(CardRules rules) : IOperations
{
    const int Slots = 3;

    /// <summary>Where he has chosen none, or has parted with it since, stands the best of those in use: a card that is shown can't be swapped.</summary>
    public IEnumerable<OwnedCard> Of(Player player)
    {
        var inUse = player.CardsInUse();
        var best = new Queue<OwnedCard>(player.Cards.Where(card => !player.Pinned.Contains(card.Id))
            .OrderByDescending(card => (inUse.Contains(card.Id), rules.Stats(card).OverallRating)).Take(Slots));
        for (var slot = 0; slot < Slots; slot++)
        {
            var chosen = player.Pinned.ElementAtOrDefault(slot);
            var card = player.Cards.Find(card => card.Id == chosen);
            if (card is not null || best.TryDequeue(out card))
                yield return card;
        }
    }

    [Mutation("social.pinCardsToProfile")]
    public string Pin(Player player, string[] userCardIds)
    {
        if (userCardIds.Length > Slots || userCardIds.Intersect(player.Cards.Select(card => card.Id)).Count() < userCardIds.Length)
            throw new Refusal($"You can show {Slots} cards of your own, each once.");
        player.Pinned = [.. userCardIds];
        return player.Id;
    }
}
