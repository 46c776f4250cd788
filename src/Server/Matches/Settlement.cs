/*
 * Settles a match for its player: XP, tiredness, injuries, pay and standing. Settle picks the pay
 * by the home side's lead and gets each card's share from Played; that one dictionary then feeds
 * both the XP and Wear. Coins and supporters are only promised, in a bundle under the match's id,
 * while division points are added at once. MatchEnded is announced last, when the player and the
 * match already hold the results.
 */
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Events;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>What a match brings its player and costs his cards. The opponent is left as he is.</summary>
sealed class Settlement(World world, MatchXp xp, Stamina stamina, SquadRules squads, RewardGiver rewards, EventPay events, SecretDice chance)
{
    /// <returns>The rewards that wait for him.</returns>
    public IEnumerable<BundledReward> Settle(Transaction transaction, Player player, Match match)
    {
        var lead = match.Score.Lead(home: true);
        var pay = (match.League is null ? world.Economy.Match : world.Economy.LeagueMatch).For(lead);
        var played = Played(player, match);
        match.Xp = xp.Give(match, played, pay.Xp);
        Wear(match, played, transaction.Now);
        var paid = rewards.Promise(player, BundleKind.Match, match.Id,
            [new(Currency.Coins, $"{pay.Coins}"), new(RewardKind.Supporters, $"{pay.Supporters}"), .. events.ForMatch(player, lead, transaction.Now)]);
        if (match.League is null)
        {
            // A league's match moves neither the division points nor the latest match.
            player.DivisionPoints += world.Economy.DivisionPoints.For(lead);
            player.LatestMatch = new(match.Id, null);
        }
        var traits = squads.Traits([.. match.Starters.Select(place => place.Card).Where(card => world.Knows(card.Footballer))]).Count();
        transaction.Announce(new MatchEnded(player, match.Id, match.Score, match.Substitutions.Count, traits, match.League));
        return paid.Rewards;
    }

    /// <summary>Each card with its share of the match: a half or all of it.</summary>
    static Dictionary<OwnedCard, double> Played(Player player, Match match)
    {
        // A card counts once as a starter and once in the match's lineup: in both it gets 2 / 2.0
        // = 1, in just one of them 0.5. Cards that the player doesn't own drop out in the next
        // step.
        var halves = match.Starters.Concat(match.Lineup()).CountBy(place => place.Card.Id).ToDictionary();
        return player.Cards.Where(card => halves.ContainsKey(card.Id)).ToDictionary(card => card, card => halves[card.Id] / 2.0);
    }

    void Wear(Match match, Dictionary<OwnedCard, double> played, DateTimeOffset now)
    {
        var (dice, hours) = (chance.For($"{match.Id}/injuries"), world.Economy.Injury.Hours);
        foreach (var (card, share) in played)
        {
            if (world.HasStamina)
                stamina.Tire(card, (match.League is null ? world.Economy.Stamina.Match : world.Economy.Stamina.LeagueMatch) * share, now);
            // Both ends can come up: with hours of 12 and 24, the dice would add 0 to 12.
            if (match.Own(MomentKind.Injury).Contains(card.Id))
                card.Injury = new(now, now.AddHours(hours[0] + dice.Below(hours[1] - hours[0] + 1)));
        }
    }
}
