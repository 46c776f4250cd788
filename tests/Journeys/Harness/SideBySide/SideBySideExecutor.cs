/*
 * Runs the tests either as a worker that takes them from its input, or alone in this process, or
 * shared out to several worker processes. When they are shared out, concurrent loops each own one
 * Worker, draw tests from a common queue and pass the messages that come back through a Relay to
 * the runner. The start of the assembly is told before the loops and its end after them, with
 * totals added up from the single tests. A lock on the queue covers both the sum and the relay,
 * which have no guard of their own.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Xunit.Sdk;
using Xunit.v3;

namespace Velmora.Tests;

/// <summary>Hands each test to the next free <see cref="Worker"/> and tells the runner what became of it, as if it had run here.</summary>
sealed class SideBySideExecutor(IXunitTestAssembly assembly) : XunitTestFrameworkExecutor(assembly)
{
    /// <summary>Sets the number of processes; 1 runs all in this one, for a debugger.</summary>
    const string Processes = "VELMORA_PROCESSES";

    /// <summary>A process takes some seconds to get warm.</summary>
    const int LeastTestsOfWorker = 4;

    public override async ValueTask RunTestCases(
        IReadOnlyCollection<IXunitTestCase> tests, IMessageSink runner, ITestFrameworkExecutionOptions options, CancellationToken token)
    {
        // Asked first, because a worker inherits the environment and would otherwise start workers
        // of its own instead of reading its input.
        if (Worker.IsThisProcess) await Worker.Serve((test, report) => base.RunTestCases([test], report, options, token));
        else if (CountWorkers(tests) is > 1 and var workers) await ShareOut(tests, workers, runner, token);
        else await base.RunTestCases(tests, runner, options, token);
    }

    static int CountWorkers(IReadOnlyCollection<IXunitTestCase> tests)
    {
        // A number set by hand is taken without limits; 0 or less runs all here, just as 1 does.
        if (int.TryParse(Environment.GetEnvironmentVariable(Processes), out var wanted)) return wanted;
        if (Debugger.IsAttached || tests.DistinctBy(test => test.TestClassName).Count() == 1) return 1;
        // About three quarters of the processors, but at least four tests for each worker: 8
        // processors give 26 / 4 = 6, yet 10 tests only 10 / 4 = 2. Fewer than 8 tests give 0 or
        // 1, and run here.
        return Math.Min(Math.Clamp((Environment.ProcessorCount * 3 + 2) / 4, 1, 8), tests.Count / LeastTestsOfWorker);
    }

    async Task ShareOut(IReadOnlyCollection<IXunitTestCase> tests, int workers, IMessageSink runner, CancellationToken token)
    {
        // the longest first, so that nobody waits for it at the end
        var waiting = new ConcurrentQueue<IXunitTestCase>(tests.OrderBy(test => test.TestClass.Class != typeof(WandererJourneys) && test.TestClass.Class != typeof(FirstStepsJourneys) && test.TestClass.Class != typeof(KillJourneys)));
        var (watch, sum, relay) = (Stopwatch.StartNew(), new RunSummary(), new Relay(runner));
        // Told once here, since Tell drops the assembly messages of the workers.
        runner.OnMessage(Starting());
        await Task.WhenAll(Enumerable.Range(0, workers).Select(_ => Work()));
        relay.EndCollections();
        runner.OnMessage(new TestAssemblyFinished
        {
            AssemblyUniqueID = TestAssembly.UniqueID,
            ExecutionTime = (decimal)watch.Elapsed.TotalSeconds,
            FinishTime = DateTimeOffset.Now,
            TestsTotal = sum.Total,
            TestsFailed = sum.Failed,
            TestsSkipped = sum.Skipped,
            TestsNotRun = sum.NotRun,
        });

        async Task Work()
        {
            // Its process starts with the first test, so a loop that finds the queue empty starts
            // none.
            using var worker = new Worker();
            while (!token.IsCancellationRequested && waiting.TryDequeue(out var test))
            {
                var messages = await worker.Run(test);
                // A lost test counts as failed and the loop goes on. The lock also keeps the
                // messages of one test together.
                lock (waiting) sum.Aggregate(messages == null ? TellLost(test, relay) : Tell(messages, relay));
            }
        }
    }

    static RunSummary Tell(List<IMessageSinkMessage> messages, Relay runner)
    {
        foreach (var message in messages.Where(message => message is not (ITestAssemblyStarting or ITestAssemblyFinished))) runner.QueueMessage(message);
        // The worker ran this test as an assembly of its own, so that assembly's end holds the
        // totals to add.
        var end = messages.OfType<ITestAssemblyFinished>().Single();
        return new() { Total = end.TestsTotal, Failed = end.TestsFailed, Skipped = end.TestsSkipped, NotRun = end.TestsNotRun };
    }

    static RunSummary TellLost(IXunitTestCase test, Relay runner)
    {
        using var cancel = new CancellationTokenSource();
        // The runner has seen nothing of this test, as the messages of a lost process are dropped,
        // so the beginnings and ends around it must be sent as well.
        return XunitRunnerHelper.FailTestCases(runner, cancel, [test], "The process that ran this test crashed or hung.",
            sendTestCollectionMessages: true, sendTestClassMessages: true, sendTestMethodMessages: true);
    }

    TestAssemblyStarting Starting() => new()
    {
        AssemblyName = TestAssembly.AssemblyName,
        AssemblyPath = TestAssembly.AssemblyPath,
        AssemblyUniqueID = TestAssembly.UniqueID,
        ConfigFilePath = TestAssembly.ConfigFilePath,
        Seed = null,
        StartTime = DateTimeOffset.Now,
        TargetFramework = TestAssembly.TargetFramework,
        TestEnvironment = "side by side",
        TestFrameworkDisplayName = "xUnit.net",
        Traits = TestAssembly.Traits,
    };

    /// <summary>A worker tells of a whole collection for each of its tests. The runner's reports bear one beginning and one end.</summary>
    sealed class Relay(IMessageSink runner) : IMessageBus
    {
        readonly HashSet<string> _begun = [];
        readonly List<ITestCollectionFinished> _ends = [];

        public bool QueueMessage(IMessageSinkMessage message)
        {
            // Returning true for a repeated beginning lets the sender go on as if it had been
            // passed on.
            if (message is ITestCollectionStarting beginning && !_begun.Add(beginning.TestCollectionUniqueID)) return true;
            if (message is not ITestCollectionFinished end) return runner.OnMessage(message);
            _ends.Add(end);
            return true;
        }

        public void EndCollections()
        {
            // Two tests of one collection that took 2 and 3 seconds in different workers become
            // one end with 5 seconds and a total of 2.
            foreach (var ends in _ends.GroupBy(end => end.TestCollectionUniqueID))
                runner.OnMessage(new TestCollectionFinished
                {
                    AssemblyUniqueID = ends.First().AssemblyUniqueID,
                    TestCollectionUniqueID = ends.Key,
                    ExecutionTime = ends.Sum(end => end.ExecutionTime),
                    TestsTotal = ends.Sum(end => end.TestsTotal),
                    TestsFailed = ends.Sum(end => end.TestsFailed),
                    TestsSkipped = ends.Sum(end => end.TestsSkipped),
                    TestsNotRun = ends.Sum(end => end.TestsNotRun),
                });
        }

        public void Dispose() { }
    }
}
