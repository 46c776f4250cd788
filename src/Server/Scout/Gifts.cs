/*
 * Sends paid finds as gifts, lists them and lets others claim them. Send stores a row with no
 * receiver and rewards the sender at once; he gets a second bundle when the gift is taken. That
 * happens in Redeem, by a friend, or in CatchUp, by a neighbour, and both go through Deliver.
 * GiftDue on the sender's desk tells IsDue when CatchUp has something to look at.
 */
using System.Security.Cryptography;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Neighbours;
using Velmora.Server.Pictures;
using Velmora.Server.Players;
using Velmora.Server.Rewards;
using Velmora.Server.Storage;

namespace Velmora.Server.Scout;

/// <summary>Cards that were paid for somebody else. Whoever knows a gift's id can take it, once; a player who is alone on his server has neighbours who do.</summary>
sealed class Gifts(World world, Scouting scouting, Database database, RewardGiver rewards, CardAnswers cards, PlayerStore players, Neighbourhood neighbours)
    : IOperations, ICatchUp
{
    /// <summary>
    /// The query stops at this count before Sent filters by status, so it limits what is read, not
    /// what matches.
    /// </summary>
    const int MostListed = 200;

    public enum StatusFilter { CLAIMED, UNCLAIMED, ANY }

    public sealed record RedeemInput(string GiftId);

    /// <summary>
    /// Receiver is null while the gift waits, and empty when the one who took it was forgotten.
    /// Sent shows the latter as claimed, without a name.
    /// </summary>
    sealed record Gift(string Id, string Sender, int Footballer, Cost Paid, DateTimeOffset Sent, string? Receiver);

    ScoutRules Rules => world.Economy.Scout;

    TimeSpan NeighboursWait => TimeSpan.FromMinutes(Rules.NeighbourMinutes);

    [Mutation("rewardTracks.giftTalentScoutRecommendation")]
    public object Send(Transaction transaction, Player player, ScoutOperations.BuyInput input)
    {
        var (find, paid) = scouting.Take(transaction, player, input.RecommendationId, input.CurrencyType);
        if (find.IsTopDrop)
            throw new Refusal("The scout's best find can't be given away.", "not_for_sale");
        // 32 hex digits are 128 random bits, too many to guess; the id is all that a receiver has
        // to show.
        var id = RandomNumberGenerator.GetHexString(32, lowercase: true);
        // The values go in by position, so their order must be that of the table's columns.
        database.Run(
            "insert into gifts values ($id, $sender, $footballer, $price, $currency, $sent, null)",
            ("$id", id), ("$sender", player.Id), ("$footballer", find.Footballer), ("$price", paid.Price), ("$currency", paid.Currency), ("$sent", transaction.Now.ToUnixTimeSeconds()));
        // An earlier due time stays, since the older gift comes first. With a wait of 60 minutes,
        // gifts sent at 10:00 and 10:20 leave 11:00 here; CatchUp then moves it to 11:20.
        player.Scout.GiftDue ??= transaction.Now + NeighboursWait;
        rewards.Promise(player, BundleKind.Scout, id, new Reward(Currency.TalentTokens, $"{Rules.TokensPerGift}"), ScoutTrack.Points(Rules.Points.Gift));
        transaction.Announce(new CardGifted(player));
        return new { giftId = id, recommendationId = find.Id };
    }

    /// <summary>Those that wait come first, and of each sort the latest.</summary>
    [Query("rewardTracks.userSentGifts")]
    public object Sent(Player player, StatusFilter statusFilter) =>
        Read($"sender = $key order by receiver is null desc, rowid desc limit {MostListed}", player.Id)
            .Where(gift => statusFilter == StatusFilter.ANY || gift.Receiver is null == (statusFilter == StatusFilter.UNCLAIMED))
            .Select(gift => new
            {
                id = gift.Id,
                senderUserId = gift.Sender,
                claimed = gift.Receiver is not null,
                receiverUserId = gift.Receiver ?? "",
                receiverUsername = gift.Receiver is { } id ? (players.Find(id) ?? neighbours.All.FirstOrDefault(one => one.Id == id))?.Name ?? "" : "",
                receiverProfilePictureUrl = gift.Receiver is { Length: > 0 } known ? Gallery.Avatar(known) : (object)"",
                card = cards.Card(world.Footballer(gift.Footballer)),
            }).ToList();

    [Mutation("rewardTracks.redeemTalentScoutGift")]
    public object Redeem(Transaction transaction, Player player, RedeemInput input)
    {
        var gift = Read("id = $key", input.GiftId).FirstOrDefault() ?? throw new Refusal("This gift isn't known.", "gift_unknown");
        if (gift.Sender == player.Id)
            throw new Refusal("Sender cannot claim the gift");
        // Tests for null, not for empty, so a gift whose receiver was forgotten still counts as
        // taken.
        if (gift.Receiver is not null)
            throw new Refusal("Talent scout gift already claimed");
        // The sender is changed as well: Deliver puts a bundle among his.
        var sender = transaction.Player(gift.Sender);
        Deliver(gift, sender, player);
        var card = Scouting.Sign(transaction, player, gift.Footballer);
        // The top drop can be told as false without a look, because Send refuses to give one away.
        return new
        {
            giftId = gift.Id,
            card = cards.Card(player, card),
            isTopDrop = false,
            price = gift.Paid,
            sender = new { username = sender.Name, profilePictureUrl = Gallery.Avatar(sender.Id) },
        };
    }

    /// <summary>
    /// Without a due time the comparison is false, so a player with no gift to watch is never due.
    /// </summary>
    public bool IsDue(Player player, DateTimeOffset now) => player.Scout.GiftDue <= now;

    public void CatchUp(Transaction transaction, Player player)
    {
        // Splits the open gifts: under true those that have waited long enough, under false the
        // younger ones.
        var waiting = Read("sender = $key and receiver is null", player.Id).ToLookup(gift => gift.Sent + NeighboursWait <= transaction.Now);
        // The due time moves to the oldest of the younger gifts. The cast to a nullable matters:
        // with none left, Min gives null instead of throwing, and GiftDue becomes null. It is set
        // before the return below, so that gifts past their wait don't keep the player due.
        player.Scout.GiftDue = waiting[false].Min(gift => (DateTimeOffset?)gift.Sent) + NeighboursWait;
        // Neighbours step in only for a player who is alone. If the table holds anybody else, the
        // gifts stay open for him to claim.
        if (database.First("select 1 from players where id <> $id", _ => true, ("$id", player.Id)))
            return;
        // A neighbour is only written down as the receiver; no card is signed for him. The sender
        // gets the same bundle as after a friend's claim.
        foreach (var gift in waiting[true])
            Deliver(gift, player, new Art.Dice(gift.Id).Pick(neighbours.All));
    }

    /// <summary>
    /// Callers must have seen that the gift is still open, since the update replaces whatever
    /// receiver is there.
    /// </summary>
    void Deliver(Gift gift, Player sender, Player receiver)
    {
        database.Run("update gifts set receiver = $receiver where id = $id", ("$receiver", receiver.Id), ("$id", gift.Id));
        rewards.Promise(sender, BundleKind.GiftClaimed, gift.Id, ScoutTrack.Points(Rules.Points.GiftClaimed));
    }

    /// <summary>
    /// The condition becomes part of the SQL text, so it must be written in the code; what comes
    /// from a player goes in as $key. The reader takes columns by number, in the order of the
    /// select.
    /// </summary>
    List<Gift> Read(string which, string key) => database.All(
        $"select id, sender, footballer, price, currency, sent, receiver from gifts where {which}",
        row => new Gift(
            row.GetString(0), row.GetString(1), row.GetInt32(2), new(row.GetInt32(3), row.GetString(4)), DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(5)),
            row.IsDBNull(6) ? null : row.GetString(6)),
        ("$key", key));
}
