using System.Runtime.InteropServices;
using SkiaSharp;
using Velmora.Game.App;

namespace Velmora.Desktop;

static class Memory
{
    const int MmapThreshold = -3, ArenaMax = -8, HugePages = 14;
    const double Still = 1, LeftAlone = 10;
    const long Megabyte = 1 << 20, WorthGivingBack = 16 * Megabyte, WorthTouching = 8 * Megabyte,
        MostGarbageInMotion = 24 * Megabyte, MostGarbage = 8 * Megabyte, MostUnsweptInMotion = 24 * Megabyte, MostUnswept = 4 * Megabyte,
        NeededToStart = 128 * Megabyte, NeededNext = 32 * Megabyte, HugePage = 2 * Megabyte;

    static long _held, _leastHeld, _madeWhenGivenBack, _madeWhenTouched, _touched, _shownWhenSwept, _allocatedWhenSwept = long.MaxValue;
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

    /// <summary>For each frame after the start that can bear it.</summary>
    /// <param name="stillness">For how many seconds nothing has moved, nor anybody touched anything.</param>
    public static void Tidy(double stillness)
    {
        // what is touched ahead looks like garbage for a moment
        if (_allocatedWhenSwept == long.MaxValue || !_touching.IsCompleted) return;
        if (stillness > LeftAlone && Made - _madeWhenGivenBack > WorthGivingBack)
        {
            GiveAllBack();
            return;
        }
        Sweep(stillness > Still ? MostUnswept : MostUnsweptInMotion);
        CollectBeside(stillness > Still ? MostGarbage : MostGarbageInMotion);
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
        _held = GC.GetTotalMemory(forceFullCollection: false) + Pictures.BytesDrawn;
    }

    /// <summary>
    /// Collecting young objects stops the game for as long as those take that are still in use. The interface's thread makes them: often and little
    /// is never noticed. What other threads make is soon garbage, and takes nothing but room; at 32 MB the runtime would collect by itself.
    /// </summary>
    static void Sweep(long mostUnswept)
    {
        var shown = GC.GetAllocatedBytesForCurrentThread();
        if (shown - _shownWhenSwept < MostUnswept && GC.GetTotalAllocatedBytes() - _allocatedWhenSwept < mostUnswept) return;
        SweepAtOnce();
        _shownWhenSwept = shown;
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

    /// <summary>Packing together what is left stops the game for a moment: that waits until the player has gone.</summary>
    static void GiveAllBack()
    {
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (_isGlibc) malloc_trim(0);
        _madeWhenGivenBack = Made;
    }

    /// <summary>
    /// Screens that were left are old objects, which the runtime would let grow to three times what is alive, with their pictures. A thread of the
    /// runtime's collects them while the game goes on. But it ends after 20 seconds without work, and if the next one starts too slowly, the game stops
    /// for the whole collection: the best time is when nothing moves.
    /// </summary>
    static void CollectBeside(long mostGarbage)
    {
        _leastHeld = _leastHeld == 0 ? _held : Math.Min(_leastHeld, _held);
        if (_held - _leastHeld < mostGarbage) return;
        _leastHeld = _held;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nuint spare);

    [DllImport("libc.so.6")]
    static extern int madvise(nint start, nuint length, int advice);

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
