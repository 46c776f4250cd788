namespace Velmora.Game;

/// <summary>Lets the player prove with an outside account who he is.</summary>
public interface IPlatformAuthenticator
{
    /// <summary>The name under which a sign-in with this service is stored.</summary>
    string Connection { get; }

    /// <summary>Where the account server takes the proof, such as "account/auth/google/".</summary>
    string AccountPath { get; }

    /// <summary>What the account server asks for, or nothing when the player did not sign in. A silent attempt shows him nothing.</summary>
    Task<object?> AuthenticateAsync(bool isSilent);

    void SignOut();
}
