using System.Collections.Concurrent;

namespace Velmora.Engine;

/// <summary>
/// Plays the game's sounds by the names of its events. All work is done on a thread of its own, so no call waits for the device or for a file.
/// Without a device the calls are the same and nothing is heard.
/// </summary>
public sealed class SoundPlayer : IDisposable
{
    readonly SoundTables _tables;
    readonly BlockingCollection<Action<Mixer>> _orders = [];
    readonly ConcurrentDictionary<string, string> _states = new();
    readonly CancellationTokenSource _end = new();
    readonly Thread _thread;
    uint _lastId;

    /// <param name="folder">Where the finished sounds are kept.</param>
    public SoundPlayer(SoundTables tables, string folder, SoundDriver driver = SoundDriver.Machine)
    {
        _tables = tables;
        _thread = new Thread(() => Run(folder, driver)) { Name = "Sound", IsBackground = true };
        _thread.Start();
    }

    /// <summary>The playing id of the sound that the event starts; 0 when it starts none.</summary>
    public uint Post(string eventName)
    {
        if (!_tables.Events.TryGetValue(eventName, out var found)) return 0;
        var id = found.Play == null ? 0 : ++_lastId;
        Order(mixer => mixer.Play(found, id));
        return id;
    }

    public void Stop(uint playingId) => Order(mixer => mixer.Stop(playingId));

    /// <summary>Sets a group of states or switches. A value can have a sound of its own, such as the music of a match.</summary>
    public void SetState(string group, string value)
    {
        _states[group] = value;
        Post($"{group}={value}");
    }

    /// <summary>Empty until the group is first set.</summary>
    public string GetState(string group) => _states.GetValueOrDefault(group, "");

    /// <summary>Tells a value of the game that sounds follow: a fader, the crowd's intensity, a bar that fills.</summary>
    public void SetParameter(string name, float value) => Order(mixer => mixer.Set(name, value));

    public void Suspend(bool suspend) => Order(mixer =>
    {
        if (!mixer.Pause(suspend)) EngineLog.Error($"The sound device can't {(suspend ? "pause" : "go on")}.");
    });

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

    void Run(string folder, SoundDriver driver)
    {
        var output = SoundOutput.Open(driver);
        using var files = new SoundFiles(folder);
        if (output != null) files.Prepare();
        using var mixer = new Mixer(output, _tables, new SoundBanks(files, _tables.Banks));
        while (!_end.IsCancellationRequested)
        {
            try
            {
                var hasOrder = _orders.TryTake(out var order, mixer.NextUpdate, _end.Token);
                mixer.Update();
                if (!hasOrder) continue;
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
}
