namespace Velmora.Game.Account;

/// <summary>The ways of signing in, as they are stored. Never change one.</summary>
public static class Connections
{
    public const string Email = "VELMORA_PLATFORM";
    public const string Guest = "IS_GUEST";
}
