/*
 * Both greetings ask the announcement service and answer false when an announcement takes the
 * player away from home.
 */
using Velmora.Game.Framework;

namespace Velmora.Game.Home;

/// <summary>A maintenance goes before everything else.</summary>
public sealed class MaintenanceGreeting(AnnouncementService announcements) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit)
    {
        if (visit.IsNewcomer) return true;
        var notice = await announcements.ShowPopupIfNeeded("Home", maintenanceOnly: true, visit.Left);
        visit.HasReadNotice = notice.PopupType != EPopupType.None;
        // A notice that leads to ServerMaintenance gives false; no notice, or a change to
        // MainMenu, gives true.
        return notice is not { IsChangingGameState: true, NewGameState: not EGameState.MainMenu };
    }
}

public sealed class MessageGreeting(AnnouncementService announcements) : IHomeGreeting
{
    public async Task<bool> Greet(HomeVisit visit) => !visit.IsFreeForNews || !await announcements.LeadElsewhere("Home", visit.Left);
}
