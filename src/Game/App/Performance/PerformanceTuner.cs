namespace Velmora.Game.App;

/// <summary>The machine's side of the measuring: hands out an id for each measurement and, while it runs, writes the finished ones to the log.</summary>
public sealed class PerformanceTuner
{
    ulong _lastId;

    public bool IsRunning { get; set; }

    public ulong StartRecording() => ++_lastId;

    public void StopRecording(string name, double seconds)
    {
        if (IsRunning) EngineLog.Log($"[Performance Monitor] {name}: {seconds * 1000:0} ms");
    }
}
