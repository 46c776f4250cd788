using System.Diagnostics;
using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

namespace Velmora.Tests;

/// <summary>Another process of this assembly. It reads a test from a line of its input, runs it, and writes the messages about it, one to a line.</summary>
sealed class Worker : IDisposable
{
    const string Mark = "VELMORA_WORKER";
    const string Message = "message: ", End = "end of test";

    /// <summary>A process that has grown beyond this makes way for a new one: all together must fit a small machine.</summary>
    const long MostBytes = 1500L * 1024 * 1024;

    static readonly TimeSpan LongestTest = TimeSpan.FromHours(1);

    Process? _process;

    public static bool IsThisProcess => Environment.GetEnvironmentVariable(Mark) != null;

    /// <summary>Starts this assembly once more.</summary>
    public static ProcessStartInfo Again(params string[] arguments)
    {
        var program = Environment.ProcessPath!;
        string[] assembly = Path.GetFileNameWithoutExtension(program) == "dotnet" ? [typeof(Worker).Assembly.Location] : [];
        var start = new ProcessStartInfo(program, [.. assembly, .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        start.Environment.Remove(Mark);
        return start;
    }

    /// <summary>The worker's side. Ends with its input.</summary>
    public static async Task Serve(Func<IXunitTestCase, IMessageSink, ValueTask> run)
    {
        using var input = new StreamReader(Console.OpenStandardInput());
        using var output = TextWriter.Synchronized(new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true });
        while (await input.ReadLineAsync() is { } test)
        {
            await run(SerializationHelper.Instance.Deserialize<IXunitTestCase>(test)!, new Report(output));
            output.WriteLine(End);
        }
        Environment.Exit(0);
    }

    /// <summary>Gives nothing when the process didn't live to the test's end; the next test gets a new one.</summary>
    public async Task<List<IMessageSinkMessage>?> Run(IXunitTestCase test)
    {
        _process ??= Start();
        List<IMessageSinkMessage> messages = [];
        try
        {
            await _process.StandardInput.WriteLineAsync(SerializationHelper.Instance.Serialize(test));
            while (await _process.StandardOutput.ReadLineAsync().WaitAsync(LongestTest) is { } line)
            {
                if (line == End) return Retire(messages);
                if (line.StartsWith(Message) && MessageSinkMessageDeserializer.Deserialize(line[Message.Length..], null) is { } message) messages.Add(message);
            }
        }
        catch (Exception failure) when (failure is IOException or TimeoutException)
        {
            // as good as ended
        }
        Dispose();
        return null;
    }

    public void Dispose()
    {
        _process?.Kill();
        _process?.Dispose();
        _process = null;
    }

    List<IMessageSinkMessage> Retire(List<IMessageSinkMessage> messages)
    {
        _process!.Refresh();
        if (_process.WorkingSet64 > MostBytes) Dispose();
        return messages;
    }

    static Process Start()
    {
        var start = Again("-reporter", "silent");
        start.Environment[Mark] = "1";
        return Process.Start(start)!;
    }

    sealed class Report(TextWriter output) : IMessageSink
    {
        public bool OnMessage(IMessageSinkMessage message)
        {
            output.WriteLine(Message + message.ToJson());
            return true;
        }
    }
}
