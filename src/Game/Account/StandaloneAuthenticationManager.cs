namespace Velmora.Game;

/// <summary>A desktop has none of them: guests and e-mail remain.</summary>
public sealed class StandaloneAuthenticationManager : IPlatformAuthenticationManager
{
    public IReadOnlyList<IPlatformAuthenticator> Authenticators => [];
}
