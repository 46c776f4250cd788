using System.Runtime.InteropServices;
using SkiaSharp;
using Velmora.Game.App;

namespace Velmora.Desktop;

static class Memory
{
    const int MmapThreshold = -3, ArenaMax = -8, HugePages = 14;
    const double LeftAlone = 10;
    const long Megabyte = 1 << 20, WorthGivingBack = 16 * Megabyte, MostGarbageInMotion = 24 * Megabyte, WorthSweeping = 4 * Megabyte, WorthTouching = 8 * Megabyte,
        NeededToStart = 128 * Megabyte, NeededNext = 32 * Megabyte, HugePage = 2 * Megabyte;

    static long _leastHeld, _madeWhenGivenBack, _madeWhenTouched, _touched, _allocatedWhenSwept = long.MaxValue;
    static Task _touching = Task.CompletedTask;
    static bool _isGlibc;

    static long Made => GC.GetTotalAllocatedBytes() + Pictures.BytesDrawn - _touched;

    /// <summary>Linux keeps the memory of drawn pictures for the next one, and does so for each thread: 60 MB in all. Here large pieces go back at once.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryLoad("libc.so.6", out _)) return;
        _isGlibc = true;
        mallopt(ArenaMax, 1);
        mallopt(MmapThreshold, 256 * 1024);
    }

    /// <summary>
    /// A collection in the middle of the start would stop it for a fifth of a second. The first one comes when this memory is used up, or when the start is over.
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
    /// pictures. Packing the rest together stops the game for a moment: that waits until the player has gone.
    /// </summary>
    /// <param name="stillness">For how many seconds nothing has moved, nor anybody touched anything.</param>
    public static void Tidy(double stillness)
    {
        // what is touched ahead looks like garbage for a moment
        if (_allocatedWhenSwept == long.MaxValue || !_touching.IsCompleted) return;
        if (stillness > LeftAlone && Made - _madeWhenGivenBack > WorthGivingBack) GiveAllBack();
        else CollectBeside();
    }

    /// <summary>
    /// For each frame that can bear it. Collecting young objects stops the game for as long as those take that are still in use: often and little
    /// is never noticed, while the runtime by itself would wait for 32 MB, and then stop for several frames.
    /// </summary>
    public static void Sweep()
    {
        if (_touching.IsCompleted && GC.GetTotalAllocatedBytes() - _allocatedWhenSwept > WorthSweeping) SweepAtOnce();
    }

    /// <summary>
    /// Linux hands out new memory at the first touch of each page, and a press that needs 12 MB would wait for three thousand of them. But first
    /// the hand goes to the button: time enough for another thread to touch what the next two screens need.
    /// </summary>
    public static void TouchAhead()
    {
        if (_allocatedWhenSwept == long.MaxValue || !_touching.IsCompleted || Made - _madeWhenTouched < WorthTouching) return;
        _madeWhenTouched = Made;
        _touching = Task.Run(Touch);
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

    static void Touch()
    {
        const int piece = 80_000, page = 4096;
        for (var touched = 0; touched < NeededNext; touched += piece)
        {
            var fresh = GC.AllocateUninitializedArray<byte>(piece);
            for (var i = 0; i < piece; i += page) fresh[i] = 1;
        }
        _touched += NeededNext;
        SweepAtOnce();
    }

    static void GiveAllBack()
    {
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (_isGlibc) malloc_trim(0);
        _madeWhenGivenBack = Made;
    }

    /// <summary>On another thread, while the game goes on.</summary>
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
