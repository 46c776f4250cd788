/*
 * Lists a player's cards for sale page by page, and buys them back for coins. Cards shows those in
 * use as locked, and Sell checks this anew, since a card may have come into use after the page was
 * fetched.
 */
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Shop;

/// <summary>The shop buys the cards that a player doesn't use.</summary>
sealed class Buyback(World world, CardRules rules, CardAnswers answers) : IOperations
{
    const int Page = 60;

    public sealed record PageInput(string? Cursor = null);
    public sealed record CardInput(string UserCardId);

    /// <summary>The weakest first, those in use last. A cursor is a place in this order, so a sale between two pages moves no card past it.</summary>
    [Query("shop.getQuickSellCards")]
    public object Cards(Player player, PageInput input)
    {
        var inUse = player.CardsInUse();
        // The numbers are padded because places are compared as text: "067" comes before "100",
        // but "67" would not. Without a cursor each place counts as later, which gives the first
        // page. One card more than a page is taken, to tell whether another page follows.
        var page = player.Cards.Select(card => (Card: card, Place: $"{(inUse.Contains(card.Id) ? 1 : 0)}/{rules.Stats(card).OverallRating:000}/{card.Footballer:00000}/{card.Id}"))
            .Where(entry => string.CompareOrdinal(entry.Place, input.Cursor) > 0).OrderBy(entry => entry.Place, StringComparer.Ordinal).Take(Page + 1).ToList();
        var cards = page.Take(Page).Select(entry => entry.Card).ToList();
        return new
        {
            next = page.Count > Page ? page[Page - 1].Place : null,
            results = cards.Select(card => new { id = card.Id, locked = inUse.Contains(card.Id), card = answers.Card(world.Footballer(card.Footballer), rules.Stats(card)) }),
            collectionsSet = answers.Sets(player, cards.Select(card => card.Footballer)),
        };
    }

    [Mutation("shop.quickSellCard")]
    public object Sell(Transaction transaction, Player player, CardInput input)
    {
        var card = player.Cards.Find(own => own.Id == input.UserCardId) ?? throw new Refusal("This card isn't yours.", "card_unknown");
        if (player.CardsInUse().Contains(card.Id))
            throw new Refusal("This card is in use.", "card_locked");
        // The price goes by rarity alone, not by the card's rating.
        var coins = world.Shop.Sell[world.Footballer(card.Footballer).Rarity];
        player.Cards.Remove(card);
        player.Earn(Currency.Coins, coins);
        transaction.Announce(new CardSold(player, card, coins));
        return new { success = true };
    }
}
