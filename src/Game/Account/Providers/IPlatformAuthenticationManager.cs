using Velmora.Game.Backend;

namespace Velmora.Game.Account;

/// <summary>Those who can vouch for a player on this platform. A failure of theirs is a value: nothing.</summary>
public interface IPlatformAuthenticationManager
{
    IAccountAuthenticator? AccountAuthenticator { get; }
    IGamesPlatformAuthenticator? GamesPlatformAuthenticator { get; }
    IDeviceMakerAuthenticator? DeviceMakerAuthenticator { get; }
    ISocialNetworkAuthenticator? SocialNetworkAuthenticator { get; }

    /// <summary>Why the provider couldn't be reached at the last try, once. Nothing when it has answered.</summary>
    string? TakeFailure();
}

public interface IAccountAuthenticator
{
    Task<ProviderProfile?> AuthenticateAsync(bool isSilent);

    void SignOut();
}

/// <summary>Whether the player may be asked to sign in.</summary>
public enum SignInInteractivity
{
    NoPrompt,
    CanPromptAlways,
    CanPromptOnce,
}

public interface IGamesPlatformAuthenticator
{
    Task<bool> AuthenticateAsync(SignInInteractivity interactivity);

    /// <summary>Good for one sign-in. Nothing until somebody is authenticated.</summary>
    string? RequestServerAuthCode();
}

/// <param name="Email">Told only at the account's first sign-in.</param>
public sealed record DeviceMakerCredential(string IdentityToken, string UserId, string? Email);

public interface IDeviceMakerAuthenticator
{
    Task<DeviceMakerCredential?> AuthenticateAsync(bool isSilent);
}

public interface ISocialNetworkAuthenticator
{
    Task<object?> GetUserData(bool isSilent, int pictureWidth, int pictureHeight);
}
