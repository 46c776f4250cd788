using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Home;

/// <summary>The way to another language: the list, the question, the font, the change.</summary>
public sealed class LanguagePicker(IViewService views, LocalizationService localization, ToastNotificationService toasts, QueryManager queries, Bus bus)
{
    /// <param name="asksAlways">Without it the player is asked only before a download.</param>
    public Task Show(bool asksAlways) =>
        views.ShowViewAsync(EViewKey.Language, new LanguageViewInitParam(index => Change(index, asksAlways)));

    /// <summary>False when the language stays as it was.</summary>
    async Task<bool> Change(int index, bool asksAlways)
    {
        if (!localization.TryGetLanguageCodeFromIndex(index, out var code)) return false;
        var size = localization.GetDownloadSizeMB(code);
        if ((asksAlways || size > 0) && !await Confirm(size)) return false;
        var hasFont = await localization.DownloadFontsForLanguage(code);
        if (hasFont == false) toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        if (hasFont != true) return false;
        await localization.ChangeLanguage(index);
        bus.Publish(new ChangeLanguageEvent());
        // who isn't signed in tells it with his sign-in
        if (queries.AuthToken != "") Detached.Run(() => TellServer(code));
        return true;
    }

    async Task TellServer(string language)
    {
        var answer = await queries.Send(new SetUserLanguageQuery(LocalizationUtils.ConvertToLanguageCodeBEStandards(language)));
        if (answer.Data == null) TinyLog.Error("The server doesn't know of the new language.");
    }

    async Task<bool> Confirm(float downloadSizeMB)
    {
        var question = new GenericPopupInitParam("SettingsMenu/LanguageConfirm_Title", "SettingsMenu/LanguageConfirm_Desc", "Common/Change", downloadSizeMB);
        return await views.ShowViewAsync(EViewKey.LanguageConfirm, question) is GenericPopup popup && await popup.Answer;
    }
}
