using Material.Icons;
using Newtonsoft.Json;
using Velmora.Game.App;
using Velmora.Game.Framework;

namespace Velmora.Game.Analytics;

/// <summary>Asks the player what may be recorded, and keeps his answers on this machine.</summary>
public sealed class ConsentService(PreferenceStore preferences, NativeDialog dialog, AnalyticsSettings settings, GameOptions options, PerformanceMonitor monitor)
{
    /// <summary>In the preference store. It outlasts a sign-out.</summary>
    public const string AnswersKey = "CONSENTS";

    IReadOnlyList<ConsentEntry> _consents = [];

    /// <summary>Opens the sinks that may be open, and asks first where the player has yet to say so.</summary>
    public async Task Activate(IAnalyticsService analytics)
    {
        if (InitializeConsent() is not { } status) return;
        if (!status.IsBannerRequired) analytics.ActivateAnalytics();
        else analytics.ActivateAnalytics(status.ShouldCollectConsent ? await ShowFirstLayer() : status.Consents);
    }

    /// <summary>Nothing when the answers can't be read: no sink opens in this run, and the next one asks again.</summary>
    ConsentStatus? InitializeConsent()
    {
        monitor.StartLoadingRecord(PerformanceMonitor.ConsentSdkInit);
        try
        {
            var answers = JsonConvert.DeserializeObject<Dictionary<string, bool>>(preferences.GetText(AnswersKey))?.Select(answer => new ConsentEntry(answer.Key, answer.Value)).ToList()
                ?? (options.Consent is { } given ? ConsentEntry.All(settings, given) : null);
            _consents = answers ?? ConsentEntry.All(settings, isGranted: !settings.IsConsentBannerRequired);
            return new(settings.IsConsentBannerRequired || answers != null, ShouldCollectConsent: answers == null, _consents);
        }
        catch (JsonException failure)
        {
            TinyLog.Error("ConsentKit :: Initialization failed. " + failure.Message);
            preferences.Delete(AnswersKey);
            return null;
        }
        finally
        {
            monitor.StopLoadingRecord(PerformanceMonitor.ConsentSdkInit);
        }
    }

    /// <summary>One question for all sinks. Neither answer is the main one, and Escape says no.</summary>
    async Task<IReadOnlyList<ConsentEntry>> ShowFirstLayer()
    {
        DialogButton[] answers = [new(0, Terms.Get("Popups/Consent_Yes"), IsNeutral: true), new(1, Terms.Get("Popups/Consent_No"), IsWayBack: true, IsNeutral: true)];
        var question = new Dialog(Terms.Get("Popups/Consent_Title"), Terms.Get("Popups/Consent_Desc"), answers) { Icon = MaterialIconKind.ShieldAccount, Details = new ConsentPanel() };
        return Keep(ConsentEntry.All(settings, isGranted: await dialog.Show(question) == 0));
    }

    /// <summary>A switch for each sink.</summary>
    public async Task<IReadOnlyList<ConsentEntry>> ShowSecondLayer()
    {
        var panel = new ConsentPanel();
        var chosen = panel.Offer(settings, _consents);
        await dialog.Show(new(Terms.Get("SettingsMenu/ConsentSettings"), Terms.Get("SettingsMenu/ConsentSettings_Desc"), [new(0, Terms.Get("Common/Ok"), IsWayBack: true)]) { Icon = MaterialIconKind.ShieldAccount, Details = panel });
        return Keep(chosen());
    }

    IReadOnlyList<ConsentEntry> Keep(IReadOnlyList<ConsentEntry> consents)
    {
        preferences.Set(AnswersKey, JsonConvert.SerializeObject(consents.ToDictionary(entry => entry.DataProcessor, entry => entry.IsGranted)));
        return _consents = consents;
    }
}
