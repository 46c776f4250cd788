/*
 * Sets up and tears down what a whole match needs around its individual steps. Loading opens a
 * dependency scope, follows the start and completion events, and makes sure that the presentation
 * config and the player's reserve are ready. Unloading first cleans up the screen if the match was
 * started but not completed, then closes the stream and disposes the scope.
 */
using Autofac;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;
using Velmora.Game.UI;

namespace Velmora.Game.Matches;

/// <summary>Holds the states of a match, and a scope with the services that live for just this match.</summary>
public sealed class MatchGameState : VelmoraGameState
{
    /// <summary>What a match that is left early may still have on the stage.</summary>
    static readonly EViewKey[] MatchViews =
        [EViewKey.CardInspector, EViewKey.HomeSquad, EViewKey.HalfTimeSub, EViewKey.Scoreboard, EViewKey.MatchExperience, EViewKey.MatchInteractions, EViewKey.Squad];

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly Frames _frames = null!;

    readonly Bag _subscriptions = new();
    /// <summary>
    /// Exists from load to unload; null outside that span, which is why unloading checks it.
    /// </summary>
    ILifetimeScope? _scope;
    /// <summary>
    /// True from MatchStartedEvent until MatchCompletedEvent, which the post-match state publishes
    /// on entering. Unloading in between counts as leaving early and triggers Abandon.
    /// </summary>
    bool _isUnfinished;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _scope = Container.BeginLifetimeScope("MatchLifetimeScope", RegisterServices);
        _scope.Inject(this);
        _isUnfinished = false;
        _bus.Subscribe<MatchStartedEvent>(_ => _isUnfinished = true).AddTo(_subscriptions);
        _bus.Subscribe<MatchCompletedEvent>(_ => _isUnfinished = false).AddTo(_subscriptions);
        // Loaded only if no earlier match has set it; the instance outlives this state and its
        // scope.
        ShortMatchExperienceConfig.Instance ??= await _catalogue.LoadAsync<ShortMatchExperienceConfig>(ShortMatchExperienceConfig.Key);
        // A refresh already under way has to end first, so that the match doesn't begin on a
        // reserve that is still being replaced.
        if (_player.IsRefreshPlayerReserveInProgress) await _frames.Until(() => !_player.IsRefreshPlayerReserveInProgress, token);
    }

    protected override async Task OnUnloadAsync(CancellationToken token)
    {
        _subscriptions.Dispose();
        if (_isUnfinished) await Abandon();
        // the next screen asks who was injured
        if (_scope != null) await _scope.Resolve<ShortMatchService>().CloseStream();
        // Disposed only after the stream is closed, because the service that closes it is resolved
        // from this very scope.
        _scope?.Dispose();
        _scope = null;
        _sounds.SetState("AUDIOPARAM_ISMATCH", "FALSE");
    }

    /// <summary>Puts back what the result would have put back.</summary>
    async Task Abandon()
    {
        // the squad screen goes before its context changes: it must not save the changes of half time
        foreach (var key in MatchViews) await _views.DestroyViewAsync(key, isInstant: true);
        _squadState.SquadContextState = ESquadContextState.FullSquad;
        _inspector.ClearInjuredDuringMatchList();
        _bars.TopBarVisibility.Value = true;
        _screen.SetSystemSleepTimeout();
        _sounds.Post("AUE_ENV_MATCH_CROWD_STEADY_STOP");
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_MATCH, 3);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_MATCH);
    }

    public static void RegisterServices(ContainerBuilder builder)
    {
        builder.Service<Matchmaking>();
        // The parameter is matched by type alone: each string in the constructor of MatchWebSocket
        // receives the streamer URL. The URL is looked up when the service is built, not when it
        // is registered.
        builder.Service<MatchWebSocket>().WithParameter(
            (parameter, _) => parameter.ParameterType == typeof(string),
            (_, scope) => scope.Resolve<BackEndEndpointConfig>().Current.WebServiceDivisionStreamerUrl);
        builder.Service<MatchEventList>();
        builder.Service<ShortMatchService>();
        builder.Service<InjuryBreak>();
        builder.Service<KeyEventsService>();
    }
}
