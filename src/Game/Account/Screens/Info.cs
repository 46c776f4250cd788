namespace Velmora.Game.Account;

public enum LoginState
{
    Default = 0,

    /// <summary>For a new player: it shows the pack that waits for him.</summary>
    FreePack = 2,
}

/// <summary>How the sign-in screen presents itself. The stars' screen hands it on.</summary>
public sealed record Info(LoginState State);
