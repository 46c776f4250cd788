using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>The language has changed, and every live text with it. For texts that code has put together.</summary>
public readonly record struct ChangeLanguageEvent;

/// <summary>The settings, with the questions that come before a change which reaches far.</summary>
public sealed class SettingsGameState : VelmoraGameState
{
    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly LocalizationService _localization = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly QueryManager _queries = null!;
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

    Task ShowPopupLanguage() => _views.ShowViewAsync(EViewKey.Language, new LanguageViewInitParam(ChangeLanguage));

    Task OnRedeem() => _views.ShowViewAsync(EViewKey.RedeemCode);

    /// <summary>False when the language stays as it was.</summary>
    async Task<bool> ChangeLanguage(int index)
    {
        if (!_localization.TryGetLanguageCodeFromIndex(index, out var code)) return false;
        var question = new GenericPopupInitParam(
            "SettingsMenu/LanguageConfirm_Title", "SettingsMenu/LanguageConfirm_Desc", "Common/Change", _localization.GetDownloadSizeMB(code));
        if (!await Ask(EViewKey.LanguageConfirm, question)) return false;
        if (!await _localization.DownloadFontsForLanguage(code))
        {
            _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            return false;
        }
        await _localization.ChangeLanguage(index);
        _bus.Publish(new ChangeLanguageEvent());
        Detached.Run(() => TellServer(code));
        return true;
    }

    async Task TellServer(string language)
    {
        var answer = await _queries.Send(new SetUserLanguageQuery(LocalizationUtils.ConvertToLanguageCodeBEStandards(language)));
        if (answer.Data == null) TinyLog.Error("The server doesn't know of the new language.");
    }

    async Task LogOut()
    {
        var question = new GenericPopupInitParam("SettingsMenu/LogOutConfirm_Title", "SettingsMenu/LogOutConfirm_Desc", "SettingsMenu/BTN/LogOut");
        if (await Ask(EViewKey.LogOutConfirm, question)) _bus.Publish(new LogOutEvent());
    }

    Task GoToLogin()
    {
        _bus.Publish(new LoginTriggerEvent(LoginTrigger.SettingLogin));
        return _states.SetStateAsync(EGameState.Login);
    }

    async Task<bool> Ask(EViewKey key, GenericPopupInitParam question) =>
        await _views.ShowViewAsync(key, question) is GenericPopup popup && await popup.Answer;
}
