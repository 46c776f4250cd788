/*
 * Turns what happens in the game into points for the running partner event. Each Hear method
 * translates one change into activity names and hands them to PartnerEvents.Count, which drops
 * every name but the one the running event counts. Names must therefore match the activities of
 * the event rounds letter for letter. The transaction's time decides which event is running.
 */
using Velmora.Server.Album;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Matches;
using Velmora.Server.Rewards;
using Velmora.Server.Scout;
using Velmora.Server.Shop;

namespace Velmora.Server.Boards;

/// <summary>Which deed counts in which partner event. Clients cheer by themselves for purchases, so the shop's rules are theirs.</summary>
sealed class PartnerDeeds(PartnerEvents events)
    : IListener<MatchEnded>, IListener<CardPlaced>, IListener<PackOpened>, IListener<CardUpgraded>, IListener<ItemBought>, IListener<FindBought>, IListener<FreeGemsClaimed>
{
    public void Hear(Transaction transaction, MatchEnded match)
    {
        // Only a positive home lead goes on, so a draw counts no more than a defeat.
        if (match.Score.Lead(home: true) <= 0)
            return;
        events.Count(match.Player, "WIN_ANY_MATCH", transaction.Now);
        // A win reports two names, yet an event has one activity, so at most one of them scores.
        events.Count(match.Player, match.League is null ? "WIN_DIVISION_MATCH" : "WIN_LEAGUE_MATCH", transaction.Now);
    }

    public void Hear(Transaction transaction, CardPlaced placed) => events.Count(placed.Player, "PLACE_CARD_IN_COLLECTION", transaction.Now);

    public void Hear(Transaction transaction, PackOpened opened) => events.Count(opened.Player, "REDEEM_CARD_PACK", transaction.Now);

    public void Hear(Transaction transaction, CardUpgraded upgraded) => events.Count(upgraded.Player, "UPGRADE_CARD", transaction.Now);

    /// <summary>A pack is both: a thing, and the footballers in it.</summary>
    public void Hear(Transaction transaction, ItemBought bought)
    {
        // A footballer sold by himself is no item here and reports only BUY_APLAYER; a ware with
        // neither footballer nor pack reports only BUY_ANY_ITEM.
        if (bought.Ware.Footballer is null)
            events.Count(bought.Player, "BUY_ANY_ITEM", transaction.Now);
        if (bought.Ware.Footballer is not null || bought.Ware.Pack is not null)
            events.Count(bought.Player, "BUY_APLAYER", transaction.Now);
    }

    public void Hear(Transaction transaction, FindBought bought) => events.Count(bought.Player, "BUY_APLAYER", transaction.Now);

    public void Hear(Transaction transaction, FreeGemsClaimed claimed) => events.Count(claimed.Player, "BUY_ANY_ITEM", transaction.Now);
}
