using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.GameStates;

/// <summary>Home has opened for a player who has the tutorial before him.</summary>
public readonly record struct FirstMainMenuPromptEvent;

/// <param name="LoadingTime">Seconds.</param>
public readonly record struct HomePageLoadingCompletedAnalyticEvent(float LoadingTime);

/// <summary>
/// The home screen. On the way to it everything is fetched that home and the screens after it show; then whatever waits for the player greets him,
/// one after the other.
/// </summary>
public sealed class MainMenuGameState : VelmoraGameState
{
    /// <summary>The screens that a player opens next.</summary>
    static readonly EViewKey[] NextScreens =
        [EViewKey.Squad, EViewKey.Collection, EViewKey.Shop, EViewKey.GameModeIntro, EViewKey.TalentScout, EViewKey.Training, EViewKey.CardInspector, EViewKey.ExploreProfiles];

    [Inject] readonly VelmoraGameStateService _states = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly InitializationProgressDataNotifier _progress = null!;
    [Inject] readonly PerformanceMonitor _monitor = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly IHomeTable _home = null!;
    [Inject] readonly HomeGreeter _greeter = null!;

    readonly Bag _subscriptions = new();

    CancellationTokenSource _visit = new();
    int _knownLosses;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        var start = _frames.RealTime;
        // whichever way he has come, he is no longer on his way to a division match
        _player.DivisionDataContainer = null;
        _subscriptions.Dispose();
        _bus.Subscribe<ShopGetLatestEvent>(_ => Detached.Run(OnShopGetLatest)).AddTo(_subscriptions);
        // what finds the player at home loads nothing
        _bus.Subscribe<LoadStateCompletedEvent>(_ => Detached.Run(_greeter.GreetAgain)).AddTo(_subscriptions);
        _bus.Subscribe<GameStateChangeEvent>(PromptAfterFailure).AddTo(_subscriptions);
        var offers = _shop.HasSpecialOffers ? Task.CompletedTask : _shop.GetLatest(forceUpdate: true, token);
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        _monitor.StartLoadingRecord(PerformanceMonitor.MainMenuGameStateOnLoad);
        _progress.UpdateCurrentStepProgress(0);
        try
        {
            // asked for first: home opens with these answers, and forty other requests follow
            var needed = Task.WhenAll(
                _player.RefreshDivisionSquadAsync(), _player.UpdateGlobalRanking(), _versus.GetLatest(), _tutorial.FetchLastSeasonFinished(), _stage.FetchActiveStageEvent());
            FetchInBackground(token);
            await needed;
            _player.SetActiveSquad(_player.DivisionSquadId);
            _player.UpdateFeatureUnlock();
            await _views.ShowViewAsync(EViewKey.MainMenu, token);
            PromptTutorial();
        }
        finally
        {
            // after a failure too: nobody could press through it
            await _views.HideViewAsync(EViewKey.InGameLoading);
            _monitor.StopLoadingRecord(PerformanceMonitor.MainMenuGameStateOnLoad);
        }
        await offers;
        _bars.TopBarVisibility.Value = _bars.TabBarVisibility.Value = true;
        _progress.UpdateCurrentStepProgress(1);
        _progress.IncrementStep();
        _bus.Publish(new HomePageLoadingCompletedAnalyticEvent((float)(_frames.RealTime - start)));
    }

    /// <summary>Nobody waits for the greeting: who goes on at once finds the way free.</summary>
    protected override Task OnEnterAsync(CancellationToken token)
    {
        _states.FinishInitialLoading();
        _screen.SetSystemSleepTimeout();
        _sounds.SetState("AUDIOPARAM_ISMATCH", "FALSE");
        _visit = new();
        Detached.Run(() => Greet(_visit.Token));
        return Task.CompletedTask;
    }

    protected override Task OnExitAsync(CancellationToken token)
    {
        _visit.Cancel();
        return Task.CompletedTask;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _subscriptions.Dispose();
        return Task.CompletedTask;
    }

    async Task Greet(CancellationToken left)
    {
        try
        {
            await _greeter.Greet(left);
        }
        finally
        {
            if (!left.IsCancellationRequested && _views.TryGetView<HomeScreen>(EViewKey.MainMenu, out var home)) home.ReadyToPlay = true;
        }
    }

    void PromptTutorial()
    {
        if (_player.GetUserDetails() is { FtueCompleted: false }) _bus.Publish(new FirstMainMenuPromptEvent());
    }

    /// <summary>The failure has broken the tutorial's step off, and a home that stays open isn't loaded again.</summary>
    async Task PromptAfterFailure(GameStateChangeEvent change, CancellationToken token)
    {
        if (change is { AfterError: true, State: EGameState.MainMenu } && _views.TryGetView(EViewKey.MainMenu, out var home))
        {
            FetchWhatChangedUnseen();
            await _frames.Next(home.CloseCancellationToken);
            PromptTutorial();
        }
    }

    /// <summary>An offer may have come that is announced, and the stage's shop may have closed.</summary>
    async Task OnShopGetLatest()
    {
        FetchWhatChangedUnseen();
        if (_greeter.HasGreeted && _player.CanShowInAppMessaging()) await _announcements.ShowPopupIfNeeded("Home", maintenanceOnly: false, _visit.Token);
    }

    void FetchInBackground(CancellationToken token)
    {
        if (_shop.HasSpecialOffers) Detached.Run(() => _shop.GetLatest(forceUpdate: true, token));
        if (_player.Experiments.LeaguesEnabled)
        {
            Detached.Run(FetchLeagueConfigs);
            Detached.Run(() => _views.PreloadViewAsync(EViewKey.LeagueSquadBuilding, token));
        }
        _greeter.Prepare();
        FetchWhatChangedUnseen();
        foreach (var fetch in _home.Fetches) Detached.Run(fetch);
        foreach (var key in NextScreens) Detached.Run(() => _views.PreloadViewAsync(key, token));
    }

    /// <summary>A lost answer may have held a prize, and stage tokens turn into coins when their shop closes.</summary>
    void FetchWhatChangedUnseen()
    {
        if (_knownLosses != _queries.LostAnswers) Detached.Run(_player.RefreshCardsAndWallet);
        else if (_player.GetUserUserCurrency(CurrencyType.WORLD_STAGE_CURRENCY) > 0) _player.RefreshWalletAfter([RewardKinds.StageCurrency]);
        _knownLosses = _queries.LostAnswers;
    }

    async Task FetchLeagueConfigs()
    {
        var result = await _leagues.FetchLeagueConfigs();
        if (result == ELeagueInitializationResult.Error) return;
        if (result == ELeagueInitializationResult.Success)
        {
            await _player.RefreshAllSquadsAsync();
            await _player.SetDivisionSquad(_leagues.SquadIds);
            Detached.Run(_leagues.GetFreeKickLeagueStatBoosts);
        }
        // a player who has gone on meanwhile is at a league's squad
        if (_states.CurrentStateRp.CurrentValue != EGameState.QuickMatch) _player.SetActiveSquad(_player.DivisionSquadId);
    }
}
