using System.Runtime.InteropServices;

namespace Velmora.Desktop;

static class Memory
{
    const int MmapThreshold = -3, ArenaMax = -8, HugePages = 14;
    const long Megabyte = 1 << 20, NeededAnyway = 48 * Megabyte, MostGarbage = 16 * Megabyte, MostGarbageInMotion = 64 * Megabyte, WorthPacking = 48 * Megabyte,
        WorthSweeping = 4 * Megabyte, NeededToStart = 128 * Megabyte, HugePage = 2 * Megabyte;

    static long _leastHeld, _allocatedWhenPacked, _allocatedWhenSwept = long.MaxValue;
    static bool _isGlibc;

    /// <summary>Linux keeps the memory of drawn pictures for the next one, and does so for each thread: 60 MB in all. Here large pieces go back at once.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out _)) return;
        _isGlibc = true;
        mallopt(ArenaMax, 1);
        mallopt(MmapThreshold, 256 * 1024);
    }

    /// <summary>
    /// A collection in the middle of the start would stop it for a fifth of a second. The first one comes when this memory is used up, or when the game rests.
    /// </summary>
    public static void LeaveStartAlone()
    {
        try
        {
            if (GC.TryStartNoGCRegion(NeededToStart) && _isGlibc) TakeInHugePages();
        }
        catch (ArgumentOutOfRangeException)
        {
            // a machine with so little memory starts as it can
        }
    }

    /// <summary>
    /// For each frame. Screens that were left are old objects, which the runtime would let grow to three times what is alive, with their pictures.
    /// They are collected beside the game. Packing the rest together stops it for a moment, and so waits until nobody plays.
    /// </summary>
    public static void Tidy(bool isStill, bool isLeftAlone)
    {
        var held = GC.GetTotalMemory(forceFullCollection: false);
        _leastHeld = Math.Max(NeededAnyway, Math.Min(_leastHeld, held));
        if (isLeftAlone && GC.GetTotalAllocatedBytes() - _allocatedWhenPacked > WorthPacking)
        {
            Pack();
        }
        else if (held - _leastHeld > (isStill ? MostGarbage : MostGarbageInMotion))
        {
            _leastHeld = held;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        }
    }

    /// <summary>
    /// For each frame that can bear it. Collecting young objects stops the game for as long as those take that are still in use: often and little
    /// is never noticed, while the runtime by itself would wait for 64 MB, and then stop for several frames. It does so only during the start.
    /// </summary>
    public static void Sweep()
    {
        if (GC.GetTotalAllocatedBytes() - _allocatedWhenSwept > WorthSweeping) SweepAtOnce();
    }

    public static void SweepAtOnce()
    {
        GC.Collect(generation: 0);
        _allocatedWhenSwept = GC.GetTotalAllocatedBytes();
    }

    /// <summary>Linux hands out new memory at the first touch of each page, and there are thirty thousand small ones.</summary>
    static void TakeInHugePages()
    {
        var newest = GCHandle.Alloc(new byte[1], GCHandleType.Pinned);
        madvise(newest.AddrOfPinnedObject() / (nint)HugePage * (nint)HugePage, (nuint)NeededToStart, HugePages);
        newest.Free();
    }

    static void Pack()
    {
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (_isGlibc) malloc_trim(0);
        _allocatedWhenPacked = GC.GetTotalAllocatedBytes();
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nuint spare);

    [DllImport("libc.so.6")]
    static extern int madvise(nint start, nuint length, int advice);

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
