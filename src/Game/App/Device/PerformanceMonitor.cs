using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Measures how long the parts of the start take and writes it to the log.</summary>
public sealed class PerformanceMonitor(Frames frames)
{
    // from the first moment to the first screen
    public const string InitialLoading = nameof(InitialLoading);

    // steps of the start
    public const string EngineServicesConfig = nameof(EngineServicesConfig);
    public const string RemoteAssetManagerInit = nameof(RemoteAssetManagerInit);
    public const string DownloadPrimaryAssetBundles = nameof(DownloadPrimaryAssetBundles);
    public const string ViewServiceInit = nameof(ViewServiceInit);
    public const string PoolServiceInit = nameof(PoolServiceInit);
    public const string InitializationGameStateOnEnter = nameof(InitializationGameStateOnEnter);
    public const string WelcomeGameStateAutoLogin = nameof(WelcomeGameStateAutoLogin);
    public const string MainMenuGameStateOnLoad = nameof(MainMenuGameStateOnLoad);

    readonly Dictionary<string, double> _starts = [];

    public void StartLoadingRecord(string name) => _starts[name] = frames.RealTime;

    public void StopLoadingRecord(string name)
    {
        if (_starts.Remove(name, out var start)) EngineLog.Log($"[Performance Monitor] {name}: {(frames.RealTime - start) * 1000:0} ms");
        else TinyLog.Error("[Performance Monitor] There is no loading record associated with {0}", name);
    }
}
