namespace Velmora.Game.Backend;

/// <summary>Signs in with e-mail and password.</summary>
public sealed class GetAuthUserTokenQuery(string username, string password) : PlatformRequest<AccountTokens>("account/login/", new { username, password });
