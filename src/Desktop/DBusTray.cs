/*
 * Shows the game's notifications on a Linux desktop over the session bus, and reports presses on
 * them by the game's own ids. The first Show connects and listens for presses; each answer brings
 * the desktop's number, which _shown ties to the game's id for Dismiss and OnAction. When anything
 * in Show fails, the connection is dropped, the log takes the notification, and the next Show
 * connects again.
 */
using System.Security;
using Tmds.DBus.Protocol;
using Velmora.Engine;
using Velmora.Game.App;

namespace Velmora.Desktop;

/// <summary>The notifications of a Linux desktop. Where none answers, they go to the log.</summary>
sealed class DBusTray(string? address) : INotificationTray, IDisposable
{
    const string Service = "org.freedesktop.Notifications", Path = "/org/freedesktop/Notifications";
    const byte Low = 0, Normal = 1, Critical = 2;
    const int DesktopsOwnTimeout = -1;

    /// <summary>
    /// Holds for connecting and for the call separately, so Show may wait twice as long.
    /// </summary>
    static readonly TimeSpan Limit = TimeSpan.FromSeconds(5);

    /// <summary>The game's id for each of the desktop's.</summary>
    readonly Dictionary<uint, int> _shown = [];

    /// <summary>
    /// The task is kept, not its result, so that calls during the connecting share one connection.
    /// Null means that the next Show has to connect.
    /// </summary>
    Task<DBusConnection>? _bus;

    public event Action<int>? Pressed;

    public async Task<bool> Show(GameNotification notification, GameNotificationChannel channel)
    {
        try
        {
            var bus = await (_bus ??= Connect()).WaitAsync(Limit);
            // Notifications without an id are all kept under 0, so Dismiss(0) closes every one of
            // them.
            _shown[await bus.CallMethodAsync(Notify(bus, notification, channel), ReadId).WaitAsync(Limit)] = notification.Id ?? 0;
            return true;
        }
        catch (Exception failure)
        {
            // Also forgets a failed attempt to connect, which later calls would otherwise await
            // again.
            Dispose();
            EngineLog.Log($"The desktop shows no notifications: {failure.Message}");
            return await new LogTray().Show(notification, channel);
        }
    }

    public void Dismiss(int id)
    {
        // A Dictionary allows removal while it is being enumerated, but no adding.
        foreach (var (number, _) in _shown.Where(shown => shown.Value == id))
        {
            _shown.Remove(number);
            if (_bus is { IsCompletedSuccessfully: true, Result: var bus }) bus.TrySendMessage(Close(bus, number));
        }
    }

    /// <summary>The next notification connects anew.</summary>
    public void Dispose()
    {
        if (_bus is { IsCompletedSuccessfully: true, Result: var bus }) bus.Dispose();
        _bus = null;
    }

    async Task<DBusConnection> Connect()
    {
        var bus = new DBusConnection(address ?? throw new InvalidOperationException("There is no session bus."));
        await bus.ConnectAsync();
        var presses = new MatchRule { Type = MessageType.Signal, Interface = Service, Path = Path, Member = "ActionInvoked" };
        // Listening begins before the connection is handed out, so it is in place before the first
        // notification is sent.
        await bus.AddMatchAsync(presses, ReadId, OnAction, emitOnCapturedContext: true, ObserverFlags.None);
        return bus;
    }

    void OnAction(Notification<uint> action)
    {
        // The signal may concern another program's notification; only numbers in _shown count.
        if (action.HasValue && _shown.TryGetValue(action.Value, out var id)) Pressed?.Invoke(id);
    }

    /// <summary>
    /// Fits both the answer to Notify and the ActionInvoked signal, as both begin with the
    /// notification's number.
    /// </summary>
    static uint ReadId(Message message, object? state) => message.GetBodyReader().ReadUInt32();

    static MessageBuffer Notify(DBusConnection bus, GameNotification notification, GameNotificationChannel channel)
    {
        using var writer = bus.GetMessageWriter();
        // The writes below must keep to the order and types of this signature.
        writer.WriteMethodCallHeader(destination: Service, path: Path, @interface: Service, member: "Notify", signature: "susssasa{sv}i");
        writer.WriteString("Velmora");
        writer.WriteUInt32(0);
        writer.WriteString(notification.LargeIcon ?? notification.SmallIcon ?? "");
        writer.WriteString(notification.Title ?? "");
        // the body is read as markup
        writer.WriteString(SecurityElement.Escape(notification.Body ?? ""));
        writer.WriteArray(new[] { "default", Terms.Get("LoginMenu/BTN/LetsPlay") });
        writer.WriteDictionary(new Dictionary<string, VariantValue>
        {
            ["urgency"] = VariantValue.Byte(channel.HighPriority ? Critical : channel.Style == NotificationStyle.None ? Low : Normal),
            ["suppress-sound"] = VariantValue.Bool(channel.Style < NotificationStyle.Default),
        });
        writer.WriteInt32(DesktopsOwnTimeout);
        return writer.CreateMessage();
    }

    static MessageBuffer Close(DBusConnection bus, uint number)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(destination: Service, path: Path, @interface: Service, member: "CloseNotification", signature: "u", flags: MessageFlags.NoReplyExpected);
        writer.WriteUInt32(number);
        return writer.CreateMessage();
    }
}
