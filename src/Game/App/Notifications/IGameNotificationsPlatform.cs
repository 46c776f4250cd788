namespace Velmora.Game.App;

/// <summary>Keeps notifications until they are due, and shows them.</summary>
public interface IGameNotificationsPlatform
{
    event Action<GameNotification>? NotificationReceived;

    void RegisterChannel(GameNotificationChannel channel);

    Task RequestNotificationPermission();

    /// <summary>It takes the place of one with the same id. Later changes to it don't count.</summary>
    void ScheduleNotification(GameNotification notification);

    void CancelAllScheduledNotifications();

    void DismissNotification(int id);

    void DismissAllDisplayedNotifications();

    /// <summary>The one that the player has pressed, once.</summary>
    GameNotification? GetLastNotification();
}
