/*
 * Runs a visit to the scout: the banks are loaded, OnEnterAsync opens the view through Open, then
 * listens for gift links until OnExitAsync cancels _stateCts. If Open finds no recommendations,
 * the player gets a toast and the service is told to close.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>The visit to the scout, and where a gift's link leads. Without a deal the player is told and goes home.</summary>
public sealed class TalentScoutGameState : VelmoraGameState
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Bus _bus = null!;

    CancellationTokenSource _stateCts = new();

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_TALENTSCOUT);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_TALENTSCOUT);
        return Task.CompletedTask;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        // A new source for each visit, since leaving cancels the old one. It must exist before
        // Open, which hands its token to the service.
        _stateCts = new();
        // Announcements are asked only once the FTUE status is true. If they lead elsewhere,
        // nothing is opened or subscribed.
        if (_player.GetFtueCompletionStatus() && await _announcements.LeadElsewhere("TalentScout")) return;
        if (!await Open(token))
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "TalentScout/FeatureUnavailable", Delay: 4));
            _scout.OnCloseTalentScout();
            return;
        }
        _bus.Subscribe<OpenWithDeeplinkEvent>(_ => Detached.Run(_scout.HandleGiftReceivedFromDeeplink)).RegisterTo(_stateCts.Token);
        // a link that comes before the focus only asks for this state once more
        _bus.Subscribe<LoadStateCompletedEvent>(_ => Detached.Run(_scout.HandleGiftReceivedFromDeeplink)).RegisterTo(_stateCts.Token);
        // The subscriptions hear only later events; a link that brought the player here is handled
        // by this direct call.
        await _scout.HandleGiftReceivedFromDeeplink();
        _bus.Publish(new TalentScoutViewAnalyticEvent());
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        _bars.TopBarWalletContentState.Value = default;
        // Ends both subscriptions and cancels the token given to OpenTalentScout.
        _stateCts.Cancel();
        // Fetches the deal again only if a request was left without an answer; it runs detached,
        // so leaving doesn't wait for it.
        Detached.Run(_scout.SettleDoubts);
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_TALENTSCOUT, delaySeconds: 5);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_TALENTSCOUT);
        return Task.CompletedTask;
    }

    async Task<bool> Open(CancellationToken token)
    {
        try
        {
            await _views.ShowViewAsync(EViewKey.InGameLoading, token);
            // The token ends only the waiting; the initialization itself goes on.
            await _scout.InitializeAsync().WaitAsync(token);
            if (!_scout.HasReceivedRecommendations) return false;
            await _scout.OpenTalentScout(_stateCts.Token);
            await _views.ShowViewAsync(EViewKey.TalentScout, token);
            return true;
        }
        finally
        {
            // Runs on success, on a missing deal and on a fault, and without the token, so a
            // cancelled entry still takes the loading view away.
            await _views.HideViewAsync(EViewKey.InGameLoading);
        }
    }
}
