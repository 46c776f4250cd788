using Autofac;
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Seasons;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>
/// The leagues' mode: from the choice of a league over its story and its squad into a season, and back. Its scope holds the season's services.
/// This file leads as far as the squad; the one beside it plays the season.
/// </summary>
public sealed partial class QuickMatchGameState : VelmoraGameState
{
    static readonly EViewKey[] NextScreens = [EViewKey.OnBoarding, EViewKey.QuickMatchExperience, EViewKey.VideoTransitionQuickMatch, EViewKey.LeagueRewards];

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly SquadStateController _squadState = null!;
    [Inject] readonly CardInspectorService _inspector = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly AnnouncementService _announcements = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();
    ILifetimeScope? _scope;

    /// <summary>Ends the steps that run on their own when the mode is left.</summary>
    CancellationTokenSource _visit = new();

    bool _isLeagueSelected, _isPlayPressed, _isFromMainMenu, _hasSquadSounds;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_QUICKMATCH);
        _haptics.LoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_QUICKMATCH);
        _scope = Container.BeginLifetimeScope("LeagueQuickMatchLifetimeScope", QuickMatchService.RegisterServices);
        _scope.Inject(this);
        _season = _scope.Resolve<QuickMatchService>();
        foreach (var key in NextScreens) Detached.Run(() => _views.PreloadViewAsync(key, token));
        await _views.ShowViewAsync(EViewKey.InGameLoading, token);
        await WaitForConfigAndProgression(token);
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        _visit = new();
        _isPlayPressed = false;
        _squadState.SquadContextState = ESquadContextState.FullSquad;
        Subscribe();
        try
        {
            if (_player.GetFtueCompletionStatus() && await _announcements.LeadElsewhere("Leagues"))
            {
                // home's Play doesn't count at the next visit
                (_leagues.SkipWorldMap, _leagues.QuickMatchGameStateInfo) = (false, null);
                return;
            }
            if (IsActive) await GoIn();
        }
        finally
        {
            // after a failure too: nobody could press through it
            if (IsActive) await _views.HideViewAsync(EViewKey.InGameLoading);
        }
    }

    /// <summary>However the mode is left, the squad for play outside the leagues is the active one again.</summary>
    protected override async Task OnExitAsync(CancellationToken token)
    {
        _subscriptions.Dispose();
        _visit.Cancel();
        _isLeagueSelected = _leagues.RewardsExitEndOfSeason = false;
        // a card's page would swap within a squad that is no longer the active one
        await Task.WhenAll(_player.WaitForSquadSaves(token), _views.DestroyViewAsync(EViewKey.CardInspector, isInstant: true, token: token));
        // the next screen opens meanwhile, and follows the answer
        Detached.Run(() => _player.RefreshPlayerSquad(refreshFootballers: true));
        _player.SetActiveSquad(_player.DivisionSquadId);
        _bars.TopBarVisibility.Value = _bars.TopBarInteractivity.Value = _bars.TabBarVisibility.Value = true;
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_QUICKMATCH, delaySeconds: 5);
        _haptics.UnLoadHapticBank(AudrelHapticExtentions.HAPTICBANKS.HB_QUICKMATCH);
        UnloadSquadSounds();
        // the cards that have played stand in other squads too
        _player.FlagAllPlayerSquadsToRefresh();
        // whoever asks until the next state has come finds the game's services
        Container = Parent!.Container;
        _scope?.Dispose();
        _scope = null;
        // a load that was cancelled has left the loading screen up
        return Task.WhenAll(_views.DestroyViewAsync(EViewKey.LeagueRewards, token: token), _views.HideViewAsync(EViewKey.InGameLoading, token: token));
    }

    /// <summary>Home may be fetching already. Ends with the data, or when a try of its own has failed.</summary>
    async Task WaitForConfigAndProgression(CancellationToken token)
    {
        while (await _leagues.FetchLeagueConfigs().WaitAsync(token) != ELeagueInitializationResult.Error && !_leagues.LeagueConfigFetched) await _frames.Next(token);
    }

    void Subscribe()
    {
        _bus.Subscribe<ApplicationQuit>(_ => _scope?.Dispose()).AddTo(_subscriptions);
        _bus.Subscribe<ShowCardInspectorEvent>(OnShowCardInspector).AddTo(_subscriptions);
        _bus.Subscribe<LeagueSelectedEvent>(_ => Detached.Run(ProcessLeagueSelected)).AddTo(_subscriptions);
        _bus.Subscribe<LeagueSubInitiatedEvent>(leaving => Detached.Run(() => OnLeagueSubInitiated(leaving))).AddTo(_subscriptions);
        _bus.Subscribe<LeagueSeasonEndedEvent>(end => Detached.Run(() => OnSeasonFinished(end))).AddTo(_subscriptions);
        _bus.Subscribe<LeagueOnboardingReplayEvent>(_ => OnReplayOnboardingStory()).AddTo(_subscriptions);
    }

    async Task GoIn()
    {
        // the league that was played last may rest until its next event: then the player chooses another
        var rests = _leagues.CurrentLeague?.IsOpenNow(_time.GetServerTime()) == false;
        if (rests) _leagues.QuickMatchGameStateInfo = null;
        (_isFromMainMenu, _leagues.SkipWorldMap) = (_leagues.SkipWorldMap && !rests || !_leagues.LeagueConfigFetched, false);
        if (!_isFromMainMenu)
        {
            await ShowSelection();
            return;
        }
        // while the loading screen still stands: home's Play must not be pressed again, and the league's squad may have to be fetched
        await _views.DestroyViewAsync(EViewKey.MainMenu);
        if (!_leagues.LeagueConfigFetched || !await SetActiveSquad()) await TurnBack();
        else if (_leagues.QuickMatchGameStateInfo?.Redirect == EQuickMatchRedirect.PlayOrResumeSeason && !_tutorial.HoldsSeasonBack) await PlayAtOnce();
        else Detached.Run(ProcessLeagueSelected);
    }

    Task ShowSelection()
    {
        _bars.TabBarVisibility.Value = false;
        return _views.ShowViewAsync(EViewKey.LeagueSelection, _visit.Token);
    }

    /// <summary>The server hasn't told what the league needs: the player stays where he came from, and can try again.</summary>
    Task TurnBack()
    {
        (_isLeagueSelected, _leagues.QuickMatchGameStateInfo) = (false, null);
        _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        return _isFromMainMenu ? _states.SetStateAsync(EGameState.MainMenu) : Task.CompletedTask;
    }

    async Task ProcessLeagueSelected()
    {
        if (_isLeagueSelected) return;
        _isLeagueSelected = true;
        _season.ResetNewLeagueReward();
        // a press on another league while this one is on its way changes the selection: squad and story must follow it
        for (int? prepared = null; prepared != _leagues.SelectedLeagueId;)
        {
            prepared = _leagues.SelectedLeagueId;
            if (!await SetActiveSquad())
            {
                await TurnBack();
                return;
            }
            await ProcessLeagueOnboardingStory(isReplay: false);
            _bars.TabBarVisibility.Value = false;
            if (prepared == _leagues.SelectedLeagueId) await OpenSquadBuildingAsync(triggerStaminaPanel: false);
        }
        // he may have turned back while the squad was opening
        if (_isLeagueSelected) await _views.HideViewAsync(EViewKey.LeagueSelection);
    }

    /// <summary>Each league has its own squad. That of a league which has only just opened is asked for first.</summary>
    async Task<bool> SetActiveSquad()
    {
        var visit = _visit.Token;
        if (_leagues.GetCurrentLeagueProgression() == null) await _leagues.RefreshProgressionInTurn(_leagues.SelectedLeagueId).WaitAsync(visit);
        var squadId = _leagues.GetCurrentLeagueProgression()?.SquadId;
        if (squadId == null) TinyLog.Error("Cannot find selected league progression");
        else if (!IsKnown()) await _player.RefreshAllSquadsAsync();
        visit.ThrowIfCancellationRequested();
        if (IsKnown()) _player.SetActiveSquad(squadId!);
        return IsKnown();

        bool IsKnown() => _player.Squads.Any(squad => squad.Id == squadId);
    }

    bool ShouldShowOnboardingStory(LeagueConfig league, bool isReplay) => _player.GetFtueCompletionStatus() && (isReplay || !_stories.HasSeenLeagueStory(league.Id));

    async Task ProcessLeagueOnboardingStory(bool isReplay)
    {
        var visit = _visit.Token;
        if (_leagues.CurrentLeague is not { } league || !ShouldShowOnboardingStory(league, isReplay)) return;
        // the loading screen would lie over the story
        await Task.WhenAll(_stories.PlayLeagueStory(league), _views.HideViewAsync(EViewKey.InGameLoading));
        visit.ThrowIfCancellationRequested();
    }

    void OnReplayOnboardingStory()
    {
        if (_views.IsOpen(EViewKey.LeagueSquadBuilding)) Detached.Run(() => ProcessLeagueOnboardingStory(isReplay: true));
    }

    async Task OpenSquadBuildingAsync(bool triggerStaminaPanel)
    {
        var visit = _visit.Token;
        _isPlayPressed = false;
        using (_bars.TopBarInteractivity.Borrow(false))
        {
            if (_player.IsRefreshFootballerInSquadInProgress) await _frames.Until(() => !_player.IsRefreshFootballerInSquadInProgress, visit);
            if (!_hasSquadSounds) _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_SQUADBUILDING);
            _hasSquadSounds = true;
            TellTopBar();
            _bars.TopBarState.Value = BarsState.Squad;
            _bars.TopBarVisibility.Value = true;
            var info = new SquadBuildingInfo(() => Detached.Run(OnPlayAsync), () => Detached.Run(OnLeagueSquadBuildingClose), triggerStaminaPanel);
            await _views.ShowViewAsync(EViewKey.LeagueSquadBuilding, info, visit);
        }
    }

    void TellTopBar() => _bus.Publish(new UpdateTopBarStats(_player.GetSquadTeamStats(), _player.GetPlayerTotalActiveTraitsCount(), IsMainValueSwap: false));

    async Task OnLeagueSquadBuildingClose()
    {
        await CloseWhatCoversTheSquad();
        _isLeagueSelected = false;
        _player.SetActiveSquad(_player.DivisionSquadId);
        _bars.TopBarState.Value = BarsState.Home;
        _bars.TopBarVisibility.Value = true;
        await (_isFromMainMenu ? _states.SetStateAsync(EGameState.MainMenu) : ShowSelection());
        await DestroySquadBuilding();
    }

    /// <summary>A league's time can end under them, and they would go on with the squad of another mode. A claim is finished first.</summary>
    async Task CloseWhatCoversTheSquad()
    {
        if (_views.TryGetView<LeagueRewardsView>(EViewKey.LeagueRewards, out var rewards) && rewards.IsClaimingReward)
            await _frames.Until(() => !rewards.IsClaimingReward, _visit.Token);
        await Task.WhenAll(_views.DestroyViewAsync(EViewKey.CardInspector, isInstant: true), _views.DestroyViewAsync(EViewKey.LeagueRewards, isInstant: true));
    }

    async Task DestroySquadBuilding()
    {
        await _views.DestroyViewAsync(EViewKey.LeagueSquadBuilding);
        UnloadSquadSounds();
    }

    void UnloadSquadSounds()
    {
        if (_hasSquadSounds) _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_SQUADBUILDING, delaySeconds: 3);
        _hasSquadSounds = false;
    }

    Task OnShowCardInspector(ShowCardInspectorEvent request, CancellationToken token)
    {
        if (_isPlayPressed) return Task.CompletedTask;
        if (_views.TryGetView<SquadBuildingView>(EViewKey.LeagueSquadBuilding, out var builder)) builder.CloseDrawer();
        var countryCode = _leagues.CurrentLeague?.CountryCode;
        if (_inspector.IsOpen || request.RosterEntry != null || request.CardData is not { } card)
            return _inspector.OpenFromSquad(request with { CloseCallback = OnClosed }, _squad.IsSquadMidGame(), countryCode);
        var owned = _player.GetFootballerById(card.FootballerId) ?? card;
        var area = owned.CardData.PrimaryPitchArea;
        return _views.ShowViewAsync(EViewKey.CardInspector, new CardInspectorViewInfo(card)
        {
            QuickSwapFromPitch = _squad.TryGetQuickSwipeNextCardData(area, owned, isFromCollection: true),
            SelectedPitchArea = area,
            CountryCode = countryCode,
            OnCloseCallback = request.CloseCallback,
        }, token);

        void OnClosed()
        {
            request.CloseCallback?.Invoke();
            if (IsActive) _bars.TabBarVisibility.Value = false;
        }
    }
}
