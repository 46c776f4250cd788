namespace Velmora.Game.App;

public enum NotificationStyle
{
    None = 0,
    NoSound = 2,
    Default = 3,
    Popup = 4,
}

/// <summary>A kind of notification, and how loudly it comes.</summary>
public readonly record struct GameNotificationChannel(string Id, string Name, string Description, NotificationStyle Style = NotificationStyle.Popup, bool HighPriority = false);
