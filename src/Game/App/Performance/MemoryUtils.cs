/*
 * Builds a text report from the garbage collector's figures, the process's working set and Skia's
 * caches, logs it and returns it.
 */
using SkiaSharp;

namespace Velmora.Game.App;

public static class MemoryUtils
{
    /// <summary>Writes to the log how much memory the game holds, and gives the same text.</summary>
    /// <param name="withFragmentation">Also what lies free between the objects of each generation.</param>
    public static string LogMemoryInfo(bool withFragmentation = false)
    {
        var heap = GC.GetGCMemoryInfo();
        var used = GC.GetTotalMemory(forceFullCollection: false);
        // The collector's figures date from its last run, so more may be in use now than it had
        // committed; the larger one keeps the unused part from going below zero.
        var size = Math.Max(heap.TotalCommittedBytes, used);
        var reserved = Environment.WorkingSet;
        List<string> lines =
        [
            "--- Memory info ---",
            Line("Allocated for graphics", SKGraphics.GetResourceCacheTotalBytesUsed() + SKGraphics.GetFontCacheUsed()),
            Line("Managed heap size", size),
            Line("Managed heap used", used),
            Line("Short-lived objects", heap.GenerationInfo[0].SizeBeforeBytes),
            Line("Total allocated memory", reserved - (size - used)),
            Line("Total reserved memory", reserved),
            Line("Total unused reserved memory", size - used),
        ];
        if (withFragmentation)
            lines.AddRange(heap.GenerationInfo.ToArray().Select((generation, i) => $"[generation {i}] = {generation.FragmentationAfterBytes} free bytes").Prepend("*** Total fragmentation info ***"));
        var report = string.Join('\n', lines.Append("--- end of memory info ---"));
        EngineLog.Log(report);
        return report;
    }

    /// <summary>
    /// The shift divides by 1,048,576 and rounds down, so anything under 1 MB shows as 0.
    /// </summary>
    static string Line(string label, long bytes) => $"{label}: {bytes >> 20} MB";
}
