using Newtonsoft.Json;

namespace Velmora.Game.Backend;

/// <summary>
/// Exchanges an account's token for the game token of its player. An account without a player takes over the guest, if one is named;
/// his own game token proves that he agrees.
/// </summary>
public sealed class GetAuthUserTokenFromPlatformTokenQuery(string token, string userLanguage, Guest? guest, bool isGuest = false, string pushToken = "")
    : BackendMutation<UserPlatformAuthResponseData>(
    "user.authenticate",
    """
    mutation User($token: String!, $userLanguage: String, $guestUserId: Uuid, $isGuest: Boolean,
      $deviceToken: String, $deviceTokenType: DeviceTokenType, $deviceType: DeviceTypeGraphQL) { user {
      authenticate(token: $token, userLanguage: $userLanguage, guestUserId: $guestUserId, isGuest: $isGuest,
        deviceToken: $deviceToken, deviceTokenType: $deviceTokenType, deviceType: $deviceType) { token otherClub }
    } }
    """,
    new
    {
        token,
        userLanguage,
        guestUserId = guest?.UserId,
        isGuest = isGuest && guest == null,
        deviceToken = pushToken == "" ? null : pushToken,
        deviceTokenType = pushToken == "" ? null : "FCM",
        deviceType = pushToken == "" && guest != null ? null : "GOOGLE",
    })
{
    public override bool NeedsPlayer => false;

    public override bool IsQuiet => true;

    public override IReadOnlyDictionary<string, string> Headers { get; } =
        guest == null ? new Dictionary<string, string>() : new() { ["X-Velmora-Guest-Token"] = guest.GameToken };
}

public sealed record Guest(string UserId, string GameToken);

/// <summary>The game's own token, given for a token of the account server.</summary>
public sealed class UserPlatformAuthResponseData
{
    [JsonProperty("token")]
    public string AuthUserToken { get; set; } = "";

    /// <summary>The account's own club, when it did not take over the guest who was named.</summary>
    public string? OtherClub { get; set; }
}
