using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.GameStates;

/// <summary>Signs the player in like the last time and takes him home, or else to the sign-in screen. Also begun again when the connection was lost.</summary>
public sealed class WelcomeGameState : VelmoraGameState
{
    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly AuthenticationManager _authentication = null!;
    [Inject] readonly LoginService _login = null!;
    [Inject] readonly UserInfoService _names = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly FtueService _tutorial = null!;
    [Inject] readonly DeepLinkService _links = null!;
    [Inject] readonly VersionGate _version = null!;
    [Inject] readonly IApplicationErrorService _errors = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly InitializationProgressDataNotifier _progress = null!;
    [Inject] readonly PerformanceMonitor _monitor = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _signInProgress;

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _signInProgress ??= _bus.Subscribe<BootLoginProgressEvent>(signIn => _progress.UpdateCurrentStepProgress(signIn.Value));
        if (await IsServerResting(token) || !await MayThisVersionPlay(token)) return;
        var mustAsk = _authentication.HasLoggedOut || _login.LoginTrigger == LoginTrigger.PickYourStarFlow && !_authentication.IsPlayerKnown;
        var login = mustAsk ? default : await LogIn();
        token.ThrowIfCancellationRequested();
        // the player reads that the server can't be reached; then this state begins anew
        if (login.IsUnreachable) return;
        if (!login.Success) await GoToLogin(token);
        else if (_names.IsUnconfirmed) await _states.SetStateAsync(EGameState.UserInfo, token);
        else await GoToMainMenuOrProcessDeeplink(token);
    }

    /// <summary>True when the player can't play now: he has been told, and the game waits in another state.</summary>
    async Task<bool> IsServerResting(CancellationToken token)
    {
        await _frames.Until(() => _announcements.IsInitialRemoteConfigFetched, token);
        var isAnnounced = _announcements.IsGlobalMaintenanceInProgress("Boot");
        if (isAnnounced || _states.PreloaderScreenController == null) await _views.ShowViewAsync(EViewKey.Welcome, token);
        if (!isAnnounced) return false;
        _states.PreloaderScreenController?.Hide();
        var result = await _announcements.ShowPopupIfNeeded("Boot", maintenanceOnly: true);
        if (result.IsChangingGameState) _states.FinishInitialLoading();
        else _states.PreloaderScreenController?.Show();
        return result.IsChangingGameState;
    }

    /// <summary>A check that had no answer is made again. When it fails once more the player reads so, and this state begins anew.</summary>
    async Task<bool> MayThisVersionPlay(CancellationToken token)
    {
        if (!_version.IsPassed) await _version.Check();
        token.ThrowIfCancellationRequested();
        if (_version.MustUpdate) await _states.SetStateAsync(EGameState.ForceUpdate, token);
        else if (!_version.IsPassed) _errors.Report(new QueryFailedError(Terms.Get("Popups/ErrorDesc"), EGameState.Welcome));
        return _version.IsPassed;
    }

    async Task<LoginResult> LogIn()
    {
        _monitor.StartLoadingRecord(PerformanceMonitor.WelcomeGameStateAutoLogin);
        var result = await _authentication.AutoLoginAsync();
        _monitor.StopLoadingRecord(PerformanceMonitor.WelcomeGameStateAutoLogin);
        // who has closed the game during the trial match goes on with that
        if (result.Success && !_player.GetFtueCompletionStatus() && _tutorial.CurrentVariant == EFtueVariant.Default) await _tutorial.InitializeAsync();
        if (result.Success || result.IsUnreachable) return result;
        _progress.UpdateCurrentStepProgress(0.66f);
        await _tutorial.InitializeAsync();
        _bus.Publish(new LoginTriggerEvent(LoginTrigger.FtueNewUserFlow));
        return result;
    }

    Task GoToLogin(CancellationToken token)
    {
        _progress.IncrementStep();
        _progress.IncrementStep();
        Detached.Run(() => _tutorial.RetrieveFtueVariantForTestAsync(GetVariantQuery.FtueSquadBuilder));
        return _states.SetStateAsync(EGameState.Login, token);
    }

    async Task GoToMainMenuOrProcessDeeplink(CancellationToken token)
    {
        _progress.IncrementStep();
        // a link's screen may greet the player with something that he must see to go on
        if (_links is { IsDeepLink: true, Target: not EGameState.MainMenu })
        {
            _progress.IncrementStep();
            await _views.ShowViewAsync(EViewKey.Welcome, token);
            _states.FinishInitialLoading();
        }
        await _links.GoToLinkOr(EGameState.MainMenu, token);
    }
}
