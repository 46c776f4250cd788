/*
 * Lists friends and handles invitations: one player creates a code, another sends it back and gets
 * the inviter as a Friend.
 */
using Newtonsoft.Json;

namespace Velmora.Game.Backend;

public sealed class GetFriendsQuery() : BackendQuery<FriendList>("user", "query User { user { getFriends { username profilePictureUrl friendSince club { crestUrl } } } }");

/// <summary>Answers with the code of the player's invitation.</summary>
public sealed class CreateUserInvitationQuery() : BackendMutation<string>("user.createUserInvitation", "mutation User { user { createUserInvitation } }");

/// <summary>Answers with the player who has invited.</summary>
public sealed class AcceptInvitationQuery(string inviteCode) : BackendMutation<Friend>(
    "user.acceptInvitation",
    "mutation User($inviteCode: Uuid!) { user { acceptInvitation(inviteCode: $inviteCode) { profilePictureUrl username club { crestUrl } } } }",
    new { inviteCode });

public sealed class FriendList
{
    /// <summary>
    /// The query's path ends at user, so this name picks the list within it. A null from the server
    /// is ignored, and the empty list stays.
    /// </summary>
    [JsonProperty("getFriends", NullValueHandling = NullValueHandling.Ignore)]
    public List<Friend> Friends { get; set; } = [];
}

public sealed class Friend
{
    public string UserName { get; set; } = "";
    public string? ProfilePictureUrl { get; set; }
    /// <summary>
    /// Not selected when an invitation is accepted; there it keeps DateTime's default.
    /// </summary>
    public DateTime FriendSince { get; set; }
    public UserClub? Club { get; set; }
}
