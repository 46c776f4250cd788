using System.ComponentModel;
using Velmora.Game.Home;

namespace Velmora.Game.DevTools;

/// <summary>Like every reminder, these come only when they are allowed and the game is minimised.</summary>
public sealed class LocalNotificationCheats(LocalNotificationsService reminders, TimeProvider clock)
{
    DateTime Soon => clock.GetLocalNow().DateTime.AddSeconds(10);

    [Category("Local Notif")]
    public void Send12HourInactive() => reminders.SendReminder(reminders.Config.H12Inactive, Soon);

    [Category("Local Notif")]
    public void Send24HourInactive() => reminders.SendReminder(reminders.Config.H24Inactive, Soon);
}
