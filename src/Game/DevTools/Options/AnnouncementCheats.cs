/*
 * Puts one action on the panel, which has the announcement service clear its viewed popups.
 */
using System.ComponentModel;
using Velmora.Game.Home;

namespace Velmora.Game.DevTools;

public sealed class AnnouncementCheats(AnnouncementService announcements)
{
    [Category("In-App Notif")]
    public void ClearViewedPopups() => announcements.ClearViewedPopups();
}
