/*
 * Turns a sign-in proof from an outside provider into AccountTokens. The classes here only pick a
 * path and a body; PlatformRequest joins that path to the platform address, writes the body as
 * JSON, and lets the request go out quietly and without a player.
 */
namespace Velmora.Game.Backend;

// Each exchanges a provider's proof for the tokens of an account.

public sealed class GetAccountAccessTokenRequest(ProviderProfile payload) : PlatformRequest<AccountTokens>("account/auth/google/", payload);

/// <summary>
/// The anonymous type's member names give the body its keys, so renaming auth_code changes what is
/// sent.
/// </summary>
public sealed class GetGamesPlatformAccessTokenRequest(string authCode)
    : PlatformRequest<AccountTokens>("account/auth/games/google_play_games/", new { auth_code = authCode });

public sealed class GetSocialNetworkAccessTokenRequest(object payload) : PlatformRequest<AccountTokens>("account/auth/facebook/", payload);

/// <param name="email">Known only at an account's first sign-in.</param>
public sealed class GetDeviceMakerAccessTokenRequest(string authCode, string socialId, string audience, string? email) : PlatformRequest<AccountTokens>(
    string.IsNullOrWhiteSpace(email) ? "account/auth/apple/byid/" : "account/auth/apple/", new { token = authCode, social_id = socialId, audience, email });

/// <summary>
/// The signature, salt and timestamp belong to one proof, so take them from the same provider call.
/// </summary>
public sealed class GetDeviceMakerGamesAccessTokenRequest(
    string publicKeyUrl, string signature, string salt, string timestamp, string teamPlayerId, string bundleId, string displayName) : PlatformRequest<AccountTokens>(
    "account/auth/games/apple_game_center/",
    new { public_key_url = publicKeyUrl, signature, salt, timestamp, team_player_id = teamPlayerId, bundle_id = bundleId, display_name = displayName });
