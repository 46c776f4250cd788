namespace Velmora.Game;

/// <summary>The root of all states: entered once, on the way to the first one, and never left.</summary>
public sealed class InitializationGameState : VelmoraGameState
{
    VelmoraGameStateService _states = null!;
    IViewService _views = null!;
    QueryManager _queries = null!;
    InitializationProgressDataNotifier _progress = null!;
    PerformanceMonitor _monitor = null!;
    SoundPlayer _sounds = null!;

    public void Inject(
        VelmoraGameStateService states, IViewService views, QueryManager queries,
        InitializationProgressDataNotifier progress, PerformanceMonitor monitor, SoundPlayer sounds)
    {
        _states = states;
        _views = views;
        _queries = queries;
        _progress = progress;
        _monitor = monitor;
        _sounds = sounds;
    }

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_GLOBAL);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_REWARDS);
        return Task.CompletedTask;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _monitor.StartLoadingRecord(PerformanceMonitor.InitializationGameStateOnEnter);
        Detached.Run(() => _views.ShowViewAsync(EViewKey.ToastNotification));
        GameStateUtils.Initialize(_states);
        var version = (await _queries.Send(new CheckForceUpdateQuery())).Data;
        _monitor.StopLoadingRecord(PerformanceMonitor.InitializationGameStateOnEnter);
        if (version == null) TinyLog.Error("The server didn't say whether this version may play");
        else if (version.MustUpdate) await _states.SetStateAsync(EGameState.ForceUpdate, token);
        _progress.IncrementStep();
    }
}
