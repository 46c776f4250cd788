namespace Velmora.Game.Framework;

/// <summary>The layers on which views are shown. <see cref="ViewTable"/> has the order in which they are drawn, not these numbers.</summary>
public enum EViewLayer
{
    Background = 0,
    Foreground = 1,
    Overlay = 2,
    TopBar = 3,
    Popup = 4,
    Loading = 5,
    Ftue = 6,
    DailyDrillsToastNotification = 7,
    Notification = 8,
    TabBar = 9,
    PreLoader = 10,
    Login = 11,
    Scoreboard = 12,
    Inspector = 13,
    SquadBuilding = 14,
    DailyRewards = 15,
    Leaderboard = 16,
    PickOneBundle = 17,
    Swaps = 18,
    PackOpeningSummary = 19,
    Rewards = 20,
    TalentScoutToast = 21,
    FtuePopup = 22,
}
