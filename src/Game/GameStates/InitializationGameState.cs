using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Squad;

namespace Velmora.Game.GameStates;

/// <summary>The root of all states: entered once, on the way to the first one, and never left.</summary>
public sealed class InitializationGameState : VelmoraGameState
{
    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly InitializationProgressDataNotifier _progress = null!;
    [Inject] readonly PerformanceMonitor _monitor = null!;
    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly SoundPlayer _sounds = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_GLOBAL);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_REWARDS);
        return _squadService.Initialize();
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
