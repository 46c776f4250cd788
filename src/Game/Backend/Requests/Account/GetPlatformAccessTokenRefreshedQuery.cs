/*
 * Trades a refresh token for the tokens of an account.
 */
namespace Velmora.Game.Backend;

public sealed class GetPlatformAccessTokenRefreshedQuery(string refresh) : PlatformRequest<AccountTokens>("account/login/refresh/", new { refresh });
