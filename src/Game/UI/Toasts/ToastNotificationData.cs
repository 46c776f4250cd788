using Velmora.Game.App;

namespace Velmora.Game.UI;

/// <summary>A short message that comes over the present screen and leaves by itself or when it is pressed.</summary>
/// <param name="Term">The message. Its place <c>{[PARAM_VALUE]}</c> takes <paramref name="Data"/>.</param>
/// <param name="Delay">Seconds until it leaves; with 0 it stays until it is pressed or removed.</param>
public sealed record ToastNotificationData(
    ToastNotificationType Type,
    string Term,
    ToastContentType ContentType = ToastContentType.Generic,
    float Delay = GameConstants.ToastNotifications.DEFAULT_EXPIRATION_DELAY,
    object? Data = null);

public enum ToastNotificationType
{
    Info = 0,
    Warning = 1,
    Error = 2,
    DisclaimerAlert = 3,
    DailyDealAlert = 4,
    ReplaceCard = 5,
    LeaderboardEvent = 6,
}

/// <summary>The part of the screen where a toast stands.</summary>
public enum ToastContentType
{
    Generic = 0,
    Disclaimer = 1,
    DailyDeal = 2,
}
