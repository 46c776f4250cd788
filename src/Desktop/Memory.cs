using System.Runtime.InteropServices;

namespace Velmora.Desktop;

static class Memory
{
    const int MmapThreshold = -3, ArenaMax = -8;

    /// <summary>Linux keeps the memory of drawn pictures for the next one, and does so for each thread: 60 MB in all. Here large pieces go back at once.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out _)) return;
        mallopt(ArenaMax, 1);
        mallopt(MmapThreshold, 256 * 1024);
    }

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
