/*
 * Schedules two reminders whenever the game goes to the background, and asks for the permission at
 * chosen moments. Initialize opens the channel, attaches the handlers and sets IsInitialized;
 * until then SendNotification drops what it is given. ClaimDailyReward and
 * NewSeasonPlayedValidation both end in AskPermission, which forces Initialize unless the
 * permission is firmly denied or blocked. The notification that the player pressed is looked up at
 * the end of Initialize and again each time the game gains focus.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Home;

/// <summary>Reminds a player who has left the game minimised for half a day, and for a whole one. At a few good moments it asks whether he wants that.</summary>
public sealed class LocalNotificationsService(
    GameNotificationsManager manager, PushNotificationsService push, NotificationPermission permission, LocalNotificationsConfig config,
    PreferenceStore preferences, TimeProvider clock, Bus bus) : IDisposable
{
    public const string ChannelId = "game_channel0";

    const string SeenDailyReward = "PLAYER_PREFS_SEEN_DAILY_REWARD";
    /// <summary>
    /// A delivery at 23:15 moves to 10:00 the next day, and one at 01:30 to 10:00 the same day.
    /// From 08:00 to 22:59 the time stays as it is.
    /// </summary>
    const int SleepHour = 23, WakeUpHour = 8, MorningHour = 10;
    const int MinimalPlayedSeason = 5, RecurrentPlayedSeason = 30;

    IDisposable? _focus;

    public LocalNotificationsConfig Config => config;

    public bool IsInitialized { get; private set; }

    /// <summary>Nobody is reminded at night.</summary>
    public static DateTime CheckIfInWakeUpRange(DateTime time) => time.Hour switch
    {
        >= SleepHour => time.Date.AddDays(1).AddHours(MorningHour),
        < WakeUpHour => time.Date.AddHours(MorningHour),
        _ => time,
    };

    /// <param name="forced">Asks for the permission where it is missing.</param>
    public async Task Initialize(bool forced)
    {
        // Once the manager is initialised, a further call returns here and doesn't attach the
        // handlers below a second time. Unforced, it goes on only with a permission that is
        // already granted.
        if (manager.Initialized || !permission.IsGranted && !forced) return;
        await manager.Initialize(new GameNotificationChannel(ChannelId, "Default Game Channel", "Generic notifications"));
        manager.LocalNotificationDelivered += OnDelivered;
        manager.OnPreBackground += ScheduleReminders;
        _focus = bus.Subscribe<ApplicationFocus>(OnApplicationFocus);
        manager.DismissAllNotifications();
        IsInitialized = true;
        TryProcessLastLocalNotification();
    }

    public void NewSeasonPlayedValidation(int playedSeasons)
    {
        // Passes at 5 seasons, then at 30, 60, 90 and so on.
        if (playedSeasons == MinimalPlayedSeason || playedSeasons % RecurrentPlayedSeason == 0) AskPermission();
    }

    /// <summary>Asks at the first free gems after the tutorial.</summary>
    public void ClaimDailyReward()
    {
        if (preferences.GetInt(PlayerManager.FtueCompletedKey) != 1 || preferences.GetInt(SeenDailyReward) == 1) return;
        // Stored before the question, so the player is asked here once, whatever he answers.
        preferences.Set(SeenDailyReward, 1);
        AskPermission();
    }

    /// <summary>It waits until the game is minimised. Nothing is sent before the player has been asked.</summary>
    public void SendReminder(LocalNotificationInfo reminder, DateTime deliveryTime)
    {
        // A time that has already passed is dropped, not sent at once.
        if (deliveryTime < clock.GetLocalNow().DateTime) return;
        SendNotification(
            Terms.Get(reminder.Title), Terms.Get(reminder.Desc), deliveryTime, data: reminder.CustomData, smallIcon: reminder.SmallIconPath, largeIcon: reminder.LargeIconPath);
    }

    public void SendNotification(
        string title, string body, DateTime deliveryTime, int? badgeNumber = null, string? data = null, bool reschedule = false,
        string? channelId = null, string? smallIcon = null, string? largeIcon = null)
    {
        if (!IsInitialized) return;
        var notification = new GameNotification
        {
            Title = title,
            Body = body,
            Group = string.IsNullOrEmpty(channelId) ? ChannelId : channelId,
            DeliveryTime = deliveryTime,
            SmallIcon = smallIcon,
            LargeIcon = largeIcon,
            Data = data,
            BadgeNumber = badgeNumber,
        };
        manager.ScheduleNotification(notification).Reschedule = reschedule;
    }

    public void Dispose()
    {
        // Null when Initialize never got as far as subscribing. Taking off a handler that was
        // never attached does nothing.
        _focus?.Dispose();
        manager.LocalNotificationDelivered -= OnDelivered;
        manager.OnPreBackground -= ScheduleReminders;
    }

    void AskPermission()
    {
        push.AskPermission();
        if (permission.Status is not (PermissionStatus.DeniedDontAskAgain or PermissionStatus.NotificationsBlockedForApp)) Detached.Run(() => Initialize(forced: true));
    }

    void ScheduleReminders()
    {
        var now = clock.GetLocalNow().DateTime;
        // Minimised at 13:30, the game would send this one at 01:30, so it moves to 10:00 that
        // morning; the 24-hour one stays at 13:30 the next day.
        SendReminder(config.H12Inactive, CheckIfInWakeUpRange(now.AddHours(12)));
        SendReminder(config.H24Inactive, CheckIfInWakeUpRange(now.AddHours(24)));
    }

    void OnDelivered(PendingNotification delivered) => bus.Publish(new NotificationSentAnalyticEvent());

    void OnApplicationFocus(ApplicationFocus focus)
    {
        if (focus.IsFocused) TryProcessLastLocalNotification();
    }

    /// <summary>The player finds the game where he left it: a link could lead him out of a match.</summary>
    void TryProcessLastLocalNotification()
    {
        if (manager.GetLastNotification() is not { } pressed) return;
        bus.Publish(new NotificationOpenedAnalyticEvent(pressed.Title, pressed.Body));
        // With a link the notification has been reported and nothing more happens; the link isn't
        // followed. Without one the error is logged, and the notification is dismissed if it has
        // an id.
        if (!string.IsNullOrEmpty(pressed.Data)) return;
        TinyLog.Error("LocalNotificationsUtils :: TryProcessLastLocalNotificationAsync ERROR : notification has no data, dismissing!");
        if (pressed.Id is { } id) manager.DismissNotification(id);
    }
}
