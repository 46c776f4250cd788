using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.App;

/// <summary>Asks the game server at intervals whether it can be reached, and reports a lost connection once.</summary>
public sealed class InternetWatcherService(HttpService http, IApplicationErrorService errors, Frames frames) : IDisposable
{
    public const int FakeDisconnectionSeconds = 10;

    const int CheckIntervalOnline = 5;
    const int CheckIntervalOffline = 1;

    readonly CancellationTokenSource _lifetime = new();
    double _fakeEnd;
    int _asked, _answered;

    public bool IsInternetAvailable { get; private set; } = true;

    bool IsFakingDisconnection => frames.GameTime < _fakeEnd;

    /// <summary>Begins to watch. The server's address must be known.</summary>
    public void Initialize() => Detached.Run(WatchAsync);

    /// <summary>Asks the server now. An earlier question may still hang: what it brings after this one's answer is old.</summary>
    public async Task Check()
    {
        var question = ++_asked;
        var isAvailable = await http.TestInternetConnection() && !IsFakingDisconnection;
        if (question < _answered) return;
        _answered = question;
        Update(isAvailable);
    }

    /// <summary>For developers: a connection that is lost for some seconds, or until the next call.</summary>
    public void ToggleFakeDisconnection()
    {
        _fakeEnd = IsFakingDisconnection ? 0 : frames.GameTime + FakeDisconnectionSeconds;
        if (IsFakingDisconnection) Update(isAvailable: false);
    }

    public void Dispose() => _lifetime.Cancel();

    async Task WatchAsync()
    {
        while (true)
        {
            await Check();
            await frames.Delay(IsInternetAvailable ? CheckIntervalOnline : CheckIntervalOffline, _lifetime.Token);
        }
    }

    void Update(bool isAvailable)
    {
        var isLost = IsInternetAvailable && !isAvailable;
        IsInternetAvailable = isAvailable;
        if (isLost) errors.Report(new NoInternetError(IsFakingDisconnection));
    }
}
