/*
 * Answers the squad queries and carries out saves and stamina refills. Places turns the requested
 * roster into the stored form, SquadRules checks and saves it, TeamRating measures it and
 * SquadAnswers shapes the result. Preview rates a roster without storing it, whereas Update saves
 * it and announces how many cards are new in the eleven. Find looks only among the player's own
 * squads, while getSquad answers for whichever owner opponents.Visible returns.
 */
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.GraphQl;
using Velmora.Server.Matches;
using Velmora.Server.Players;

namespace Velmora.Server.Squads;

sealed class SquadOperations(SquadRules rules, TeamRating rating, SquadAnswers answers, Opponents opponents, Stamina stamina, Discounts discounts, GameServerOptions options) : IOperations
{
    const int LongestName = 100;

    public sealed record Coordinates(double X, double Y);
    /// <summary>
    /// FootballerId is matched with the ids of the player's own cards, not with those of
    /// footballers; null is an empty place.
    /// </summary>
    public sealed record PlaceInput(string PitchArea, string? FootballerId = null, Coordinates? PitchAreaRelativeCoords = null);
    public sealed record SquadInput(string Id, string Name, PlaceInput[] Roster);
    public sealed record PreviewInput(PlaceInput[] Roster, string? SquadId = null, bool IsLeague = false);
    public sealed record RefillInput(string SquadId, string CurrencyType, HashSet<string> FootballerIds);

    [Query("squads.userSquads")]
    public object Squads(Player player, bool includeLeagueSquads = false) =>
        player.Squads.Where(squad => squad.League is null || includeLeagueSquads).Select(squad => answers.Squad(player, squad));

    [Query("squads.getSquad")]
    public object Squad(Player player, string squadId)
    {
        var (owner, squad) = opponents.Visible(player, squadId);
        return answers.Squad(owner, squad);
    }

    [Query("squads.squadPreview")]
    public object Preview(Player player, PreviewInput squad)
    {
        // Empty places go before the count, so eleven cards and three empty places pass. Cards
        // that the player doesn't own aren't refused here, as Lineup drops them.
        var roster = Places(squad.Roster).FindAll(place => place.Card is not null);
        if (roster.Count > SquadRules.Size)
            throw new Refusal("A squad holds up to eleven cards.");
        var eleven = SquadRules.Cards(player, roster);
        // A tier's boosts count only when the preview is for a league. Fresh holds the values
        // without fatigue.
        var team = rating.Of(SquadRules.Lineup(player, roster), squad.IsLeague ? rules.TierOf(player, squad.SquadId) : null).Fresh;
        return new
        {
            traits = new { discoveredTraitsQty = player.Traits.Count, totalTraitsQty = rules.TraitCount, traits = answers.Traits(eleven) },
            teamOvr = team.OverallRating,
            teamAtk = team.Attack,
            teamPre = team.Pressing,
            teamPos = team.Possession,
            teamDef = team.Defense,
            teamStamina = (int)Math.Round(rules.TeamStamina(eleven)),
        };
    }

    [Mutation("squads.updateSquad")]
    public object Update(Transaction transaction, Player player, SquadInput squad)
    {
        var stored = Find(player, squad.Id);
        if (squad.Name.Length > LongestName)
            throw new Refusal("This name is too long for a squad.", "max_length");
        // This must be read before Save, which replaces the roster. Cards skips substitutes, so a
        // card that moves from the bench into the eleven counts as new, and one that only changes
        // its place on the pitch doesn't.
        var before = SquadRules.Cards(player, stored.Roster);
        rules.Save(player, stored, squad.Name, Places(squad.Roster));
        transaction.Announce(new SquadChanged(player, stored, SquadRules.Cards(player, stored.Roster).Except(before).Count()));
        return new { id = stored.Id, name = stored.Name, createdOn = stored.Created, lastUpdated = stored.Updated };
    }

    /// <summary>Refills the named cards, or the whole squad when none is named. Eleven cards have a squad's price: at half time others may be on the pitch.</summary>
    [Mutation("squads.refillStamina")]
    public object Refill(Player player, RefillInput input)
    {
        var now = options.Clock.GetUtcNow();
        var whole = input.FootballerIds.Count is 0 or SquadRules.Size;
        // Cards that aren't tired drop out here. ToList fixes the choice, so that paying and
        // refilling work on the same cards.
        var tired = (input.FootballerIds.Count == 0 ? SquadRules.Cards(player, Find(player, input.SquadId).Roster) : player.Cards.Where(card => input.FootballerIds.Contains(card.Id)))
            .Where(card => stamina.IsTired(card, now)).ToList();
        var price = (whole ? stamina.SquadPrices : stamina.CardPrices).FirstOrDefault(price => price.Currency == input.CurrencyType)
            ?? throw new Refusal("This can't be paid so.");
        // Single cards are paid by the piece: with 4 named, 3 of them tired, and 50 a card, the
        // price is 150. The squad's price is flat, even for one tired card.
        if (!whole)
            price = price with { Price = price.Price * tired.Count };
        // With nobody tired Pay isn't called, and the answer is no success, just as when the
        // player can't pay.
        var paid = tired.Count > 0 && player.Pay(price);
        if (paid)
            tired.ForEach(card => stamina.Refill(card, now));
        return new { isSuccess = paid, price };
    }

    /// <summary>
    /// Cards at the last level are left out by Discounts.Of. Prices are rounded down: 995 coins at
    /// 30 percent off give 995 * 70 / 100 = 696.
    /// </summary>
    [Query("squads.discountedCardUpgrades")]
    public object DiscountedUpgrades(Player player, string squadId) => new
    {
        startTime = discounts.Start,
        endTime = discounts.End,
        discountPercent = discounts.Percent,
        discountedUpgrades = discounts.Of(player, Find(player, squadId))
            .Select(card => new { userCardId = card.Id, price = new Cost(discounts.Price(card), Currency.Coins) }),
    };

    static Squad Find(Player player, string id) => player.Squads.Find(squad => squad.Id == id) ?? throw new Refusal("You have no such squad.");

    /// <summary>
    /// The order of places is kept, and a place without coordinates gets 0 for both.
    /// </summary>
    static List<SquadPlace> Places(PlaceInput[] roster) =>
        [.. roster.Select(place => new SquadPlace(place.FootballerId, place.PitchArea, place.PitchAreaRelativeCoords?.X ?? 0, place.PitchAreaRelativeCoords?.Y ?? 0))];
}
