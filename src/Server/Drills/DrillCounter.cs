/*
 * Turns what players do into progress on their drills. Each Hear method takes one kind of event,
 * chooses the objectives it touches and calls DrillRules.Advance with a function from old progress
 * to new. Counts go through Add, which sums them, while traits replace the old figure.
 */
using Velmora.Server.Changes;
using Velmora.Server.Matches;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Scout;
using Velmora.Server.Shop;
using Velmora.Server.Squads;

namespace Velmora.Server.Drills;

/// <summary>Which of the player's doings count for which drill.</summary>
sealed class DrillCounter(DrillRules rules)
    : IListener<MatchEnded>, IListener<PackOpened>, IListener<CardScouted>, IListener<CardGifted>, IListener<ItemBought>, IListener<SquadChanged>
{
    public void Hear(Transaction transaction, MatchEnded match)
    {
        Add(match.Player, Objective.Played, 1);
        // The player's side is the home side here; a draw or a defeat adds 0.
        Add(match.Player, Objective.Won, match.Score.Lead(home: true) > 0 ? 1 : 0);
        Add(match.Player, Objective.Goals, match.Score.Home);
        Add(match.Player, Objective.Changes, match.Substitutions);
        // Ignores the old progress: matches with 2 and then 3 active traits yield 3, not 5.
        rules.Advance(match.Player, Objective.Traits, _ => match.ActiveTraits);
    }

    public void Hear(Transaction transaction, PackOpened pack) => Add(pack.Player, Objective.Cards, pack.Cards.Count);

    public void Hear(Transaction transaction, CardScouted signing) => Add(signing.Player, Objective.Cards, 1);

    public void Hear(Transaction transaction, CardGifted gift) => Add(gift.Player, Objective.Gifts, 1);

    public void Hear(Transaction transaction, ItemBought purchase)
    {
        Add(purchase.Player, Objective.Purchases, 1);
        // A purchase counts as a card only if the ware is a footballer.
        Add(purchase.Player, Objective.Cards, purchase.Ware.Footballer is null ? 0 : 1);
    }

    public void Hear(Transaction transaction, SquadChanged change)
    {
        // Shares its objective with the substitutions made in matches.
        Add(change.Player, Objective.Changes, change.NewCards);
        rules.Advance(change.Player, Objective.Traits, _ => rules.TraitsOf(change.Player, change.Squad));
    }

    void Add(Player player, string objective, int amount) => rules.Advance(player, objective, progress => progress + amount);
}
