using Velmora.Server.Cards;
using Velmora.Server.Content;
using Velmora.Server.Matches.Engine;
using Velmora.Server.Players;
using Velmora.Server.Squads;

namespace Velmora.Server.Matches;

/// <summary>Turns an eleven into what the engine plays with.</summary>
sealed class Teams(World world, TeamRating rating, SquadRules squads, CardRules cards)
{
    /// <summary>A card's bonus in a duel is the one that clients reveal: the side's best trait for the stat, and the card's latest skill.</summary>
    /// <param name="tier">Multiplies the effects of some traits.</param>
    public Team Of(Placed[] lineup, Tier? tier = null)
    {
        var traits = squads.Traits([.. lineup.Select(place => place.Card)]).ToList();
        int Best(string stat) => traits.Select(active => active.Trait.Gives.GetValueOrDefault(stat) * (tier?.Boosts?.GetValueOrDefault(active.Trait.Id, 1) ?? 1)).Append(0).Max();
        return new(rating.Of(lineup, tier).Now, [.. lineup.Select(place => new Actor(
            place.Card.Id,
            place.Lane,
            new(cards.Stats(place.Card).Attack, Best("attack") + LatestSkill(place.Card, "ATK")),
            new(cards.Stats(place.Card).Defense, Best("defense") + LatestSkill(place.Card, "DEF"))))]);
    }

    int LatestSkill(OwnedCard card, string stat) =>
        cards.Won(card).LastOrDefault() is { } skill && skill.Gives == stat && (skill.Target == "FOOTBALLER" || skill.Reaches(world.Footballer(card.Footballer)))
            ? skill.Value
            : 0;
}
