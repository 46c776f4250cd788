using System.Runtime.InteropServices;

namespace Velmora.Desktop;

static class SessionBus
{
    const string Address = "DBUS_SESSION_BUS_ADDRESS";

    static bool CanBeFound =>
        Environment.GetEnvironmentVariable(Address) is { Length: > 0 }
        || File.Exists(Path.Join(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR"), "bus"))
        || (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':').Any(folder => File.Exists(Path.Join(folder, "dbus-launch")));

    /// <summary>
    /// Where there is no bus, and nothing that could start one, the window's library would still try to, again for each question. The copies
    /// of this process that it makes for that hold up the start by a fifth of a second. Call it before there are other threads.
    /// </summary>
    public static void DontStartOne()
    {
        if (OperatingSystem.IsLinux() && !CanBeFound) setenv(Address, "unix:path=/nonexistent", 1);
    }

    // the runtime keeps its own variables, and C libraries don't see them
    [DllImport("libc")]
    static extern int setenv(string name, string value, int overwrite);
}
