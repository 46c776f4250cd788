/*
 * Keeps the screen awake while the game asks for it: over the session bus on Linux, through the
 * window's toolkit elsewhere. On Linux the open connection is itself the hold, so the caller must
 * keep the result and dispose of it to let the screen sleep again.
 */
using Avalonia.Controls;
using Tmds.DBus.Protocol;
using Velmora.Engine;

namespace Velmora.Desktop;

static class ScreenSaver
{
    const string Service = "org.freedesktop.ScreenSaver";
    const string Reason = "The game is being watched";

    /// <summary>Holds it back until the result is disposed. Gives nothing where the desktop has no way for that.</summary>
    public static async Task<IDisposable?> Inhibit(TopLevel window) =>
        OperatingSystem.IsLinux() ? await InhibitOverDBus() : await window.RequestPlatformInhibition(PlatformInhibitionType.AppSleep, Reason);

    /// <summary>The desktop lifts the request when its connection closes.</summary>
    static async Task<IDisposable?> InhibitOverDBus()
    {
        DBusConnection? bus = null;
        try
        {
            bus = new DBusConnection(DBusAddress.Session ?? throw new InvalidOperationException("There is no session bus."));
            await bus.ConnectAsync();
            // The answer isn't read, since the request is lifted by closing the connection. The
            // limit covers this call, not the connecting before it.
            await bus.CallMethodAsync(Request(bus)).WaitAsync(TimeSpan.FromSeconds(5));
            return bus;
        }
        catch (Exception failure)
        {
            // Null if there was no address to connect to.
            bus?.Dispose();
            EngineLog.Log($"The screen can't be kept awake: {failure.Message}");
            return null;
        }
    }

    static MessageBuffer Request(DBusConnection bus)
    {
        using var writer = bus.GetMessageWriter();
        writer.WriteMethodCallHeader(destination: Service, path: "/org/freedesktop/ScreenSaver", @interface: Service, member: "Inhibit", signature: "ss");
        writer.WriteString("Velmora");
        writer.WriteString(Reason);
        return writer.CreateMessage();
    }
}
