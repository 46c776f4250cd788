using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Social;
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
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;
    [Inject] readonly InitializationProgressDataNotifier _progress = null!;
    [Inject] readonly PerformanceMonitor _monitor = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly Bus _bus = null!;
    [Inject] readonly ScreenUtility _screen = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PickOneBundleConfig _teams = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly DailyRewardsService _dailyRewards = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly FtueService _scriptedTutorial = null!;
    [Inject] readonly SupportDesk _support = null!;
    [Inject] readonly DeepLinkService _links = null!;
    [Inject] readonly FriendsReferralService _friends = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;

    readonly Bag _subscriptions = new();

    // asked for with all the rest: a home that is seen must not wait for one answer after the other
    Task _pendingRewards = Task.CompletedTask, _parkedLink = Task.CompletedTask;
    Task<bool> _streak = Task.FromResult(false);

    int _knownLosses;
    bool _wasShopAnswerLost;
    bool _canShowDynamicPopup;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        var start = _frames.RealTime;
        ListenToShop();
        // a link that finds the player at home loads nothing
        _bus.Subscribe<LoadStateCompletedEvent>(_ => Detached.Run(() => _canShowDynamicPopup ? TakeInvitation() : Task.CompletedTask)).AddTo(_subscriptions);
        _bus.Subscribe<GameStateChangeEvent>(PromptAfterFailure).AddTo(_subscriptions);
        var offers = _shop.HasSpecialOffers ? Task.CompletedTask : _shop.GetLatest(forceUpdate: true, token);
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        _monitor.StartLoadingRecord(PerformanceMonitor.MainMenuGameStateOnLoad);
        _progress.UpdateCurrentStepProgress(0);
        try
        {
            // asked for first: home opens with these answers, and forty other requests follow
            var needed = Task.WhenAll(
                _player.RefreshDivisionSquadAsync(), _versus.GetLatest(), _tutorial.FetchLastSeasonFinished(), _stage.FetchActiveStageEvent());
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

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _states.FinishInitialLoading();
        _screen.SetSystemSleepTimeout();
        _sounds.SetState("AUDIOPARAM_ISMATCH", "FALSE");
        try
        {
            await Greet(token);
            // what greets the player may have led him on, and home is unloaded by now
            _canShowDynamicPopup = IsActive && !token.IsCancellationRequested;
        }
        finally
        {
            if (_views.TryGetView<HomeScreen>(EViewKey.MainMenu, out var home)) home.ReadyToPlay = true;
        }
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _canShowDynamicPopup = false;
        _subscriptions.Dispose();
        return Task.CompletedTask;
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

    void ListenToShop()
    {
        _subscriptions.Dispose();
        _wasShopAnswerLost = false;
        _bus.Subscribe<ShopGetLatestEvent>(_ => Detached.Run(OnShopGetLatest)).AddTo(_subscriptions);
        _bus.Subscribe<ShopAnswerLostEvent>(_ => _wasShopAnswerLost = true).AddTo(_subscriptions);
        _bus.Subscribe<LoadStateCompletedEvent>(_ => Detached.Run(FinishBrokenPurchase)).AddTo(_subscriptions);
    }

    /// <summary>A failure leads home, where what was paid opens. For who was at home already, nothing is loaded by itself.</summary>
    async Task FinishBrokenPurchase()
    {
        if (!_wasShopAnswerLost || !_canShowDynamicPopup || !_views.TryGetView<HomeScreen>(EViewKey.MainMenu, out var home)) return;
        _wasShopAnswerLost = false;
        Detached.Run(() => _shop.GetLatest(forceUpdate: true));
        _pendingRewards = _rewards.UpdatePendingRewards();
        await ClaimWhatWaits(home.CloseCancellationToken);
    }

    /// <summary>An offer may have come that is announced.</summary>
    async Task OnShopGetLatest()
    {
        if (_canShowDynamicPopup && _player.CanShowInAppMessaging()) await _announcements.ShowPopupIfNeeded("Home", maintenanceOnly: false);
    }

    void FetchInBackground(CancellationToken token)
    {
        Detached.Run(_time.TryInitializeAsync);
        if (_shop.HasSpecialOffers) Detached.Run(() => _shop.GetLatest(forceUpdate: true, token));
        if (_player.Experiments.LeaguesEnabled)
        {
            Detached.Run(FetchLeagueConfigs);
            Detached.Run(() => _views.PreloadViewAsync(EViewKey.LeagueSquadBuilding, token));
        }
        _pendingRewards = _rewards.UpdatePendingRewards();
        if (_player.Experiments.FriendsReferralEnabled) _friends.PrepareCheck();
        if (_player.GetFtueCompletionStatus())
        {
            _parkedLink = _links.FetchParkedLink();
            _streak = _tutorial.IsActive ? Task.FromResult(false) : _dailyRewards.RequestDailyRewards();
        }
        FetchWhatChangedUnseen();
        Detached.Run(_player.UpdateGlobalRanking);
        Detached.Run(_support.RequestUnreadMessageCount);
        Detached.Run(_collection.Fetch);
        Detached.Run(_upgrades.FetchDiscountedCards);
        Detached.Run(() => _leaderboards.FetchAllLeaderboards(_pendingRewards));
        Detached.Run(() => _drills.GetLatest(forceUpdate: true, doAutoClaimReward: true));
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

    /// <summary>Ends early when something leads the player away from home.</summary>
    async Task Greet(CancellationToken token)
    {
        if (!_player.GetFtueCompletionStatus())
        {
            _links.SaveCurrentDeeplink();
            await ClaimWhatWaits(token);
            return;
        }
        var maintenance = await _announcements.ShowPopupIfNeeded("Home", maintenanceOnly: true);
        if (maintenance is { IsChangingGameState: true, NewGameState: not EGameState.MainMenu } || token.IsCancellationRequested) return;
        if (!_tutorial.IsActive)
        {
            if (maintenance.PopupType == EPopupType.None && await _streak && !token.IsCancellationRequested)
                await _dailyRewards.ShowDailyRewardsPopup(DailyRewardsService.ShowDailyRewardsPopupMode.OnlyIfRewardAvailable, token);
            if (token.IsCancellationRequested) return;
            if (_player.ShouldGoToDueloAfterFtue() && _versus is { HasActiveEvent: true, IsTeamSelected: false })
            {
                await _states.SetStateAsync(EGameState.VersusEvent, token);
                return;
            }
            if (_player.ShouldGoToDueloAfterFtue()) await ShowTwoTeamOffer(token);
        }
        await ClaimWhatWaits(token);
        if (token.IsCancellationRequested) return;
        await _parkedLink;
        if (token.IsCancellationRequested || await _links.CheckIfOpenWithLink(force: false) && _links.Target != EGameState.MainMenu) return;
        if (_player.Experiments.FriendsReferralEnabled) await _friends.CheckForNewFriendsAndRewards(token);
        await TakeInvitation();
        if (token.IsCancellationRequested) return;
        if (!_tutorial.IsActive && _player.CanShowInAppMessaging() && await _announcements.LeadElsewhere("Home")) return;
        if (!_tutorial.IsActive && !token.IsCancellationRequested) TellOfStageEnd(token);
    }

    async Task TakeInvitation()
    {
        if (!_player.Experiments.FriendsReferralEnabled || _links is not { IsDeepLink: true, DeepLinkAction: DeepLinkAction.FriendsReferral }) return;
        _links.DeeplinkUsed();
        var inviter = await _friends.AcceptFriendInvite(_links.Data);
        if (inviter.IsAccepted && _views.TryGetView<MainMenuView>(EViewKey.MainMenu, out var menu))
        {
            Detached.Run(() => Present(inviter, menu));
            return;
        }
        _friends.ReleasePictures();
        _toasts.ShowNotification(inviter.IsAccepted
            ? new(ToastNotificationType.Info, "InviteFriends/InviteFriends_Toast_NowFriendWith", Data: inviter.UserName)
            : new(ToastNotificationType.Warning, "InviteFriends/InviteFriends_Toast_NotAccepted"));
    }

    async Task Present(AcceptInvitationInfo inviter, MainMenuView menu)
    {
        await menu.ShowFriendsReferralToast(inviter);
        _friends.ReleasePictures();
    }

    /// <summary>Ends when the player has closed it.</summary>
    async Task ShowTwoTeamOffer(CancellationToken token)
    {
        if (!PickOneBundleView.IsDue(_shop.LatestPickOneBundleResponse?.Event, _teams, _preferences, _time.GetServerTime())) return;
        if (await _views.ShowViewAsync(EViewKey.PickOneBundle, token) is { } view) await view.Closed.WaitAsync(token);
    }

    void TellOfStageEnd(CancellationToken token)
    {
        if (!_stage.HasEventJustEnded && !_stage.HasShopEventJustEnded) return;
        var state = _stage.HasEventJustEnded ? PopupWorldStageView.EPopupWorldStageViewState.Ended : PopupWorldStageView.EPopupWorldStageViewState.Conversion;
        Detached.Run(() => _views.ShowViewAsync(EViewKey.WorldStageInfoPopup, new PopupWorldStageViewInfo(state), token));
    }

    /// <summary>What was left behind when the game or the line broke off, and a new player's welcome. Nothing breaks into the scripted tutorial.</summary>
    async Task ClaimWhatWaits(CancellationToken token)
    {
        await _pendingRewards.WaitAsync(token);
        if (_scriptedTutorial.IsStarted) return;
        var hasTierKey = _rewards.PendingRewardBundles.Any(RewardsService.IsTierKey);
        await _rewards.ClaimLeftovers(token);
        if (hasTierKey) Detached.Run(() => RefreshLeague(token));
        // nothing comes between a newcomer and his first match: the pack is the tutorial's farewell
        if (!token.IsCancellationRequested && _player.GetFtueCompletionStatus() && _rewards.TryGetFtuePendingRewards(out _)) await ClaimFreePack();
    }

    /// <summary>What was fetched of the league before its key was claimed holds the next tier for locked.</summary>
    async Task RefreshLeague(CancellationToken token)
    {
        await _frames.Until(() => _leagues is { LeagueConfigFetched: true, ProgressionFetchInProgress: false }, token);
        await _leagues.RefreshSpecificLeagueProgressions(_leagues.GetCurrentUserLeagueId());
    }

    async Task ClaimFreePack()
    {
        await _rewards.ClaimFreePackReward();
        await _player.RefreshAllPlayer();
    }
}
