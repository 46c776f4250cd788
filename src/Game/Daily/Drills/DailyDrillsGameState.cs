/*
 * Brings up the daily drills view with its sounds and haptics. Loading requests both banks and
 * preloads the view, entering shows it, and unloading releases the same two banks, so a bank added
 * to the one needs its release in the other.
 */
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Daily;

public sealed class DailyDrillsGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Bus _bus = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_DAILYDRILLS);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_DAILYDRILLS);
        return _views.PreloadViewAsync(EViewKey.DailyDrills, token);
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        await _views.ShowViewAsync(EViewKey.DailyDrills, token);
        // Published after the view is shown, so an entry that fails or is cancelled before that
        // isn't counted.
        _bus.Publish(new DailyDrillsViewAnalyticEvent());
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_DAILYDRILLS, LastSounds);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_DAILYDRILLS);
        return Task.CompletedTask;
    }
}
