using System.Runtime.InteropServices;
using SkiaSharp;
using Velmora.Game.App;

namespace Velmora.Desktop;

static class Memory
{
    const int MmapThreshold = -3, ArenaMax = -8, HugePages = 14;
    const double Calm = 0.25, LeftAlone = 5;
    const long Megabyte = 1 << 20, WorthPacking = 16 * Megabyte, MostGarbageInMotion = 48 * Megabyte, WorthSweeping = 4 * Megabyte,
        NeededToStart = 128 * Megabyte, HugePage = 2 * Megabyte;

    static long _leastHeld, _madeWhenPacked, _madeWhenGivenBack, _allocatedWhenSwept = long.MaxValue;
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
    /// For each frame after the start. Screens that were left are old objects, which the runtime would let grow to three times what is alive, with their
    /// pictures. Packing the rest together stops the game for a moment: that is done when a screen has just come to rest, before anybody can have read it.
    /// </summary>
    /// <param name="stillness">For how many seconds nothing has moved, nor anybody touched anything.</param>
    public static void Tidy(double stillness)
    {
        if (_allocatedWhenSwept == long.MaxValue) return;
        var made = GC.GetTotalAllocatedBytes() + Pictures.BytesDrawn;
        if (stillness > LeftAlone && made - _madeWhenGivenBack > WorthPacking)
        {
            GiveAllBack();
            _madeWhenGivenBack = _madeWhenPacked = made;
        }
        else if (stillness > Calm && made - _madeWhenPacked > WorthPacking)
        {
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: true, compacting: true);
            _madeWhenPacked = made;
        }
        else
        {
            CollectBeside();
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

    /// <summary>The next press has to ask the system for memory again, and takes a little longer.</summary>
    static void GiveAllBack()
    {
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (_isGlibc) malloc_trim(0);
    }

    /// <summary>While much moves without a rest, the game isn't stopped.</summary>
    static void CollectBeside()
    {
        var held = GC.GetTotalMemory(forceFullCollection: false) + Pictures.BytesDrawn;
        _leastHeld = _leastHeld == 0 ? held : Math.Min(_leastHeld, held);
        if (held - _leastHeld < MostGarbageInMotion) return;
        _leastHeld = held;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nuint spare);

    [DllImport("libc.so.6")]
    static extern int madvise(nint start, nuint length, int advice);

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
