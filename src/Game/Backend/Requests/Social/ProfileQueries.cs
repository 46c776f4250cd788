/*
 * Reads player profiles, singly or in batches, and changes them by a like or by pinning cards.
 * Both reading queries insert ProfileSelection.Profile and are read as PlayerProfile, so a profile
 * has the same fields whichever way it came.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

public sealed class GetUserProfileQuery(string userId) : BackendQuery<PlayerProfile>(
    "social.getPlayerProfile", $$"""query Social ($userId: Uuid!) { social { getPlayerProfile(userId: $userId) { {{ProfileSelection.Profile}} } } }""", new { userId });

/// <param name="cursor">0, or what the page before has named.</param>
public sealed class GetUserProfileBatchQuery(int cursor) : BackendQuery<UserProfileBatch>(
    "social.getSocialProfileBatch",
    $$"""query Social ($cursor: Int!) { social { getSocialProfileBatch(cursor: $cursor) { previousCursor nextCursor profiles { {{ProfileSelection.Profile}} } } } }""",
    new { cursor });

/// <summary>
/// The mutation selects no fields of the result, and the answer is left untyped as object.
/// </summary>
public sealed class LikeUserQuery(string likedUserId) : BackendMutation<object>(
    "social.likeUserProfile", "mutation Social($likedUserId: Uuid!) { social { likeUserProfile(likedUserId: $likedUserId) } }", new { likedUserId });

/// <param name="userCardIds">All that the profile shows, in their order.</param>
public sealed class SetUserProfileCardsQuery(IReadOnlyList<string> userCardIds) : BackendMutation<string>(
    "social.pinCardsToProfile", "mutation Social($userCardIds: [Uuid!]!) { social { pinCardsToProfile(userCardIds: $userCardIds) } }", new { userCardIds });

public sealed class UserProfileBatch
{
    /// <summary>
    /// Goes into the next GetUserProfileBatchQuery as its cursor. Since 0 is the first batch,
    /// sending 0 again starts from the beginning.
    /// </summary>
    public int NextCursor { get; set; }

    [JsonProperty("profiles")]
    public List<PlayerProfile>? PlayerProfiles { get; set; }
}

/// <summary>
/// Shared by both profile queries, which supply the surrounding braces.
/// </summary>
static class ProfileSelection
{
    /// <summary>
    /// For topCards the overall rating stands on the card itself, beside proRataStats; in
    /// ShopSelection.Card it is inside proRataStats.
    /// </summary>
    public const string Profile = $$"""
        userId username profilePictureUrl cardCount completedSetsCount likesReceivedCount isLikedByMe
        clubProgression { level id supportersCount }
        club { {{Selection.Club}} }
        topCards {
          userCardId cardName description imageHash edition template rarity overallRating serialNumber primaryPitchArea secondaryPitchAreas
          skills { level }
          player { id position firstName lastName birthDate country countryCode leagueCountry gender }
          headshotSource { baseUrl hash }
          proRataStats { attack defense pressing possession }
          boostStats { attack defense pressing possession overallRating }
        }
        """;
}
