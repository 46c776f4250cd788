/*
 * Answers questions about cards and heals injuries. Single cards are looked up among the player's
 * own, while those of a squad come from its owner, who may be somebody else. Healing settles the
 * price first, then checks the injury and takes payment, and hands the card to Stamina only if
 * both succeed.
 */
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Cards;

/// <summary>The player's cards: how they are, and what helps them.</summary>
sealed class FootballerOperations(World world, SquadRules squads, CardAnswers answers, Opponents opponents, Stamina stamina, GameServerOptions options) : IOperations
{
    public sealed record SquadInput(string SquadId);
    /// <summary>
    /// An id that no trait has gets no entry in the answer, and repeating an id adds none.
    /// </summary>
    public sealed record TraitsInput(int[] TraitIds);
    public sealed record HealInput(string CurrencyType, string FootballerId);

    [Query("footballers.userFootballers")]
    public object All(Player player) => answers.Footballers(player, player.Cards);

    [Query("footballers.getFootballer")]
    public object One(Player player, string footballerId) => answers.Footballer(player, Find(player, footballerId));

    [Query("footballers.getFootballers")]
    public object OfSquad(Player player, SquadInput input)
    {
        var (owner, squad) = opponents.Visible(player, input.SquadId);
        return answers.Footballers(owner, SquadRules.Cards(owner, squad.Roster));
    }

    /// <summary>Which of the player's cards would help to activate the traits.</summary>
    [Query("footballers.getActivatingFootballersForTraits")]
    public object ForTraits(Player player, TraitsInput input) => world.Traits
        .Where(trait => input.TraitIds.Contains(trait.Id))
        .Select(trait => new { traitId = trait.Id, footballerIds = squads.Activating(trait, player.Cards).Select(card => card.Id) });

    [Mutation("footballers.healInjury")]
    public object Heal(Player player, HealInput input)
    {
        var now = options.Clock.GetUtcNow();
        var card = Find(player, input.FootballerId);
        var price = stamina.HealPrices.FirstOrDefault(price => price.Currency == input.CurrencyType) ?? throw new Refusal("This can't be paid so.");
        // The order matters: Pay runs only for an injury that still lasts. Without an injury the
        // comparison with null is false, so nothing is charged and the answer is isSuccess false,
        // not a Refusal.
        var healed = card.Injury?.Until > now && player.Pay(price);
        // Heal also fills the card's stamina to 100, timed by the same now that the injury was
        // checked against.
        if (healed)
            stamina.Heal(card, now);
        return new { isSuccess = healed, price };
    }

    static OwnedCard Find(Player player, string id) => player.Cards.Find(card => card.Id == id) ?? throw new Refusal("You have no such card.");
}
