/*
 * Checks when GameNotificationsManager hands notifications to the platform, drops them or keeps
 * them for the next start, and also the format of its file and the hours of rest. Tests schedule
 * through the manager, publish ApplicationPause on the Bus for leaving (true) and returning
 * (false), and read from the nested Platform what it holds. The temporary folder outlives a
 * manager, so a second Start finds what the first one saved.
 */
using System.Globalization;

namespace Velmora.Tests;

public sealed class NotificationsManagerTests : IDisposable
{
    readonly DataFolder _folder = new(Directory.CreateTempSubdirectory("velmora-").FullName);
    readonly HandClock _clock = new();
    readonly Bus _bus = new();
    readonly Platform _platform = new();

    public void Dispose() => Directory.Delete(_folder.Path, recursive: true);

    /// <summary>"a" is an ordinary notification, "b" one that is marked to be scheduled again.</summary>
    [Theory]
    [InlineData(OperatingMode.NoQueue, "ab", "ab", "ab")]
    [InlineData(OperatingMode.Queue, "", "ab", "ab")]
    [InlineData(OperatingMode.ClearOnForegrounding, "ab", "", "")]
    [InlineData(OperatingMode.QueueAndClear, "", "", "")]
    [InlineData(OperatingMode.ClearOnForegrounding | OperatingMode.RescheduleAfterClearing, "ab", "b", "b")]
    [InlineData(OperatingMode.QueueClearAndReschedule, "", "", "b")]
    public async Task The_mode_decides_when_the_platform_has_what(OperatingMode mode, string atOnce, string afterReturn, string pendingAfterRestart)
    {
        var manager = await Start(mode);
        manager.ScheduleNotification(In(3600, "a"));
        manager.ScheduleNotification(In(7200, "b")).Reschedule = true;
        // With Queue the platform gets nothing while the game is in front; without it, everything
        // at once.
        Assert.Equal(atOnce, _platform.Titles);

        _bus.Publish(new ApplicationPause(true));
        Assert.Equal("ab", _platform.Titles);
        _bus.Publish(new ApplicationPause(false));
        // Clearing empties the platform on return. With RescheduleAfterClearing, "b" goes back at
        // once without a queue, but with one it only waits in the manager, so the platform is
        // empty and "b" still pending after the restart.
        Assert.Equal(afterReturn, _platform.Titles);

        // Both managers would use the same Bus and folder, so the first must be gone before the
        // second starts.
        manager.Dispose();
        Assert.Equal(pendingAfterRestart, string.Concat((await Start(mode)).PendingNotifications.Select(one => one.Notification.Title)));
    }

    [Fact]
    public async Task What_is_due_too_soon_is_dropped_and_the_rest_is_numbered_by_time()
    {
        var manager = await Start();
        List<string?> expired = [];
        manager.LocalNotificationExpired += one => expired.Add(one.Notification.Title);
        // The times are out of order on purpose of the check below: badge numbers must follow the
        // delivery time, not the order of scheduling.
        foreach (var (seconds, title) in new[] { (-1, "past"), (1, "soon"), (10_800, "c"), (3, "a"), (7200, "b") }) manager.ScheduleNotification(In(seconds, title));

        manager.Tick();
        // A return without a pause before it must not lose what still waits in the queue.
        _bus.Publish(new ApplicationPause(false));
        _bus.Publish(new ApplicationPause(true));

        // "soon" is missing on the platform as well, but is dropped without this event; three
        // seconds ahead is enough to stay.
        Assert.Equal(["past"], expired);
        // The earliest gets badge 1, while the platform receives the latest first.
        Assert.Equal(["c3", "b2", "a1"], _platform.Scheduled.Select(one => one.Title + one.BadgeNumber));
        // In sets no Id, so the manager has to give different ones.
        Assert.Equal(3, _platform.Scheduled.DistinctBy(one => one.Id).Count());
    }

    [Fact]
    public void The_file_has_its_format_and_a_cut_one_holds_nothing()
    {
        var file = _folder.File("saved");
        var serializer = new DefaultSerializer(file);
        // The second entry has no delivery time and is left out of the file. 258 ticks fill two
        // different bytes, so the order of bytes is fixed too.
        serializer.Serialize([new(new() { Id = 7, Title = "ä", Group = "g", Data = "d", DeliveryTime = new DateTime(258) }), new(new() { Title = "timeless" })]);

        Assert.Equal("01 01000000 01 07000000 02C3A4 00 00 0167 0164 00 0201000000000000".Replace(" ", ""), Convert.ToHexString(File.ReadAllBytes(file)));
        // Body and Subtitle were never set and come back as empty strings, not as null.
        Assert.Equal(new() { Id = 7, Title = "ä", Body = "", Subtitle = "", Group = "g", Data = "d", DeliveryTime = new DateTime(258) }, Assert.Single(serializer.Deserialize()));
        // Without its last three bytes the only entry is incomplete; reading then gives an empty
        // list instead of an exception.
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^3]);
        Assert.Empty(serializer.Deserialize());
    }

    /// <summary>
    /// Times from 08:00 until before 23:00 stay. Later ones move to 10:00 of the next day, even
    /// across the end of a month, and earlier ones to 10:00 of the same day.
    /// </summary>
    [Theory]
    [InlineData("2026-08-01 22:59", "2026-08-01 22:59")]
    [InlineData("2026-08-31 23:00", "2026-09-01 10:00")]
    [InlineData("2026-08-01 07:59", "2026-08-01 10:00")]
    [InlineData("2026-08-01 08:00", "2026-08-01 08:00")]
    public void Nobody_is_reminded_at_night(string due, string shown) => Assert.Equal(
        DateTime.Parse(shown, CultureInfo.InvariantCulture), LocalNotificationsService.CheckIfInWakeUpRange(DateTime.Parse(due, CultureInfo.InvariantCulture)));

    /// <summary>
    /// Counts from the local time of the HandClock; negative seconds give a moment already past.
    /// </summary>
    GameNotification In(int seconds, string title) => new() { Title = title, DeliveryTime = _clock.GetLocalNow().DateTime.AddSeconds(seconds) };

    async Task<GameNotificationsManager> Start(OperatingMode mode = OperatingMode.QueueClearAndReschedule)
    {
        var manager = new GameNotificationsManager(_platform, _folder, _clock, _bus) { Mode = mode };
        await manager.Initialize();
        return manager;
    }

    sealed class Platform : IGameNotificationsPlatform
    {
        public event Action<GameNotification>? NotificationReceived { add { } remove { } }

        public List<GameNotification> Scheduled { get; } = [];

        /// <summary>
        /// Sorted, so that the tests of the modes do not depend on the order of handing over.
        /// </summary>
        public string Titles => string.Concat(Scheduled.Select(one => one.Title).Order());

        public void ScheduleNotification(GameNotification notification)
        {
            notification.Scheduled = true;
            // Stores a copy, so that later changes to the manager's object do not alter what was
            // recorded.
            Scheduled.Add(notification with { });
        }

        public void CancelAllScheduledNotifications() => Scheduled.Clear();

        public Task RequestNotificationPermission() => Task.CompletedTask;

        public GameNotification? GetLastNotification() => null;

        public void RegisterChannel(GameNotificationChannel channel) { }

        public void DismissNotification(int id) { }

        public void DismissAllDisplayedNotifications() { }
    }
}
