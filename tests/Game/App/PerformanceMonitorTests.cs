/*
 * Checks that PerformanceMonitor pairs starts and stops into durations, read back as the text its
 * registry exports, and that the memory report is in whole megabytes.
 */
using System.Text;

namespace Velmora.Tests;

public class PerformanceMonitorTests
{
    [Fact]
    public async Task A_stop_ends_the_latest_start_with_the_same_name_and_source()
    {
        var clock = new HandClock();
        var monitor = new PerformanceMonitor(new Frames(clock));
        var step = PerformanceMonitor.PoolServiceInit;
        monitor.StartLoadingRecord(step);
        clock.Turn(TimeSpan.FromSeconds(10));
        monitor.StartLoadingRecord(step);
        clock.Turn(TimeSpan.FromSeconds(2));

        // Two starts are open now, 12 and 2 seconds old. Another source matches neither, so
        // nothing is recorded.
        monitor.StopLoadingRecord(step with { Source = LoadingSource.Network });
        Assert.Empty(await Read());
        monitor.StopLoadingRecord(step);
        Assert.Contains("PoolServiceInit_sum 2\n", await Read());
        // The first of these stops ends the older start with 12 seconds; the second finds none
        // open and adds nothing. Buckets include the smaller ones: only the 2 seconds fit under
        // 10, both under +Inf.
        monitor.StopLoadingRecord(step);
        monitor.StopLoadingRecord(step);
        Assert.Contains("PoolServiceInit_bucket{le=\"10\"} 1\nPoolServiceInit_bucket{le=\"+Inf\"} 2\n", await Read());

        async Task<string> Read()
        {
            using var text = new MemoryStream();
            await monitor.Registry.CollectAndExportAsTextAsync(text);
            return Encoding.UTF8.GetString(text.ToArray());
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_memory_report_counts_in_whole_megabytes(bool withFragmentation)
    {
        var report = MemoryUtils.LogMemoryInfo(withFragmentation);

        // Allows 10 to 9999 MB without a leading zero.
        Assert.Matches(@"Total reserved memory: [1-9]\d{1,3} MB", report);
        Assert.Equal(withFragmentation, report.Contains("free bytes"));
    }
}
