namespace Velmora.Game.App;

/// <summary>Where the player's desktop shows notifications.</summary>
public interface INotificationTray
{
    /// <summary>The player has pressed the notification with this id.</summary>
    event Action<int>? Pressed;

    /// <summary>The game may show nothing here, whatever the player would allow.</summary>
    bool IsBlocked => false;

    /// <summary>False when it can't be shown.</summary>
    Task<bool> Show(GameNotification notification, GameNotificationChannel channel);

    void Dismiss(int id);
}

/// <summary>For desktops whose notifications the game can't reach.</summary>
public sealed class LogTray : INotificationTray
{
    public event Action<int>? Pressed { add { } remove { } }

    public Task<bool> Show(GameNotification notification, GameNotificationChannel channel)
    {
        EngineLog.Log($"Notification: {notification.Title}: {notification.Body}");
        return Task.FromResult(false);
    }

    public void Dismiss(int id)
    {
    }
}
