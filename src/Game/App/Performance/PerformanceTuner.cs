namespace Velmora.Game.App;

/// <summary>
/// The machine's side of the measuring: hands out an id for each measurement and, while it runs, writes the finished ones to the log.
/// The start is measured before the player's answer is known, so they wait in memory until he allows them.
/// </summary>
public sealed class PerformanceTuner
{
    readonly Queue<string> _finished = [];
    ulong _lastId;
    bool _isRunning, _isAllowed;

    public void Start() => _isRunning = true;

    public void Stop()
    {
        _isRunning = false;
        _finished.Clear();
    }

    public void Allow()
    {
        _isAllowed = true;
        Write();
    }

    public ulong StartRecording() => ++_lastId;

    public void StopRecording(string name, double seconds)
    {
        if (_isRunning) _finished.Enqueue($"[Performance Monitor] {name}: {seconds * 1000:0} ms");
        Write();
    }

    void Write()
    {
        while (_isAllowed && _finished.TryDequeue(out var line)) EngineLog.Log(line);
    }
}
