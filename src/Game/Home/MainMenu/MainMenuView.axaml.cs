/*
 * Runs the main menu from opening to closing. OnOpenAsync puts in the versus panel, lets Fill
 * build the rest, and only then opens the screen and plays in the tiles. Fill calls one Build
 * method for each area and subscribes those same methods to the bus events that change their data,
 * so each must be able to run repeatedly and read its service afresh. Slow parts run detached and
 * take the view's close token. What is subscribed here goes into _subscriptions and ends in
 * OnCloseAsync.
 */
using Avalonia.Controls;
using R3;
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.Social;
using Velmora.Game.UI;
using static Velmora.Game.App.AudrelAudioExtensions;

namespace Velmora.Game.Home;

/// <summary>The other home: every way into the game on one page, around the club's best cards. <see cref="HomeConfig"/> chooses it.</summary>
public partial class MainMenuView : HomeScreen
{
    const int ShownCards = 3, SecondsToUnload = 3;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly DailyDrillsService _drills = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly LeaderboardService _leaderboards = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    public MainMenuView() => InitializeComponent();

    /// <summary>
    /// The playfield's hit testing is itself the flag, so there is no second value to keep in step.
    /// OnLeagueSkipWorldMap asks for it as well.
    /// </summary>
    public override bool ReadyToPlay { get => Playfield.IsHitTestVisible; set => Playfield.IsHitTestVisible = value; }

    public override void SetCanvasGroupActive(bool isActive)
    {
        Playfield.IsVisible = isActive;
        // The squad may have changed while the menu was hidden, so the cards are picked again.
        if (isActive) ShowCards();
    }

