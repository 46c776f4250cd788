/*
 * Lets a player fill a swap of the current week with cards and trade them for a reward. Add opens
 * an attempt when none is open, Remove takes a card out, and Complete checks the cards, removes
 * them from the player and promises the reward. An attempt is open as long as it has no receipt.
 * It stores only card ids, so every step looks the cards up again among those the player still
 * owns.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Leagues;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Swaps;

/// <summary>Spare cards for a pack or a named card. They leave only in the step that promises the reward.</summary>
sealed class SwapOperations(World world, Demands demands, RewardGiver rewards, SwapAnswers answers, TimeProvider clock) : IOperations
{
    public sealed record AddInput(int SwapId, string UserCardId);
    public sealed record RemoveInput(string UserSwapId, string UserCardId);
    public sealed record CompleteInput(string UserSwapId);

    [Query("init.scheduledSwaps")]
    public object Schedule(Player player) => answers.Schedule(WeekOf(player));

    /// <summary>Those of this week, the completed ones too.</summary>
    [Query("swaps.getActiveSwaps")]
    public object Attempts(Player player)
    {
        var week = WeekOf(player);
        return player.Swaps.Where(attempt => week.Find(attempt.Offer) is not null).Select(attempt => Tell(player, week, attempt)).ToList();
    }

    [Mutation("swaps.addCardToSwap")]
    public object Add(Player player, AddInput input)
    {
        var week = WeekOf(player);
        var offer = week.Find(input.SwapId) ?? throw Over();
        // Attempts of other weeks go before the checks below, or their cards would still count as
        // lying in a swap.
        player.Swaps.RemoveAll(attempt => week.Find(attempt.Offer) is null);
        if (!player.Cards.Exists(card => card.Id == input.UserCardId))
            throw new Refusal("You have no such card.");
        if (player.CardsInUse().Contains(input.UserCardId))
            throw new Refusal("This card is in use.", "card_locked");
        if (player.Swaps.Exists(attempt => attempt.Placed.Contains(input.UserCardId)))
            throw new Refusal("This card lies in a swap already.");

        // An open attempt is continued, so a player has at most one for each offer.
        var open = player.Swaps.Find(attempt => attempt.Offer == offer.Id && attempt.Receipt is null) ?? Begin(player, offer);
        // Cards that have left the player free their places: with 3 of 3 placed and one sold, 2
        // remain and a new card fits.
        open.Placed.RemoveAll(id => !player.Cards.Exists(card => card.Id == id));
        if (open.Placed.Count >= offer.Swap.Cards)
            throw new Refusal("This swap is full.");
        open.Placed.Add(input.UserCardId);
        return Tell(player, week, open);
    }

    /// <summary>A card that isn't there is as good as taken out.</summary>
    [Mutation("swaps.removeCardFromSwap")]
    public object Remove(Player player, RemoveInput input)
    {
        FindOpen(player, input.UserSwapId).Placed.Remove(input.UserCardId);
        return true;
    }

    [Mutation("swaps.completeSwap")]
    public object Complete(Transaction transaction, Player player, CompleteInput input)
    {
        // FindOpen refuses a completed attempt, so no swap can pay out twice.
        var (week, attempt) = (WeekOf(player), FindOpen(player, input.UserSwapId));
        var offer = week.Find(attempt.Offer) ?? throw Over();
        var cards = CardsOf(player, attempt);
        // Sold cards are missing from this list, so a swap that has lost one is refused until it
        // is filled again.
        if (cards.Count != offer.Swap.Cards || Unmet(offer, cards).Any())
            throw new Refusal("These cards aren't what the swap asks for.");
        // Checked again here, since a placed card can have come into use after it was added.
        if (player.CardsInUse().Overlaps(attempt.Placed))
            throw new Refusal("One of these cards is in use.", "card_locked");

        player.Cards.RemoveAll(card => attempt.Placed.Contains(card.Id));
        // The cards were collected before their removal above; looked up now, the receipt would
        // get none.
        attempt.Receipt = new(transaction.Now, rewards.Promise(player, BundleKind.Swap, attempt.Id, offer.Reward).Id, cards);
        return Tell(player, week, attempt);
    }

    SwapWeek WeekOf(Player player) => SwapWeek.Of(player, clock.GetUtcNow(), world.Swaps);

    object Tell(Player player, SwapWeek week, SwapAttempt attempt)
    {
        // Callers have made sure that the week still has this offer, which is why the result isn't
        // checked for null.
        var (offer, cards) = (week.Find(attempt.Offer)!, CardsOf(player, attempt));
        return answers.Attempt(player, week, attempt, cards, Unmet(offer, cards).Select(ask => answers.Requirement(offer.Swap, ask)));
    }

    IEnumerable<Ask> Unmet(SwapOffer offer, IReadOnlyList<OwnedCard> cards) => offer.Swap.Asks.Where(ask => !demands.IsMet(ask, cards));

    /// <summary>
    /// A completed attempt shows the cards of its receipt, as the player no longer owns them. For
    /// an open one, ids without a card are dropped and the order of placing is kept.
    /// </summary>
    static IReadOnlyList<OwnedCard> CardsOf(Player player, SwapAttempt attempt) =>
        attempt.Receipt?.Cards ?? [.. attempt.Placed.Select(id => player.Cards.Find(card => card.Id == id)).OfType<OwnedCard>()];

    static SwapAttempt Begin(Player player, SwapOffer offer)
    {
        // Add comes here only when no attempt is open, so this counts completed ones: with 2
        // repeats, the third start is refused.
        if (player.Swaps.Count(attempt => attempt.Offer == offer.Id) >= offer.Swap.Repeats)
            throw new Refusal("You have made this swap as often as you can this week.");
        player.Swaps.Add(new(Guid.NewGuid().ToString(), offer.Id));
        return player.Swaps[^1];
    }

    static SwapAttempt FindOpen(Player player, string id) =>
        player.Swaps.Find(attempt => attempt.Id == id && attempt.Receipt is null) ?? throw new Refusal("You have no such open swap.");

    static Refusal Over() => new("This swap is over.", "swap_over");
}
