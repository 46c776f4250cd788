/*
 * Covers a gifted card from payment to receipt. Paying for a gift yields its id, the sent gifts
 * can then be listed by status, and the receiver redeems the gift with that same id. The sender's
 * list shows cards in the scout's short form, while redeeming returns a full card.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>Pays a card for somebody else. Answers with the gift's id, which the link carries.</summary>
public sealed class GiftTalentScoutRecommendationQuery(string recommendationId, CurrencyType currency) : BackendMutation<string>(
    "rewardTracks.giftTalentScoutRecommendation.giftId",
    "mutation RewardTracks($input:BuyTalentScoutRecommendationInput!) { rewardTracks { giftTalentScoutRecommendation(input:$input) { giftId recommendationId } } }",
    ScoutSelection.Paying(recommendationId, currency))
{
    /// <summary>
    /// The document also selects recommendationId, but the result path ends at giftId, so only that
    /// is returned.
    /// </summary>
    public override bool IsQuiet => true;
}

/// <summary>Quiet, since it is also asked behind a running match.</summary>
public sealed class GetUserSentGiftsQuery(GiftStatusFilter filter) : BackendQuery<List<Gift>>(
    "rewardTracks.userSentGifts",
    $$"""
    query RewardTracks($input: GiftStatusFilter!) { rewardTracks { userSentGifts(statusFilter: $input) {
      id senderUserId claimed receiverUserId receiverUsername receiverProfilePictureUrl card { {{ScoutSelection.Card}} }
    } } }
    """,
    new { input = $"{filter}" })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// Needs only the gift's id. The answer also names the sender and the price, so both can be shown
/// with the card.
/// </summary>
public sealed class RedeemTalentScoutGiftQuery(string giftId) : BackendMutation<RedeemTalentScoutGift>(
    "rewardTracks.redeemTalentScoutGift",
    $$"""
    mutation RewardTracks($input:TalentScoutRedeemGiftInput!) { rewardTracks { redeemTalentScoutGift(input:$input) {
      giftId card { {{Selection.Card}} } isTopDrop price { price currency } sender { username profilePictureUrl }
    } } }
    """,
    new { input = new { giftId } })
{
    public override bool IsQuiet => true;
}

/// <summary>
/// The filter is sent as the member's name, so CLAIMED goes out as "CLAIMED" and not as 0. Renaming
/// a member changes the request; renumbering doesn't.
/// </summary>
public enum GiftStatusFilter
{
    CLAIMED = 0,
    UNCLAIMED = 1,
    ANY = 2,
}

/// <summary>A card that the player has given away.</summary>
public sealed record Gift(
    string Id, string SenderUserId, bool Claimed, string? ReceiverUserId, [JsonProperty("receiverUsername")] string? ReceiverUsernameId,
    string? ReceiverProfilePictureUrl, TalentScoutCardData Card);

/// <summary>
/// Card is a CardData here, unlike in Gift, because the request selects Selection.Card.
/// </summary>
public sealed record RedeemTalentScoutGift(string GiftId, bool IsTopDrop, CardData Card, TalentScoutPrice Price, [JsonProperty("sender")] SenderData SenderData);
