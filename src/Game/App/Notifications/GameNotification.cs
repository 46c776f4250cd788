namespace Velmora.Game.App;

/// <summary>A message that the desktop shows outside the game's window.</summary>
public sealed record GameNotification
{
    public int? Id { get; set; }
    public string? Title { get; set; }
    public string? Body { get; set; }
    public string? Subtitle { get; set; }

    /// <summary>A link that says what it is about.</summary>
    public string? Data { get; set; }

    /// <summary>The id of its channel.</summary>
    public string? Group { get; set; }

    public int? BadgeNumber { get; set; }

    /// <summary>By the local clock; none is at once.</summary>
    public DateTime? DeliveryTime { get; set; }

    /// <summary>The platform has it.</summary>
    public bool Scheduled { get; set; }

    public string? SmallIcon { get; set; }
    public string? LargeIcon { get; set; }
}

public sealed class PendingNotification(GameNotification notification)
{
    public GameNotification Notification => notification;

    /// <summary>It is scheduled again when the game's return has cancelled all.</summary>
    public bool Reschedule { get; set; }
}
