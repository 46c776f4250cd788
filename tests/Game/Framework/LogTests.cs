/*
 * Runs LogFileWriter against a temporary data folder and reads back what it wrote. The tests log
 * inside an await using block and read the file only after it, because disposing the writer is
 * what brings the waiting lines to disk.
 */
namespace Velmora.Tests;

public sealed class LogTests : IDisposable
{
    readonly DataFolder _data = new(Directory.CreateTempSubdirectory().FullName);

    string LogFile => _data.File("Resource", "Log", "Application.log");

    public void Dispose() => Directory.Delete(_data.Path, recursive: true);

    [Fact]
    public async Task The_file_holds_every_line_also_those_with_braces()
    {
        await using (new LogFileWriter(_data))
        {
            EngineLog.Warning("first {0}");
            // Without arguments the text is no template, so its braces must come through
            // untouched. With arguments that don't fit a broken template, as two lines below, the
            // raw template is written instead of an exception being thrown.
            TinyLog.Error("no arguments {0} {");
            TinyLog.Error("filled with {0}", "{ \"data\": {} }");
            TinyLog.Error("broken template { \"data\": {0}", 1);
        }

        var lines = File.ReadAllLines(LogFile);
        Assert.Contains("first {0}", lines);
        Assert.Contains(lines, line => line.StartsWith("Error :: ") && line.EndsWith(":: no arguments {0} {"));
        Assert.Contains(lines, line => line.EndsWith(":: filled with { \"data\": {} }"));
        Assert.Contains(lines, line => line.EndsWith(":: broken template { \"data\": {0}"));
        Assert.Contains(lines, line => line.Contains(nameof(The_file_holds_every_line_also_those_with_braces)));
    }

    [Fact]
    public async Task Lines_wait_while_the_file_cannot_be_written()
    {
        // A directory in the place of the log file makes opening it fail.
        Directory.CreateDirectory(LogFile);
        // Keeps the rest of the test from running inside the log handler that completes this
        // source.
        var failed = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        void Hear(string text, string trace, LogLevel level)
        {
            if (text.StartsWith("The log file can't be written")) failed.TrySetResult();
        }

        EngineLog.Received += Hear;
        await using (new LogFileWriter(_data))
        {
            EngineLog.Log("before");
            await failed.Task;
            EngineLog.Log("after");
            // The way must be free before the block ends, since disposal makes the last attempt to
            // write.
            Directory.Delete(LogFile);
        }
        EngineLog.Received -= Hear;

        var text = File.ReadAllText(LogFile);
        // IndexOf gives -1 for a missing text, which would pass the comparison, so "before" is
        // also checked by itself.
        Assert.True(text.IndexOf("before") < text.IndexOf("after") && text.Contains("before"));
    }

    [Fact]
    public async Task A_failure_is_logged_with_its_causes()
    {
        await using (new LogFileWriter(_data))
            EngineLog.Exception(new AggregateException("outer", new IOException("middle", new FormatException("the real cause"))));

        Assert.Contains("FormatException: the real cause", File.ReadAllText(LogFile));
    }
}
