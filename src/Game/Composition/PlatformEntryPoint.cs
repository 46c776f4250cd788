/*
 * Brings the platform from built services to a state in which the game scope can be opened. The
 * steps that need one another are awaited in turn: the server's address, then the configuration,
 * then the remote catalogue, the language and the bundles. Views and pools are only set going at
 * the end, and their tasks are left in InitializationProgression for later code to await. A
 * failure of an awaited step goes up to GameRun, which offers another try.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Composition;

/// <summary>The first half of the start: server, configuration, content, texts and fonts. Views and pools get ready meanwhile.</summary>
public sealed class PlatformEntryPoint(
    GameOptions options,
    BackEndEndpointConfig endpoints,
    NetworkSettings network,
    VersionInfo version,
    ApplicationConfigurationManager configuration,
    RemoteAssetManager remoteAssets,
    LocalizationService localization,
    VelmoraViewService views,
    VelmoraPoolingService pools,
    InitializationProgressDataNotifier progress,
    InitializationProgression running,
    PushNotificationsService push,
    ScreenUtility screen,
    PerformanceMonitor monitor) : IProgress<float>
{
    public async Task StartAsync(CancellationToken token)
    {
        monitor.StartLoadingGroup(LoadingGroupLabel.InitialLoading);
        screen.SetNeverSleepTimeout();
        // Until PrepareLanguage has run, tips show only for a language that passes the Latin
        // check; afterwards they are on for every language.
        progress.EnableLoadingTips = LocalizationUtils.IsValidLatinLanguage(localization.GetActiveLanguageCode());
        Detached.Run(RewardUtils.Initialize);
        EngineLog.Log("[Game Version] " + version.VersionToDisplay);
        // Must come before ConfigureApplication, since the endpoints have no addresses from the
        // server search until then.
        endpoints.Initialize(network.GetEndpoints(await options.FindServer()));

        monitor.StartLoadingRecord(PerformanceMonitor.RemoteServicesConfig);
        await configuration.ConfigureApplication(this);
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.RemoteServicesConfig);

        InitializePush();
        await remoteAssets.InitializeCatalog();
        await PrepareLanguage();
        progress.EnableLoadingTips = true;
        await remoteAssets.DownloadRemoteBundles();

        // Not awaited, so StartAsync can end while both still load. A failure in them stays in its
        // task until that is awaited.
        running.ViewServiceInitTask = InitializeViews(token);
        running.PoolServiceInitTask = InitializePools();
    }

    /// <summary>Several steps report at once; the latest holds.</summary>
    public void Report(float fraction) => progress.UpdateCurrentStepProgress(fraction);

    void InitializePush()
    {
        monitor.StartLoadingRecord(PerformanceMonitor.PushNotificationsServiceInit);
        push.Initialize(this);
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.PushNotificationsServiceInit);
    }

    async Task PrepareLanguage()
    {
        // The result can be null as well as false; both lead to the default language.
        if (await localization.DownloadFontsForLanguage(localization.GetActiveLanguageCode()) == true) await localization.LoadFontsForActiveLanguage();
        else await localization.FallbackToDefaultLanguage();
    }

    async Task InitializeViews(CancellationToken token)
    {
        monitor.StartLoadingRecord(PerformanceMonitor.ViewServiceInit);
        await views.InitializeWithProgressAsync(this, token);
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.ViewServiceInit);
    }

    async Task InitializePools()
    {
        monitor.StartLoadingRecord(PerformanceMonitor.PoolServiceInit);
        await pools.InitializeAsync(this);
        progress.IncrementStep();
        monitor.StopLoadingRecord(PerformanceMonitor.PoolServiceInit);
    }
}
