using System.Collections.Concurrent;
using Velmora.Server.Players;
using Velmora.Server.Storage;

namespace Velmora.Server.Changes;

/// <summary>
/// Runs all changes in the order of their coming, on one thread: none sees half of another, and none waits for a player whom another holds.
/// Those that have waited together share one flush to the disk, and nobody hears of his outcome before it.
/// </summary>
sealed class Transactions : IDisposable
{
    const int MostTogether = 64;

    /// <summary>So long without a change, and there is time to tidy up.</summary>
    static readonly TimeSpan Lull = TimeSpan.FromMilliseconds(250);

    sealed class Job(Action<Transaction> work)
    {
        public Action<Transaction> Work => work;
        public TaskCompletionSource Done { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);
        public Exception? Failure { get; set; }
    }

    readonly BlockingCollection<Job> _waiting = [];
    readonly Database _data;
    readonly PlayerMemory _memory;
    readonly Func<Transaction> _begin;
    readonly Thread _thread;

    public Transactions(Database data, PlayerMemory memory, PlayerRows rows, CatchUps catchUps, Feed feed, TimeProvider clock)
    {
        (_data, _memory) = (data, memory);
        _begin = () => new(clock.GetUtcNow(), memory, rows, catchUps, feed);
        _thread = new(Serve) { Name = "Transactions", IsBackground = true };
        _thread.UnsafeStart();
    }

    /// <summary>Ends when the change is on the disk. Work that throws leaves nothing behind. All others wait meanwhile: it must not wait itself.</summary>
    public Task Run(Action<Transaction> work)
    {
        var job = new Job(work);
        _waiting.Add(job);
        return job.Done.Task;
    }

    /// <inheritdoc cref="Run(Action{Transaction})"/>
    public async Task<T> Run<T>(Func<Transaction, T> work)
    {
        T result = default!;
        await Run(transaction => { result = work(transaction); });
        return result;
    }

    public void Dispose()
    {
        _waiting.CompleteAdding();
        _thread.Join();
    }

    void Serve()
    {
        while (Next() is { } first)
        {
            List<Job> jobs = [first];
            while (jobs.Count < MostTogether && _waiting.TryTake(out var next))
                jobs.Add(next);
            RunTogether(jobs);
            foreach (var job in jobs)
                if (job.Failure is null)
                    job.Done.SetResult();
                else
                    job.Done.SetException(job.Failure);
        }
    }

    /// <summary>None when the server ends.</summary>
    Job? Next()
    {
        if (_waiting.TryTake(out var job, Lull))
            return job;
        _data.EmptyJournal();
        return _waiting.TryTake(out job, Timeout.Infinite) ? job : null;
    }

    void RunTogether(List<Job> jobs)
    {
        try
        {
            _data.Together(() => jobs.ForEach(Attempt));
            _memory.Confirm();
        }
        catch (Exception failure)
        {
            _memory.Discard();
            jobs.ForEach(job => job.Failure ??= failure);
        }
    }

    void Attempt(Job job)
    {
        _data.Run("savepoint job");
        try
        {
            var transaction = _begin();
            job.Work(transaction);
            foreach (var (id, player) in transaction.Write())
                _memory.Note(id, player);
        }
        catch (Exception failure)
        {
            job.Failure = failure;
            _data.Run("rollback to job");
        }
        _data.Run("release job");
    }
}
