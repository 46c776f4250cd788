using System.Collections.Concurrent;

namespace Velmora.Engine;

/// <summary>
/// Plays the game's sounds by the names of its events. All work is done on a thread of its own, so no call waits for the device or for a file.
/// Without a device the calls are the same and nothing is heard.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    readonly BlockingCollection<Action<Mixer>> _orders = [];
    readonly Dictionary<string, string> _states = [];
    readonly CancellationTokenSource _end = new();
    readonly Thread _thread;
    uint _lastId;

    /// <param name="readTables">Runs on the sound thread.</param>
    /// <param name="folder">Where the finished sounds are kept.</param>
    public SoundPlayer(Func<SoundTables> readTables, string folder, SoundDriver driver = SoundDriver.Machine)
    {
        _thread = new Thread(() => Run(readTables, folder, driver)) { Name = "Sound", IsBackground = true };
        _thread.Start();
    }

    /// <summary>Gives the playing id of what the event starts. An event that nobody knows is silence, and the log says so.</summary>
    public uint Post(string eventName)
    {
        var id = ++_lastId;
        Order(mixer =>
        {
            if (mixer.Knows(eventName)) mixer.Play(eventName, id);
            else EngineLog.Warning($"Unknown sound event: {eventName}");
        });
        return id;
    }

    public void Stop(uint playingId) => Order(mixer => mixer.Stop(playingId));

    /// <summary>Sets a group of states or switches. A value can have a sound of its own, such as the music of a match, or choose what an event plays.</summary>
    public void SetState(string group, string value)
    {
        _states[group] = value;
        var id = ++_lastId;
        Order(mixer => mixer.SetState(group, value, id));
    }

    /// <summary>Empty until the group is first set.</summary>
    public string GetState(string group) => _states.GetValueOrDefault(group, "");

    /// <summary>Tells a value of the game that sounds follow: a fader, the crowd's intensity, a bar that fills.</summary>
    public void SetParameter(string name, float value) => Order(mixer => mixer.Set(name, value));

    public bool IsSuspended { get; private set; }

    public void Suspend(bool suspend)
    {
        IsSuspended = suspend;
        Order(mixer =>
        {
            if (!mixer.Pause(suspend)) EngineLog.Error($"The sound device can't {(suspend ? "pause" : "go on")}.");
        });
    }

    /// <summary>Holds a screen's sounds ready until <see cref="UnloadBank"/> is called as often.</summary>
    public void LoadBank(string name) => Order(mixer => mixer.Banks.Load(name));

    public void UnloadBank(string name) => Order(mixer => mixer.Banks.Unload(name));

    /// <summary>The playing ids of everything that can be heard, after all calls before this one have taken effect.</summary>
    public Task<IReadOnlyList<uint>> PlayingAsync()
    {
        var answer = new TaskCompletionSource<IReadOnlyList<uint>>(TaskCreationOptions.RunContinuationsAsynchronously);
        Order(mixer => answer.SetResult(mixer.Playing));
        return answer.Task.WaitAsync(_end.Token);
    }

    public void Dispose()
    {
        if (_end.IsCancellationRequested) return;
        _end.Cancel();
        _thread.Join(TimeSpan.FromSeconds(1));
    }

    void Order(Action<Mixer> order) => _orders.Add(order);

    void Run(Func<SoundTables> readTables, string folder, SoundDriver driver)
    {
        try
        {
            var output = SoundOutput.Open(driver);
            using var files = new SoundFiles(folder);
            if (output != null) files.Prepare();
            var tables = readTables();
            using var mixer = new Mixer(output, tables, new SoundBanks(files, tables.Banks));
            while (!_end.IsCancellationRequested) Work(mixer);
        }
        catch (Exception failure)
        {
            // the game goes on in silence
            EngineLog.Exception(failure);
        }
    }

    void Work(Mixer mixer)
    {
        try
        {
            var hasOrder = _orders.TryTake(out var order, mixer.NextUpdate, _end.Token);
            mixer.Update();
            if (!hasOrder) return;
            order!(mixer);
            mixer.Update();
        }
        catch (OperationCanceledException)
        {
            // the game ends
        }
        catch (Exception failure)
        {
            // a sound that fails must not silence the others
            EngineLog.Exception(failure);
        }
    }
}
