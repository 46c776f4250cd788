namespace Velmora.Game.Account;

/// <summary>The ways of signing in, as they are stored. Never change one, not even its spelling.</summary>
public static class Connections
{
    public const string Email = "VELMORA_PLATFORM";
    public const string Guest = "IS_GUEST";
    public const string Browser = "GOOLGE_PLATFORM";
    public const string GamesPlatform = "GOOLGE_PLAY_PLATFORM";
    public const string DeviceMaker = "APPLE_PLATFORM";
    public const string DeviceMakerGames = "APPLE_GAME_CENTER";
    public const string SocialNetwork = "FACEBOOK_PLATFORM";

    /// <summary>What the records call a provider that can have a button.</summary>
    public static string? AuthMethod(string connection) => connection switch
    {
        Browser => "google",
        DeviceMaker => "apple",
        SocialNetwork => "facebook",
        _ => null,
    };
}
