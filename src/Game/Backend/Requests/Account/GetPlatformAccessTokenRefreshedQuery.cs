namespace Velmora.Game;

public sealed class GetPlatformAccessTokenRefreshedQuery(string refresh) : PlatformRequest<AccountTokens>("account/login/refresh/", new { refresh });
