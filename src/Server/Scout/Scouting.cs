/*
 * Deals footballers to a player's ScoutDesk and sells them from there. DealIfOver starts a new
 * term and Deal fills the places. A find is then opened by Unlock if it is locked, and bought by
 * Take. Both look it up with Offered, pay through Charge and write the changed find back with
 * Replace, in that order, so a refusal leaves the find as it was. Take gives no card; Sign adds
 * one to the player and takes no payment.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Scout;

/// <summary>What the scout finds, and what it costs. Deals end at the same hour for everybody.</summary>
sealed class Scouting(World world, SecretDice chance, Switches switches)
{
    /// <summary>
    /// Both ages are included: 21 is still young and 33 already a veteran.
    /// </summary>
    const int Young = 21, Veteran = 33;

    ScoutRules Rules => world.Economy.Scout;

    /// <summary>
    /// Only names the price. Deal takes no payment, so a paid refresh must be charged by its
    /// caller.
    /// </summary>
    public Cost RefreshPrice => new(Rules.Refresh.Gems, Currency.Gems);

    /// <summary>False while his deal still runs.</summary>
    public bool DealIfOver(Player player, DateTimeOffset now)
    {
        if (player.Scout.Until > now)
            return false;
        var length = TimeSpan.FromHours(Rules.Hours);
        // Terms are counted from the Unix epoch, not from the player's last visit. With Hours at
        // 8, a deal made at 10:30 UTC ends at 16:00, and one made at 16:00 sharp ends at midnight.
        player.Scout.Until = DateTimeOffset.UnixEpoch + length * (Math.Floor((now - DateTimeOffset.UnixEpoch) / length) + 1);
        // Deal alone would keep the open cards, which may outlast a refresh but not the term.
        player.Scout.Finds.Clear();
        Deal(player, now);
        return true;
    }

    /// <summary>The open cards of the deal before stay for sale: the player can look at them again.</summary>
    public void Deal(Player player, DateTimeOffset now)
    {
        var desk = player.Scout;
        // The count goes up first and is part of the dice's name, so each deal of a player is
        // drawn under a name of its own.
        var dice = chance.For($"{player.Id}/scout/{++desk.Deals}");
        // Event may also give the next event, so its start must have come. Without an event the
        // comparison with null is false.
        var edition = Event(now)?.Start <= now ? Rules.Event.Edition : null;
        // Never the first place: with Open at 5 the top drop lies in places 2 to 5, and so never
        // among the locked ones.
        var topSlot = 2 + dice.Below(Rules.Open - 1);
        desk.Finds.RemoveAll(find => find.IsLocked || find.IsTaken);
        // Keeps a footballer from coming twice in this deal. Open cards left from the deal before
        // aren't counted.
        HashSet<int> dealt = [];
        for (var slot = 1; slot <= Rules.Open + Rules.Locked; slot++)
        {
            var (isTop, isLocked) = (slot == topSlot, slot > Rules.Open);
            var footballer = world.Draw(dice, isTop ? Rules.TopOdds : isLocked ? Rules.LockedOdds : Rules.Odds, one => !dealt.Contains(one.Id));
            if (edition is not null && (isTop || isLocked))
                footballer = Like(footballer, edition, dealt, dice);
            dealt.Add(footballer.Id);
            desk.Finds.Add(new(Guid.NewGuid().ToString(), desk.Deals, slot, footballer.Id, isTop, isLocked));
        }
    }

    /// <summary>The one that runs, or else the next.</summary>
    public (DateTimeOffset Start, DateTimeOffset End)? Event(DateTimeOffset now)
    {
        // The end is the next multiple of EveryDays, and the event fills the last days before it.
        // With EveryDays 14 and Days 5, day 20000 gives days 20001 to 20006, the last not
        // included.
        var end = (Days.Of(now) / Rules.Event.EveryDays + 1) * Rules.Event.EveryDays;
        return switches.Events ? (Days.Start(end - Rules.Event.Days), Days.Start(end)) : null;
    }

    public Cost[] Prices(Find find)
    {
        var rarity = world.Footballer(find.Footballer).Rarity;
        return [find.IsTopDrop ? new(Rules.Tokens[rarity], Currency.TalentTokens) : new(Rules.Coins[rarity], Currency.Coins), new(Rules.Gems[rarity], Currency.Gems)];
    }

    /// <summary>The last place is for gems alone, which <see cref="Unlock"/> sees to.</summary>
    public Cost[] UnlockPrices(Find find) => find.IsLocked ? [new(Rules.Unlock.Gems, Currency.Gems), new(Rules.Unlock.Tokens, Currency.TalentTokens)] : [];

    /// <summary>The end of the term for what the scout says.</summary>
    public string Message(Find find, DateTimeOffset now)
    {
        var footballer = world.Footballer(find.Footballer);
        // The first that fits wins: top drop, edition, age, place. Age counts only in odd places,
        // so a footballer of 20 is "Young" in place 3 but goes by his lane in place 4.
        return "Message_" + (find.IsTopDrop ? "TopDrop" : footballer.Edition == Rules.Event.Edition ? "Stage" : footballer.Age(world.Day(now)) switch
        {
            <= Young when find.Slot % 2 == 1 => "Young",
            >= Veteran when find.Slot % 2 == 1 => "Veteran",
            _ => find.Slot == 1 ? "Default" : footballer.Lane,
        });
    }

    /// <summary>Takes the price, and the card out of the deal.</summary>
    public (Find Find, Cost Paid) Take(Transaction transaction, Player player, string id, string currency)
    {
        var find = Offered(player, id, isLocked: false, transaction.Now);
        var paid = Charge(player, Prices(find), currency);
        Replace(player, find with { IsTaken = true });
        transaction.Announce(new FindBought(player));
        return (find, paid);
    }

    public static OwnedCard Sign(Transaction transaction, Player player, int footballer)
    {
        var card = new OwnedCard { Id = Guid.NewGuid().ToString(), Footballer = footballer, StaminaAt = transaction.Now };
        player.Cards.Add(card);
        transaction.Announce(new CardScouted(player, card));
        return card;
    }

    public Find Unlock(Player player, string id, string currency, DateTimeOffset now)
    {
        var find = Offered(player, id, isLocked: true, now);
        // Counted while this find is still locked, so 1 means that it is the last. Tokens are then
        // left out of the prices, and Charge refuses them.
        var isLast = player.Scout.Finds.Count(other => other.IsLocked) == 1;
        Charge(player, UnlockPrices(find).Where(price => !isLast || price.Currency == Currency.Gems), currency);
        return Replace(player, find with { IsLocked = false });
    }

    public static Cost Charge(Player player, IEnumerable<Cost> prices, string currency)
    {
        var price = prices.FirstOrDefault(cost => cost.Currency == currency) ?? throw new Refusal("This can't be paid that way.", "not_for_sale");
        return player.Pay(price) ? price : throw new Refusal("You can't pay for this.", "not_enough");
    }

    static Find Offered(Player player, string id, bool isLocked, DateTimeOffset now) =>
        player.Scout.Finds.Find(find => find.Id == id && find.IsLocked == isLocked && !find.IsTaken && player.Scout.Until > now)
        ?? throw new Refusal("The scout doesn't offer this any more.", "not_offered");

    /// <summary>
    /// Puts the find in its old place in the list. It must come from this player's Finds, as those
    /// from Offered do.
    /// </summary>
    static Find Replace(Player player, Find find) => player.Scout.Finds[player.Scout.Finds.FindIndex(old => old.Id == find.Id)] = find;

    /// <summary>As rare, and of this edition, where there is such a one.</summary>
    Footballer Like(Footballer drawn, string edition, HashSet<int> dealt, Art.Dice dice) =>
        Array.FindAll(world.Footballers, one => one.Edition == edition && one.Rarity == drawn.Rarity && !dealt.Contains(one.Id)) is { Length: > 0 } alike ? dice.Pick(alike) : drawn;
}
