using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Tutorial;

namespace Velmora.Game.GameStates;

/// <summary>The sign-in screen is about to open. A tutorial that begins now comes before it.</summary>
public readonly record struct FirstLoginPromptEvent;

/// <summary>Nobody is signed in, or a guest wants an account.</summary>
public sealed class LoginGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly FtueService _classic = null!;
    [Inject] readonly LoginService _login = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    /// <summary>Once in a run: stars that don't come lead back here, and must not keep the player from signing in.</summary>
    bool _hasOfferedStars;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_LOGIN);
        return Task.CompletedTask;
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _player.PickYouStarFeatureFlagEnabled = false;
        _bus.Publish(new FirstLoginPromptEvent());
        if (_tutorial.IsActive) await WaitForTutorial(token);
        _sounds.Post("AUE_PRELOGIN_MUSIC_LOOP_START");
        _sounds.Post("AUE_PRELOGIN_LOGINSCREEN_AMBIENT_LOOP_START");
        await _views.ShowViewAsync(TakeFirstScreen(), new Info(_login.IsNewPlayer ? LoginState.FreePack : LoginState.Default), token);
        if (_states.PreloaderScreenController != null) _sounds.PlayBootLoaded();
        _states.FinishInitialLoading();
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        _screen.SetSystemSleepTimeout();
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.Post("AUE_PRELOGIN_LOGINSCREEN_AMBIENT_LOOP_STOP");
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_LOGIN, LastSounds);
        return Task.CompletedTask;
    }

    /// <summary>The boot screen would cover it.</summary>
    async Task WaitForTutorial(CancellationToken token)
    {
        if (_states.PreloaderScreenController != null)
        {
            await _views.ShowViewAsync(EViewKey.Welcome, token);
            _sounds.PlayBootLoaded();
            _states.FinishInitialLoading();
        }
        await _frames.UntilPatiently(() => !_tutorial.IsActive, token);
    }

    EViewKey TakeFirstScreen()
    {
        if (_hasOfferedStars || _login.LoginTrigger != LoginTrigger.FtueNewUserFlow || _classic.CurrentVariant != EFtueVariant.B) return EViewKey.Login;
        _hasOfferedStars = true;
        return EViewKey.PickYourStar;
    }
}
