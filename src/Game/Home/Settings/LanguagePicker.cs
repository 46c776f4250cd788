using Velmora.Game.App;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The way to another language: the list, the question, the font, the change.</summary>
public sealed class LanguagePicker(IViewService views, LocalizationService localization, ToastNotificationService toasts)
{
    /// <param name="asksAlways">Without it the player is asked only before a download.</param>
    /// <param name="changed">Hears the new language's code.</param>
    public Task Show(bool asksAlways, Action<string> changed) =>
        views.ShowViewAsync(EViewKey.Language, new LanguageViewInitParam(index => Change(index, asksAlways, changed)));

    /// <summary>False when the language stays as it was.</summary>
    async Task<bool> Change(int index, bool asksAlways, Action<string> changed)
    {
        if (!localization.TryGetLanguageCodeFromIndex(index, out var code)) return false;
        var size = localization.GetDownloadSizeMB(code);
        if ((asksAlways || size > 0) && !await Confirm(size)) return false;
        if (!await localization.DownloadFontsForLanguage(code))
        {
            toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
            return false;
        }
        await localization.ChangeLanguage(index);
        changed(code);
        return true;
    }

    async Task<bool> Confirm(float downloadSizeMB)
    {
        var question = new GenericPopupInitParam("SettingsMenu/LanguageConfirm_Title", "SettingsMenu/LanguageConfirm_Desc", "Common/Change", downloadSizeMB);
        return await views.ShowViewAsync(EViewKey.LanguageConfirm, question) is GenericPopup popup && await popup.Answer;
    }
}
