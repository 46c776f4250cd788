using Material.Icons;

namespace Velmora.Game.App;

/// <summary>The numbers are stored.</summary>
public enum PermissionStatus
{
    NotRequested = 0,
    Allowed = 1,
    Denied = 2,
    DeniedDontAskAgain = 3,
    NotificationsBlockedForApp = 4,
}

/// <summary>Whether the player wants notifications. Who has said no twice isn't asked again.</summary>
public sealed class NotificationPermission(PreferenceStore preferences, NativeDialog dialogs, GameOptions options)
{
    /// <summary>It belongs to the machine, not to who is signed in.</summary>
    public const string StoredKey = "NOTIFICATION_PERMISSION";

    Task _question = Task.CompletedTask;

    public PermissionStatus Status => options.Tray.IsBlocked ? PermissionStatus.NotificationsBlockedForApp : (PermissionStatus)preferences.GetInt(StoredKey);

    public bool IsGranted => Status == PermissionStatus.Allowed;

    /// <summary>All who ask at the same time share one question.</summary>
    public Task Request()
    {
        if (_question.IsCompleted && Status is PermissionStatus.NotRequested or PermissionStatus.Denied) _question = Ask();
        return _question;
    }

    async Task Ask()
    {
        var isLast = Status == PermissionStatus.Denied;
        var isAllowed = await dialogs.OfferAsync(
            Terms.Get("LocalNotifications/Permission_Title"), Terms.Get("LocalNotifications/Permission_Desc"),
            Terms.Get("LocalNotifications/BTN/Allow"), Terms.Get(isLast ? "LocalNotifications/BTN/Never" : "Common/NotNow"), icon: MaterialIconKind.BellRing);
        preferences.Set(StoredKey, (int)(isAllowed ? PermissionStatus.Allowed : isLast ? PermissionStatus.DeniedDontAskAgain : PermissionStatus.Denied));
    }
}
