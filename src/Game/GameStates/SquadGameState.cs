/*
 * Opens the squad screen behind a loading view, and leads to PreMatch when the player presses
 * play. Loading checks the squad and waits for a running refresh of the reserve, so both are done
 * before entering shows the view. Between enter and exit, requests for a card go from the bus to
 * the inspector service.
 */
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.GameStates;

/// <summary>The player arranges his eleven, and starts a match from there.</summary>
public sealed class SquadGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SQUADBUILDING);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_SQUADBUILDING);
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        _squadState.SquadContextState = ESquadContextState.FullSquad;
        _squad.ValidateSquadIntegrity();
        // Not awaited, so a slow preload doesn't hold up the squad screen.
        Detached.Run(() => _views.PreloadViewAsync(EViewKey.VideoTransitionStamina, token));
        // The token stands in the condition and isn't passed to Until: a cancelled load ends this
        // wait by making the condition true.
        if (_player.IsRefreshPlayerReserveInProgress) await _frames.Until(() => !_player.IsRefreshPlayerReserveInProgress || token.IsCancellationRequested);
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        // IsSquadMidGame is asked at each request, not once at entering, so the inspector gets the
        // answer of that moment.
        _bus.Subscribe<ShowCardInspectorEvent>((request, _) => _inspector.OpenFromSquad(request, _squad.IsSquadMidGame())).AddTo(_subscriptions);
        try
        {
            await _views.ShowViewAsync(EViewKey.Squad, new SquadBuildingInfo(OnPlayClicked), token);
        }
        finally
        {
            // after a failure too: nobody could press through it
            await _views.HideViewAsync(EViewKey.InGameLoading);
        }
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        _subscriptions.Dispose();
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SQUADBUILDING, delaySeconds: 3);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_SQUADBUILDING);
        // a load that was cancelled has left the loading screen up
        return Task.WhenAll(_views.HideViewAsync(EViewKey.CardInspector, token: token), _views.HideViewAsync(EViewKey.InGameLoading, token: token));
    }

    /// <summary>
    /// The view gets a callback that returns nothing, so the change of state runs detached and the
    /// click doesn't wait for it.
    /// </summary>
    void OnPlayClicked() => Detached.Run(() => _states.SetStateAsync(EGameState.PreMatch));
}
