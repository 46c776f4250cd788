using Velmora.Game.Backend;

namespace Velmora.Game.Account;

/// <summary>On a desktop the game's own server vouches, through the browser.</summary>
public sealed class DesktopAuthenticationManager(BrowserSession session, QueryManager queries) : IPlatformAuthenticationManager
{
    public IAccountAuthenticator? AccountAuthenticator { get; } = new BrowserAccountAuthenticator(session, queries);
    public IGamesPlatformAuthenticator? GamesPlatformAuthenticator { get; } = new BrowserGamesAuthenticator(session, queries);
    public IDeviceMakerAuthenticator? DeviceMakerAuthenticator => null;
    public ISocialNetworkAuthenticator? SocialNetworkAuthenticator => null;
}
