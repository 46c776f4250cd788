using System.ComponentModel;
using System.Diagnostics;

namespace Velmora.Desktop;

/// <summary>The window's own launcher reports success even where there is no browser, and the player would never be offered the address.</summary>
static class LinuxBrowser
{
    /// <summary>An opener that fails does so at once. One that works may run as long as the browser.</summary>
    static readonly TimeSpan TimeToFail = TimeSpan.FromSeconds(1);

    public static Task<bool> Open(Uri page) => Task.Run(() =>
    {
        try
        {
            using var opener = Process.Start("xdg-open", [page.AbsoluteUri]);
            return !opener.WaitForExit(TimeToFail) || opener.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    });
}
