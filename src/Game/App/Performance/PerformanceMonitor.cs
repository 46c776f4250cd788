/*
 * Times the steps and groups of the start and records each duration in a Prometheus histogram
 * named after the step. Start takes an id from the tuner, notes the time under it and pushes it on
 * the stack of its key; TryStop pops the latest id and observes the seconds since. Groups and
 * steps have stacks of their own but share the ids and _startTimes. The tuner gets the same
 * durations for the log.
 */
using System.Runtime.InteropServices;
using Prometheus;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Measures how long the steps of the start take, into a histogram for each. A step may be open several times: a stop ends the latest.</summary>
public sealed class PerformanceMonitor(Frames frames)
{
    /// <summary>
    /// The whole pair is the key, so a stop must name the same source as its start. The histogram
    /// takes its name from Name alone.
    /// </summary>
    public static readonly LoadingRecordDesc
        RemoteServicesConfig = new(LoadingRecordName.RemoteServicesConfig, LoadingSource.Network),
        RemoteAssetManagerInit = new(LoadingRecordName.RemoteAssetManagerInit, LoadingSource.Network),
        ViewServiceInit = new(LoadingRecordName.ViewServiceInit, LoadingSource.Network),
        PoolServiceInit = new(LoadingRecordName.PoolServiceInit, LoadingSource.Apk),
        PlatformContainerResolve = new(LoadingRecordName.PlatformContainerResolve, LoadingSource.Memory),
        PushNotificationsServiceInit = new(LoadingRecordName.PushNotificationsServiceInit, LoadingSource.Network),
        DownloadPrimaryAssetBundles = new(LoadingRecordName.DownloadPrimaryAssetBundles, LoadingSource.Network),
        ConsentSdkInit = new(LoadingRecordName.ConsentSdkInit, LoadingSource.Network),
        InitializationGameStateOnEnter = new(LoadingRecordName.InitializationGameStateOnEnter, LoadingSource.Memory),
        WelcomeGameStateAutoLogin = new(LoadingRecordName.WelcomeGameStateAutoLogin, LoadingSource.Network),
        MainMenuGameStateOnLoad = new(LoadingRecordName.MainMenuGameStateOnLoad, LoadingSource.Apk);

    /// <summary>
    /// Upper bounds in seconds, from 5 ms to 10 s. What takes longer counts just in the histogram's
    /// endless last bucket.
    /// </summary>
    static readonly double[] Buckets = [0.005, 0.01, 0.025, 0.05, 0.075, 0.1, 0.25, 0.5, 0.75, 1, 2.5, 5, 7.5, 10];

    readonly PerformanceTuner _tuner = new();
    /// <summary>
    /// Ids come from one rising counter, so a group and a step can't overwrite each other's time
    /// here.
    /// </summary>
    readonly Dictionary<ulong, double> _startTimes = [];
    readonly Dictionary<LoadingGroupLabel, Stack<ulong>> _groupIds = [];
    readonly Dictionary<LoadingRecordDesc, Stack<ulong>> _recordIds = [];

    /// <summary>What the reports of a sign-in tell of the machine. A desktop has no model, only a kind of processor.</summary>
    public static IReadOnlyList<(string Key, string Value)> CommonParameters => field ??=
    [
        ("app_version", VersionInfo.OfThisProgram.ClientVersion), ("device_model", RuntimeInformation.OSArchitecture.ToString()),
        ("os_platform", RuntimeInformation.RuntimeIdentifier), ("os_version", Environment.OSVersion.VersionString),
    ];

    /// <summary>The game's metrics, and none of the process. They stay in memory unless they are pushed.</summary>
    public CollectorRegistry Registry { get; } = Metrics.NewCustomRegistry();

    public void StartMonitoring() => _tuner.Start();

    /// <summary>
    /// Lines still waiting for the player's consent are discarded. The histograms go on being
    /// filled, as they don't depend on the tuner running.
    /// </summary>
    public void StopMonitoring() => _tuner.Stop();

    /// <summary>The player has consented. A monitor that was stopped stays so.</summary>
    public void AllowReports() => _tuner.Allow();

    public void StartLoadingGroup(LoadingGroupLabel label) => Start(_groupIds, label);

    /// <summary>
    /// A stop without an open start records nothing and logs an error.
    /// </summary>
    public void StopLoadingGroup(LoadingGroupLabel label)
    {
        if (!TryStop(_groupIds, label, label.ToString(), "Loading group with duration in seconds"))
            TinyLog.Error("[Performance Monitor] There is no loading group id associated with label {0}", label);
    }

    public void StartLoadingRecord(LoadingRecordDesc desc) => Start(_recordIds, desc);

    public void StopLoadingRecord(LoadingRecordDesc desc)
    {
        if (!TryStop(_recordIds, desc, desc.Name.ToString(), "Loading record with duration in seconds"))
            TinyLog.Error("[Performance Monitor] There is no loading record associated with {0}", desc.Name);
    }

    /// <summary>
    /// The library gives back the counter that the registry already has under this name, so
    /// repeated calls add to one count.
    /// </summary>
    public void Count(string name, string help) => Metrics.WithCustomRegistry(Registry).CreateCounter(name, help).Inc();

    void Start<TKey>(Dictionary<TKey, Stack<ulong>> open, TKey key) where TKey : notnull
    {
        var id = _tuner.StartRecording();
        _startTimes[id] = frames.RealTime;
        open.TryAdd(key, []);
        open[key].Push(id);
    }

    bool TryStop<TKey>(Dictionary<TKey, Stack<ulong>> open, TKey key, string name, string help) where TKey : notnull
    {
        // False when the key was never started or its starts have all been stopped. Removing the
        // time along with the id keeps _startTimes down to the open measurements.
        if (!open.TryGetValue(key, out var ids) || !ids.TryPop(out var id) || !_startTimes.Remove(id, out var start)) return false;
        // If one step starts at 1.0 and again at 1.4, a stop at 2.0 measures 0.6 and the next, at
        // 2.5, measures 1.5.
        var seconds = frames.RealTime - start;
        _tuner.StopRecording(name, seconds);
        Metrics.WithCustomRegistry(Registry).CreateHistogram(name, help, new HistogramConfiguration { Buckets = Buckets }).Observe(seconds);
        return true;
    }
}