    /// <summary>Ends when the toast is gone.</summary>
    public Task ShowFriendsReferralToast(AcceptInvitationInfo info) => FriendsReferralPanel.ShowFriendsReferralToast(info);

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        ReadyToPlay = false;
        // The state property gives its current value on subscribing, and Skip(1) drops it. From
        // the next change on, the screen takes input only in the MainMenu state.
        _states.CurrentStateRp.Skip(1).Subscribe(state => Whole.IsHitTestVisible = state == EGameState.MainMenu).AddTo(_subscriptions);
        _sounds.LoadBank(BANKS.SB_HOMESCREEN);
        // filled before it is seen, so that nothing jumps
        await SetVersusEvent();
        Fill();
        await base.OnOpenAsync(token);
        // The screen can be closed while the base opening is awaited, and then no sounds,
        // subscriptions or opened event may follow.
        if (!IsOpen) return;
        _sounds.Post("AUE_UI_GLOBAL_TEXTAPPEAR");
        ShowTiles();
        _bus.Subscribe<OnContainerUpdateRequested>(_ => ShowTiles()).AddTo(_subscriptions);
        _bus.Publish(new MainMenuViewOpened());
        _sounds.PlayBootLoaded();
        _sounds.UnloadSoundBank(BANKS.SB_SQUADBUILDING, SecondsToUnload);
        if (_player.GetFtueCompletionStatus()) _player.ForceDisableNotifications = false;
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        // Goes first, so that no bus event builds anything into a screen that is being torn down.
        _subscriptions.Dispose();
        (VersusEventContainer.Content as Control)?.Destroy();
        // Runs detached, so the caller gets a completed task at once and isn't held up by the base
        // closing.
        Detached.Run(() => base.OnCloseAsync(isInstant, token));
        PurchasePanel.Dispose();
        _sounds.UnloadSoundBank(BANKS.SB_HOMESCREEN, SecondsToUnload);
        return Task.CompletedTask;
    }

    /// <summary>Much is still on its way from the server when home opens, and is filled in as it comes.</summary>
    void Fill()
    {
        // Read once, so that the tiles and the play button wait on the token of this opening.
        var closing = CloseCancellationToken;
        Detached.Run(BuildSpecialOffer);
        BuildDivisionButton();
        BuildProgressionButton();
        if (_player.IsFeatureUnlocked(EFeature.TALENT_SCOUT)) TalentScoutEventPanel.Init();
        DailyDrillsPanel.Init();
        PurchasePanel.Init();
        BuildWeeklyChallenge();
        ShowCards();
        InitTiles(closing);
        Leaderboard.Init();
        Detached.Run(() => BuildPlayButton(closing));
        FriendsReferralPanel.IsVisible = _player.Experiments.FriendsReferralEnabled;

        Follow<GetPendingRewardsEvent>(BuildDivisionButton, BuildProgressionButton);
        Follow<ShopGetLatestEvent>(FollowShop);
        Follow<NewClubSupportersEvent>(BuildProgressionButton);
        Follow<UpdateClubInfoEvent>(BuildProgressionButton);
        Follow<OnDailyReset>(BuildWeeklyChallenge);
        Follow<OnDailyUpdate>(BuildWeeklyChallenge);
        Follow<OnWeeklyReset>(BuildWeeklyChallenge);
        Follow<OnWeeklyUpdate>(BuildWeeklyChallenge);

        // The event's content is ignored: it only says that something changed, and the builds
        // fetch the new values themselves.
        void Follow<TChange>(params Action[] builds) => _bus.Subscribe<TChange>(_ => Array.ForEach(builds, build => build())).AddTo(_subscriptions);
    }

    /// <summary>
    /// Awaited before Fill, so a slow load of this panel delays the whole opening.
    /// </summary>
    async Task SetVersusEvent()
    {
        // The container stays empty if no event is active, its edition names no asset, or the
        // catalogue doesn't have that asset.
        if (_versus.GetActiveEventConfig()?.MainMenuButtonAssetRef is not { } key || !_catalogue.Exists(key)) return;
        var panel = _instantiator.Instantiate(await _catalogue.LoadAsync<Template>(key));
        VersusEventContainer.Content = panel;
        // a panel that hides gives up its part of the row
        VersusEventContainer[!IsVisibleProperty] = panel[!IsVisibleProperty];
    }

    void BuildDivisionButton()
    {
        var ranking = _player.GetUserGlobalRanking();
        // A player without a ranking, or with an empty division name, sees the menu's title here
        // and zero points below.
        DivisionName.Text = ranking is { Division.Length: > 0 } ? _player.GetTierName(ranking.Division, ranking.TierId) : Terms.Get("GlobalRankingMenu/Title");
        DivisionCrest.Source = DivisionsCrestLibrary.GetCrestSprite(ranking?.Division);
        DivisionPoints.SetTerm("GlobalRankingMenu/Points", ("0", ranking?.CurrentPoints ?? 0));
        DivisionNews.IsVisible = _player.HasUnclaimedDivisionRewards(_rewards.IsRewardClaimed);
    }

    void BuildProgressionButton()
    {
        var club = _club.UserClubProgression;
        ClubSupporters.SetTerm("ClubProgression/Current_Supporters", ("PARAM_VALUE", DataUtil.ToAmountText(club?.SupportersCount ?? 0)));
        // Until the club's progression has come, the button shows level 1 and no supporters.
        ClubLevel.SetTerm("ClubProgression/Level_Number", ("PARAM_VALUE", club?.Level ?? 1));
        (ClubCrest.Source, ProgressionNews.IsVisible) = (_player.ClubCrest, _club.HasUnclaimedRewards(_rewards));
    }

    void BuildWeeklyChallenge()
    {
        // Without data the panel is hidden and not initialised; a later daily or weekly event
        // brings it back.
        WeeklyChallengePanel.IsVisible = _drills.WeeklyChallengeData != null;
        if (_drills.WeeklyChallengeData is { } week) WeeklyChallengePanel.Init(week, _drills);
    }

    /// <summary>
    /// The three highest rated cards, best first, or fewer if the squad is smaller. A press on a
    /// card leads to the squad, whichever card it is.
    /// </summary>
    void ShowCards() => Cards.Init([.. _player.GetFootballerSquad().OrderByDescending(card => card.CardData.OverallRating).Take(ShownCards)], _ => OnSquad());

    /// <summary>When the leagues don't come, there is the plain match to play and a way to try them again.</summary>
    async Task BuildPlayButton(CancellationToken token)
    {
        // A first guess from the experiment alone, so there is something to play while the leagues
        // are still being fetched.
        var hasLeagues = _player.Experiments.LeaguesEnabled;
        (Leagues.IsVisible, LeaguePlay.IsVisible, Play.IsVisible) = (false, hasLeagues, !hasLeagues);
        if (hasLeagues) PlayLeague.Init(token);
        // The two fetch flags below mean something only after the running fetch has ended, with or
        // without success.
        if (_leagues.ConfigFetchInProgress) await _frames.Until(() => !_leagues.ConfigFetchInProgress, token);
        // Both the config and the player's progression are needed. If leagues are enabled but only
        // the config came, the league button gives way to Play, and Leagues appears beside it.
        // With leagues disabled the first choice stands.
        if (hasLeagues && !(_leagues.LeagueConfigFetched && _leagues.IsPlayerProgressionFetched)) (Leagues.IsVisible, LeaguePlay.IsVisible, Play.IsVisible) = (true, false, true);
        // Without a config the ground gets null in place of a league.
        await Ground.ShowStadium(_leagues.LeagueConfigFetched ? _leagues.Config.FindLeagueConfig(_leagues.SelectedLeagueId) : null);
    }

    /// <summary>The tutorial knows no tiles.</summary>
    void InitTiles(CancellationToken token)
    {
        // Switched off before the early return, so it stays inactive in the tutorial and, after
        // it, until its event is ready.
        LeaderboardEventWidget.IsActive = false;
        LeftContainer.IsVisible = RightContainer.IsVisible = _player.GetFtueCompletionStatus();
        // The line above has just set this from the tutorial's status, so it stands for that
        // status here.
        if (!LeftContainer.IsVisible) return;
        TalentScoutWidget.Init();
        SwapsWidget.Init();
        TrainingWidget.Init();
        // Detached, so that the wait for the leaderboard event doesn't hold back the rest of Fill.
        Detached.Run(async () =>
        {
            if (!_leaderboards.EventReady) await _frames.Until(() => _leaderboards.EventReady, token);
            LeaderboardEventWidget.Init(token, isHome: true);
        });
    }

    void ShowTiles()
    {
        // Children that aren't a HomeWidget are passed over. Each tile plays in on its own,
        // without waiting for the one before it.
        foreach (var tile in LeftContainer.Children.Concat(RightContainer.Children).OfType<HomeWidget>()) Detached.Run(tile.PlayIn);
    }
}
