namespace Velmora.Server;

/// <summary>Heavy work waits here for its turn, and leaves most of the machine to those who play.</summary>
/// <param name="share">How many of the machine's cores may do such work at once.</param>
sealed class Desks(double share)
{
    readonly SemaphoreSlim _free = new(Math.Max(1, (int)(Environment.ProcessorCount * share)));

    /// <param name="gone">Whoever has hung up leaves the queue.</param>
    public async Task<T> Work<T>(Func<T> work, CancellationToken gone = default)
    {
        await _free.WaitAsync(gone);
        try
        {
            return await Task.Run(work, gone);
        }
        finally
        {
            _free.Release();
        }
    }
}
