/*
 * Shapes the week's offers, a player's attempts and the asks of a swap into the objects that
 * clients receive. SwapOperations decides which cards and unmet asks belong to an attempt and
 * passes them in; nothing here changes a player. An ask goes through Requirement both in the
 * schedule and in an attempt, so it looks the same in both.
 */
using System.Globalization;
using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Swaps;

/// <summary>Swaps as clients get them. Their documents pick a value's members by the name of its type.</summary>
sealed class SwapAnswers(World world, CardAnswers cards)
{
    sealed record NumericValue(int Number);
    sealed record StringValue(string Value);
    sealed record CardPlayerEditionRewardValue(string PlayerId, string Edition);

    public object Schedule(SwapWeek week) => new { startTime = week.Start, endTime = week.End, swaps = week.Offers.Select(Offer) };

    /// <summary>
    /// The receipt alone decides the status: without one the attempt is active, its bundle id is
    /// empty and it has no time of completion.
    /// </summary>
    public object Attempt(Player player, SwapWeek week, SwapAttempt attempt, IEnumerable<OwnedCard> placed, IEnumerable<object> unmet) => new
    {
        id = attempt.Id,
        userId = player.Id,
        swapId = attempt.Offer,
        startTime = week.Start,
        endTime = week.End,
        rewardBundleId = attempt.Receipt?.Bundle ?? "",
        completedOn = attempt.Receipt?.Time,
        status = attempt.Receipt is null ? "ACTIVE" : "COMPLETED",
        unmetRequirements = unmet,
        placedCards = cards.Cards(player, placed),
    };

    /// <summary>
    /// The id is the ask's place in the swap, counted from 1, so the second ask gets 2. Changing
    /// the order of the asks changes their ids.
    /// </summary>
    public object Requirement(Swap swap, Ask ask) => new
    {
        id = Array.IndexOf(swap.Asks, ask) + 1,
        name = $"{ask.Type} {ask.Value}",
        targetType = "CARD",
        cardsRequired = ask.Cards,
        localizationKey = ask.Type is "POSITION" or "EDITION" ? $"Requirement_{ask.Type}_{ask.Value}" : $"Requirement_{ask.Type}",
        conditions = new[] { new { requirementType = ask.Type, value = ValueOf(ask) } },
    };

    object Offer(SwapOffer offer) => new
    {
        id = offer.Id,
        name = offer.Swap.Key,
        repeatsPerCycle = offer.Swap.Repeats,
        numberOfCards = offer.Swap.Cards,
        swapLocalizationKey = offer.Swap.Key,
        swapLocalizationTitleKey = $"{offer.Swap.Key}_Title",
        difficulty = offer.Swap.Difficulty,
        // a ground that clients draw from its name
        background = $"IMG_Swaps_{offer.Swap.Difficulty}",
        requirements = offer.Swap.Asks.Select(ask => Requirement(offer.Swap, ask)),
        rewards = new[] { Prize(offer.Reward) },
    };

    object Prize(Reward reward)
    {
        // Only a card needs its own shape, because its edition has to be looked up from the
        // footballer.
        if (reward.Kind != RewardKind.Card)
            return RewardAnswers.Promised(reward.Kind, reward.Value);
        var footballer = world.Footballer(int.Parse(reward.Value, CultureInfo.InvariantCulture));
        return new { rewardKind = reward.Kind, rewardValue = new CardPlayerEditionRewardValue(reward.Value, world.Editions[footballer.Edition].Wire) };
    }

    /// <summary>
    /// Number is called only for types not named here, so a new type whose value is text needs its
    /// own case.
    /// </summary>
    object ValueOf(Ask ask) => ask.Type switch
    {
        "EDITION" => new StringValue(world.Editions[ask.Value].Wire),
        "Nationality" or "POSITION" => new StringValue(ask.Value),
        _ => new NumericValue(ask.Number()),
    };
}
