/*
 * Runs the versus event as a state of the game: loading readies the view with its sounds and
 * haptics, entering tells the story if need be and then shows the view, and leaving takes it down.
 * The key of the view is settled on loading, and the later steps rely on it.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The screen of the versus event, after its story for who hasn't heard it.</summary>
public sealed class VersusEventGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;

    /// <summary>
    /// Kept from loading on, so that leaving finds the view that was shown even if the active event
    /// has changed since.
    /// </summary>
    EViewKey _activeEventView;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _activeEventView = _versus.GetActiveEventConfig()?.View ?? EViewKey.VersusEvent;
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_VIPEVENTS);
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_VIPEVENTS);
        return _views.PreloadViewAsync(_activeEventView, token);
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        // Awaited first, so the event's view doesn't open under the story.
        await ShowStoryIntroIfNotSeen(token);
        await _views.ShowViewAsync(_activeEventView, token);
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        // A view that is already on its way back to the main menu closes itself and mustn't be
        // destroyed here as well. The closing isn't awaited, so the next state needn't wait for
        // it.
        if (_views.TryGetView<VersusEventView>(_activeEventView, out var view) && !view.IsClosingAndReturningToMainMenu)
            Detached.Run(() => _views.DestroyViewAsync(view, token: token));
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_VIPEVENTS, LastSounds);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_VIPEVENTS);
        return Task.CompletedTask;
    }

    async Task ShowStoryIntroIfNotSeen(CancellationToken token)
    {
        ClientGameStateObject? known = null;
        // The cover stays until the server's record is in; known remains null if none came.
        await _views.BehindCover(async () => known = await _clientState.GetClientGameState(), token);
        // who has a side has heard the story, also when the server can't tell
        if (known == null && _versus.IsTeamSelected) return;
        // The record keeps the id of the event whose story was played, so the next event, with
        // another id, tells its own. Once the reward is claimed, no story is told.
        if (_versus.GetActiveEvent() is not { State: not VersusEventState.RewardClaimed } versus || versus.EventId == known?.DueloIdIntroPlayed) return;
        if (_versus.GetActiveEventConfig() is not { OnBoarding: not EOnBoarding.None and var story }) return;
        await _stories.StartOnBoardingAsync(story, forced: true);
        // Noted only after the story has run, so one that fails midway is told again next time.
        // The screen doesn't wait for the saving.
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.DueloIdIntroPlayed = versus.EventId));
    }
}
