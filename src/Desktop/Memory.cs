using System.Runtime.InteropServices;
using SkiaSharp;

namespace Velmora.Desktop;

/// <summary>What the runtime and Linux leave to the program: when to fetch memory, and when to give it back. tests/Bench tells what each of it is worth.</summary>
static class Memory
{
    const int MmapThreshold = -3, HugePages = 14;
    const double LeftAlone = 10;
    const long Megabyte = 1 << 20, HugePage = 2 * Megabyte, NeededToStart = 128 * Megabyte, NeededNext = 32 * Megabyte,
        WorthTouching = 8 * Megabyte, WorthGivingBack = NeededNext + 16 * Megabyte;

    static readonly bool IsGlibc = OperatingSystem.IsLinux() && NativeLibrary.TryLoad("libc.so.6", out _);

    static long _madeWhenTouched = long.MaxValue, _madeWhenGivenBack;
    static Task _touching = Task.CompletedTask;

    /// <summary>Linux would keep the memory of drawn pictures for the next ones, 60 MB and more. Now large pieces go back at once.</summary>
    public static void KeepNoPictures()
    {
        if (IsGlibc) mallopt(MmapThreshold, 256 * 1024);
    }

    /// <summary>The start takes its memory in one piece and stops for no collection until <see cref="Sweep"/>, which saves a tenth of its time.</summary>
    public static void LeaveStartAlone()
    {
        try
        {
            if (GC.TryStartNoGCRegion(NeededToStart) && IsGlibc) TakeInHugePages();
        }
        catch (ArgumentOutOfRangeException)
        {
            // a machine with so little memory starts as it can
        }
    }

    public static void Sweep()
    {
        GC.Collect(generation: 0);
        _madeWhenTouched = GC.GetTotalAllocatedBytes();
    }

    /// <summary>
    /// Linux hands out new memory at the first touch of each page, and a press that needs 12 MB would wait for three thousand of them. But first
    /// the hand goes to the button: time enough for another thread to collect what was left and to touch what the next two screens need.
    /// </summary>
    public static void TouchAhead()
    {
        if (_touching.IsCompleted && GC.GetTotalAllocatedBytes() - _madeWhenTouched > WorthTouching) _touching = Task.Run(Touch);
    }

    /// <summary>Packing together what is left stops the game for a moment: that waits until the player has gone.</summary>
    /// <param name="stillness">For how many seconds nothing has moved, nor anybody touched anything.</param>
    public static void GiveBack(double stillness)
    {
        if (stillness < LeftAlone || GC.GetTotalAllocatedBytes() - _madeWhenGivenBack < WorthGivingBack) return;
        SKGraphics.PurgeAllCaches();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        if (IsGlibc) malloc_trim(0);
        _madeWhenGivenBack = GC.GetTotalAllocatedBytes();
    }

    static void Touch()
    {
        const int piece = 80_000, page = 4096;
        for (var touched = 0; touched < NeededNext; touched += piece)
        {
            var fresh = GC.AllocateUninitializedArray<byte>(piece);
            for (var i = 0; i < piece; i += page) fresh[i] = 1;
        }
        Sweep();
    }

    /// <summary>Else there are thirty thousand small ones to be fetched.</summary>
    static void TakeInHugePages()
    {
        var newest = GCHandle.Alloc(new byte[1], GCHandleType.Pinned);
        madvise(newest.AddrOfPinnedObject() / (nint)HugePage * (nint)HugePage, (nuint)NeededToStart, HugePages);
        newest.Free();
    }

    [DllImport("libc.so.6")]
    static extern int malloc_trim(nuint spare);

    [DllImport("libc.so.6")]
    static extern int madvise(nint start, nuint length, int advice);

    [DllImport("libc.so.6")]
    static extern int mallopt(int parameter, int value);
}
