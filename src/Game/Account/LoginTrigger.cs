namespace Velmora.Game.Account;

/// <summary>Why the sign-in screen is shown.</summary>
public enum LoginTrigger
{
    Default = 0,
    FtueNewUserFlow = 1,
    ExistingUserFlow = 2,
    SettingLogin = 3,
    SettingLogout = 4,
    PickYourStarFlow = 5,
}
