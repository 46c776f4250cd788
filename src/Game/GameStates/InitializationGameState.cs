/*
 * Brings up what the other states rely on: shared sounds and haptics, the main scene and the
 * services' first data. OnLoadAsync waits for the scene and four services together. OnEnterAsync
 * starts toasts, popups, the talent scout and swaps without waiting, and holds the start only for
 * the version check and the leaderboards. If an update is demanded, it turns to ForceUpdate before
 * it counts its step.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Social;
using Velmora.Game.Squad;
using Velmora.Game.TalentScout;
using Velmora.Game.Tutorial;

namespace Velmora.Game.GameStates;

/// <summary>The root of all states: entered once, on the way to the first one, and never left.</summary>
public sealed class InitializationGameState : VelmoraGameState
{
    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly VersionGate _version = null!;
    [Inject] readonly InitializationProgressDataNotifier _progress = null!;
    [Inject] readonly PerformanceMonitor _monitor = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;
    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly StageEventService _stageEvents = null!;
    [Inject] readonly PopupService _popups = null!;
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly GameStage _stage = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_GLOBAL);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_REWARDS);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_REWARDS);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_GLOBAL);
        var mainScene = new ChangeSceneCommandAsync(MainScene.Key, _catalogue, _instantiator, _stage);
        // Attached before ExecuteAsync, so that the first progress isn't missed.
        mainScene.OnProgressUpdated += _progress.UpdateCurrentStepProgress;
        // The scene gets no token, so cancelling the load doesn't stop it. If one of these tasks
        // fails, the load fails too, but only after the others have ended.
        return Task.WhenAll(mainScene.ExecuteAsync(CancellationToken.None), _squadService.Initialize(), _upgrades.Initialize(), _collection.Initialize(), _stageEvents.Initialize());
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _monitor.StartLoadingRecord(PerformanceMonitor.InitializationGameStateOnEnter);
        // Shown without the state's token; of the detached work here only the swaps get it.
        Detached.Run(() => _views.ShowViewAsync(EViewKey.ToastNotification));
        Detached.Run(_popups.InitializeAsync);
        // A static class can't have the state service injected, so it is handed over here.
        GameStateUtils.Initialize(_states);
        _tutorial.Initialize();
        Detached.Run(_scout.InitializeAsync);
        Detached.Run(() => _swaps.InitializeAsync(token));
        await Task.WhenAll(_version.Check(), _leaderboards.InitAsync());
        // Stopped before a possible change to ForceUpdate, so that the change doesn't count in the
        // measured time.
        _monitor.StopLoadingRecord(PerformanceMonitor.InitializationGameStateOnEnter);
        if (_version.MustUpdate) await _states.SetStateAsync(EGameState.ForceUpdate, token);
        _progress.IncrementStep();
    }
}
