namespace Velmora.Game;

/// <summary>The outside sign-in services that this platform offers.</summary>
public interface IPlatformAuthenticationManager
{
    IReadOnlyList<IPlatformAuthenticator> Authenticators { get; }
}
