/*
 * Prices and carries out the raising of a card by one level, and shows the card that a reward
 * promises. The price query and the upgrade share one calculation, so a price that a client agreed
 * to can be compared with the current one. An upgrade checks level, price and XP, then takes
 * payment, and only then changes the card and announces it. A Refusal on the way ends the
 * transaction before its players are written.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Cards;

/// <summary>Making cards better.</summary>
sealed class CardOperations(World world, CardRules rules, CardAnswers answers, Discounts discounts) : IOperations
{
    public sealed record CardInput(string UserCardId);
    public sealed record FootballerInput(int PlayerId);

    /// <summary>The price that the player has agreed to.</summary>
    public sealed record FastPrice(string FastTrackCurrency, int Gems, int Coins);
    public sealed record UpgradeInput(string UserCardId, string? SkillSelectionId = null, FastPrice? FastTrackUpgrade = null);

    /// <summary>The card that a reward promises.</summary>
    [Query("cards.getCardByPlayerId")]
    public object Promised(FootballerInput input) =>
        answers.Card(Array.Find(world.Footballers, footballer => footballer.Id == input.PlayerId) ?? throw new Refusal("There is no such card."));

    [Query("cards.fastUpgradePrice")]
    public object PriceOfFastUpgrade(Player player, CardInput input)
    {
        var card = Find(player, input.UserCardId);
        var price = Price(player, card);
        return new { price.FastTrackCurrency, price.Coins, price.Gems, xp = rules.MissingXp(card) };
    }

    /// <summary>Raises a card by one level. With a fast price, gems pay for the XP that is missing.</summary>
    [Mutation("cards.upgrade")]
    public object Upgrade(Transaction transaction, Player player, UpgradeInput input)
    {
        var card = Find(player, input.UserCardId);
        if (card.Level == CardRules.LastLevel)
            throw new Refusal("This card can't get any better.");
        var price = Price(player, card);
        // Records compare by value, so currency, gems and coins must all match: an agreed 3 gems
        // and 500 coins is refused once the coins are 400, though that is cheaper.
        if (input.FastTrackUpgrade is { } agreed && agreed != price)
            throw new Refusal("The price has changed.");
        if (input.FastTrackUpgrade is null && price.Gems > 0)
            throw new Refusal("This card needs more XP.");
        if (!player.Pay(new(price.Coins, Currency.Coins)) || !player.Pay(new(price.Gems, Currency.Gems)))
            throw new Refusal("You can't pay for this yet.");
        // Must come before Raise: MissingXp measures against the next level, which moves on when
        // the card's level rises. It adds 0 if the card has earned enough.
        card.Xp += rules.MissingXp(card);
        rules.Raise(card, input.SkillSelectionId);
        transaction.Announce(new CardUpgraded(player, card));
        return answers.Card(player, card);
    }

    /// <summary>
    /// Gems round up: 250 missing XP at 100 per gem cost 3.
    /// </summary>
    FastPrice Price(Player player, OwnedCard card) => new(Currency.Gems, rules.GemsForXp(card), discounts.Coins(player, card));

    static OwnedCard Find(Player player, string id) => player.Cards.Find(card => card.Id == id) ?? throw new Refusal("You have no such card.");
}
