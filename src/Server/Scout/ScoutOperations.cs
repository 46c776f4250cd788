/*
 * Serves the scout's deal: showing it, buying or passing a find, unlocking a slot and asking for
 * new cards. Scouting holds the rules and the prices; the methods here call it, promise the
 * track's points as bundles, and build the answers. Recommendations and Refresh first let Scouting
 * replace a deal whose time is over, then describe the whole desk through Deal. Unlock answers
 * with the one find, in the same shape.
 */
using Velmora.Server.Album;
using Velmora.Server.Cards;
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;
using Velmora.Server.Rewards;

namespace Velmora.Server.Scout;

/// <summary>The scout's deal. It is there for clubs of any level, since a gift leads a newcomer to it.</summary>
sealed class ScoutOperations(World world, Scouting scouting, RewardGiver rewards, CardAnswers cards, AlbumBoard album) : IOperations
{
    /// <summary>
    /// Must be spelled exactly like the source of the bundle that waits after the video, or Refresh
    /// won't find it and will charge.
    /// </summary>
    const string RefreshVideo = "TalenScoutRefresh";

    public sealed record FindInput(string RecommendationId);
    public sealed record BuyInput(string RecommendationId, string CurrencyType);
    public sealed record RefreshInput(string CurrencyType);

    ScoutRules Rules => world.Economy.Scout;

    [Query("rewardTracks.talentScoutRecommendations")]
    public object Recommendations(Transaction transaction, Player player)
    {
        // Comes before the answer, so that a player who returns late sees the new deal and not the
        // one that ran out.
        scouting.DealIfOver(player, transaction.Now);
        return Deal(player, transaction.Now);
    }

    [Mutation("rewardTracks.purchaseTalentScoutRecommendation")]
    public object Purchase(Transaction transaction, Player player, BuyInput input)
    {
        // Take settles the payment and hands back the find; what was paid matters only for gifts,
        // so it is dropped here.
        var (find, _) = scouting.Take(transaction, player, input.RecommendationId, input.CurrencyType);
        Scouting.Sign(transaction, player, find.Footballer);
        // The points aren't added directly: they wait in a bundle under the find's id until the
        // player claims them.
        rewards.Promise(player, BundleKind.Scout, find.Id, ScoutTrack.Points(Rules.Points.Recruit));
        return new { recommendationId = find.Id };
    }

    /// <summary>Clients remember what was passed; the card stays for sale.</summary>
    [Mutation("rewardTracks.rejectTalentScoutRecommendation")]
    public object Reject(Player player, FindInput input) =>
        new { recommendationId = player.Scout.Finds.Find(find => find.Id == input.RecommendationId)?.Id ?? throw new Refusal("The scout doesn't offer this.", "not_offered") };

    [Mutation("rewardTracks.unlockTalentScoutRecommendationSlot")]
    public object Unlock(Transaction transaction, Player player, BuyInput input)
    {
        // A Find can't be changed once it is made, so the answer must use the one that Unlock
        // returns, not one that was looked up before.
        var find = scouting.Unlock(player, input.RecommendationId, input.CurrencyType, transaction.Now);
        rewards.Promise(player, BundleKind.Scout, find.Id, ScoutTrack.Points(Rules.Points.Unlock));
        return Recommendation(player, find, album.OpenSets(player.Cards), transaction.Now);
    }

    /// <summary>Free after a video, and when the next deal was due anyway.</summary>
    [Mutation("rewardTracks.refreshTalentScoutRecommendations")]
    public object Refresh(Transaction transaction, Player player, RefreshInput input)
    {
        // A deal that was due has just been replaced, so nothing is charged and a watched video
        // stays for the next time.
        if (scouting.DealIfOver(player, transaction.Now))
            return Deal(player, transaction.Now);
        // The video's bundle serves as a ticket: it is removed without Redeem, so nothing in it is
        // given. One refresh uses up one bundle.
        if (player.Bundles.Find(bundle => bundle is { Kind: BundleKind.Video, Source: RefreshVideo }) is { } watched)
            player.Bundles.Remove(watched);
        else
            Scouting.Charge(player, [scouting.RefreshPrice], input.CurrencyType);
        scouting.Deal(player, transaction.Now);
        return Deal(player, transaction.Now);
    }

    /// <summary>Clients take a deal without cards for a failure, so those that were taken stay in it, under a status that they pass over.</summary>
    object Deal(Player player, DateTimeOffset now)
    {
        // Worked out once from the player's cards and then asked for each find.
        var openSets = album.OpenSets(player.Cards);
        // An event that hasn't begun is listed too, with isActive false; with no event the list is
        // empty. The start day is part of the id, so the same edition gets another id when it runs
        // again on another day.
        return new
        {
            recommendations = player.Scout.Finds.Select(find => Recommendation(player, find, openSets, now)),
            refreshPrices = new[] { scouting.RefreshPrice },
            events = scouting.Event(now) is var (start, end)
                ? [new { id = $"{Rules.Event.Edition}-{start:yyyy-MM-dd}", name = world.Editions[Rules.Event.Edition].Name, isActive = start <= now, startTime = start, endTime = end }]
                : Array.Empty<object>(),
        };
    }

    /// <summary>
    /// The order of the status tests counts. With 3 deals had, a find of deal 2 is TAKEN if bought,
    /// else LOCKED if still locked, else REJECTED; an open find of deal 3 is PENDING. Only the end
    /// of a deal is stored, so the start is reckoned back from it: an end at 18:00 and 8 hours give
    /// 10:00.
    /// </summary>
    object Recommendation(Player player, Find find, Func<int, int[]> openSets, DateTimeOffset now) => new
    {
        id = find.Id,
        userId = player.Id,
        cardTypeId = $"{find.Footballer}",
        // who has asked for new cards can still look again at those before
        status = find.IsTaken ? "TAKEN" : find.IsLocked ? "LOCKED" : find.Deal < player.Scout.Deals ? "REJECTED" : "PENDING",
        startTime = player.Scout.Until.AddHours(-Rules.Hours),
        endTime = player.Scout.Until,
        recommendation = scouting.Message(find, now),
        isTopDrop = find.IsTopDrop,
        slotNumber = find.Slot,
        applicableCollectionSetIds = openSets(find.Footballer),
        card = cards.Card(world.Footballer(find.Footballer)),
        prices = scouting.Prices(find),
        unlockPrices = scouting.UnlockPrices(find),
    };
}
