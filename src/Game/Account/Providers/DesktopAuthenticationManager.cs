/*
 * Builds both authenticators on one BrowserSession, so they share its stored token and its last
 * failure, and a SignOut ends it for both. The other two providers are null, for which
 * ProviderSignIn finds no proof.
 */
namespace Velmora.Game.Account;

/// <summary>On a desktop the game's own server vouches, through the browser.</summary>
public sealed class DesktopAuthenticationManager(BrowserSession session) : IPlatformAuthenticationManager
{
    public IAccountAuthenticator? AccountAuthenticator { get; } = new BrowserAccountAuthenticator(session);
    public IGamesPlatformAuthenticator? GamesPlatformAuthenticator { get; } = new BrowserGamesAuthenticator(session);
    public IDeviceMakerAuthenticator? DeviceMakerAuthenticator => null;
    public ISocialNetworkAuthenticator? SocialNetworkAuthenticator => null;

    public string? TakeFailure() => session.TakeFailure();
}
