/*
 * Loads a sound bank and preloads two views, then shows the settings view with four callbacks that
 * do all further work. One opens the language picker, one the view for redeeming a code, one goes
 * to the login state, and one asks before it announces a log-out.
 */
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.Home;

namespace Velmora.Game.GameStates;

/// <summary>The settings, with the questions that come before a change which reaches far.</summary>
public sealed class SettingsGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly LanguagePicker _languages = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    protected override Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SETTINGS);
        return Task.WhenAll(_views.PreloadViewAsync(EViewKey.Settings, token), _views.PreloadViewAsync(EViewKey.RedeemCode, token));
    }

    protected override Task OnEnterAsync(CancellationToken token) =>
        _views.ShowViewAsync(EViewKey.Settings, new SettingViewInitParam(ShowPopupLanguage, GoToLogin, LogOut, OnRedeem), token);

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SETTINGS, LastSounds);
        return Task.CompletedTask;
    }

    Task ShowPopupLanguage() => _languages.Show(asksAlways: true);

    Task OnRedeem() => _views.ShowViewAsync(EViewKey.RedeemCode);

    async Task LogOut()
    {
        var question = new GenericPopupInitParam("SettingsMenu/LogOutConfirm_Title", "SettingsMenu/LogOutConfirm_Desc", "SettingsMenu/BTN/LogOut");
        // Only the event goes out here: the state neither ends the session nor changes the screen
        // itself, but leaves both to whoever listens.
        if (await Ask(EViewKey.LogOutConfirm, question)) _bus.Publish(new LogOutEvent());
    }

    Task GoToLogin()
    {
        // Published before the change of state, so that the reason is out before the login state
        // is asked for.
        _bus.Publish(new LoginTriggerEvent(LoginTrigger.SettingLogin));
        return _states.SetStateAsync(EGameState.Login);
    }

    /// <summary>
    /// False also when the call returns no GenericPopup, so a question that couldn't be put counts
    /// as a refusal.
    /// </summary>
    async Task<bool> Ask(EViewKey key, GenericPopupInitParam question) =>
        await _views.ShowViewAsync(key, question) is GenericPopup popup && await popup.Answer;
}
