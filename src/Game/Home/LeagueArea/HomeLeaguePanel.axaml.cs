/*
 * Runs home's middle as one of a few states: busy, trouble, a squad ready to play, or a locked
 * league. Init waits for the league configs and builds the carousel; each HomeLeagueSelectedEvent
 * then cancels the former load, sets _selected and starts Load or shows the lock. Load fetches
 * progression before squad, because the squad is found through the progression, and then sets the
 * play button and its hint. Events from the bus refresh the card, reload the squad or rebuild the
 * carousel. Presses are allowed only while Squad is set, so the states guard them too.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.Squad;

namespace Velmora.Game.Home;

/// <summary>
/// Home's middle: the carousel of leagues, and of the chosen one the squad's best cards, its stamina and the way into its season.
/// What is still loading for a league ends when another is chosen.
/// </summary>
public partial class HomeLeaguePanel : UserControl, IInjected, IDisposable
{
    const int CarouselMaxCards = 4;

    /// <summary>More injured footballers than the play button has room for are counted.</summary>
    const int MostNamed = 3;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    /// <summary>Those that were asked for, by their ids.</summary>
    readonly Dictionary<string, OpponentName?> _opponents = [];

    /// <summary>
    /// Set by Init, which has to run before a press or a selection is handled.
    /// </summary>
    HomeView _home = null!;
    string _regionId = "";
    /// <summary>
    /// Replaced at each selection. Reloads of the same league share its token, so choosing another
    /// league ends them together.
    /// </summary>
    CancellationTokenSource _selection = new();

    /// <summary>Of the event's league, when the carousel was built.</summary>
    DateTime? _windowEnd;

    /// <summary>None while the carousel stands on a league that isn't open.</summary>
    HomeLeagueElement? _selected;

    public HomeLeaguePanel()
    {
        InitializeComponent();
        Selector.OnLeagueClickedEvent += OnLeagueClicked;
        Selector.AllLeagues.Click += (_, _) => OnShowLeagueSelectionButtonClick();
        PlayLeague.Click += (_, _) => OnPlay();
        LeagueSquad.Click += (_, _) => Enter(null);
        TeamStamina.Click += (_, _) => OnStaminaButtonClick();
        RetryLeague.Click += (_, _) => Detached.Run(Retry);
    }

    /// <summary>Tells each change of <see cref="Squad"/>, with its league.</summary>
    public event Action<UserSquad?, LeagueConfig?>? SquadShown;

    /// <summary>The squad whose cards are shown; none while it is loading or can't be played.</summary>
    public UserSquad? Squad
    {
        get;
        private set
        {
            field = value;
            SquadShown?.Invoke(value, _selected?.LeagueConfig);
        }
    }

    /// <summary>
    /// Read from the service each time, so it follows both the selection and the latest answer.
    /// </summary>
    LeagueProgression? Progression => _selected == null ? null : _leagues.GetLeagueProgression(_selected.LeagueConfig.Id);

    /// <summary>
    /// The league unlocked last, or null until the configs are there.
    /// </summary>
    LeagueConfig? NewLeague => _leagues.LeagueConfigFetched ? _leagues.Config.FindLeagueConfig(_leagues.LastUnlockedLeagueId) : null;

    public void OnInjected()
    {
        _bus.Subscribe<HomeLeagueSelectedEvent>(selected => OnLeagueSelected(selected.Element)).AddTo(_subscriptions);
        _bus.Subscribe<PlayerSquadUpdatedEvent>(_ => Reload()).AddTo(_subscriptions);
        _bus.Subscribe<LeagueStandingEvent>(told =>
        {
            // Standings of other leagues don't touch what is shown.
            if (told.LeagueId == _selected?.LeagueConfig.Id) Reload();
        }).AddTo(_subscriptions);
        _bus.Subscribe<RenewedEvent>(_ => Follow()).AddTo(_subscriptions);
        _bus.Subscribe<StaminaRefilledEvent>(_ => RefreshSelectedLeagueIfSquadNeedRefresh()).AddTo(_subscriptions);
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _selection.Cancel();
        _borrowedBars.Dispose();
    }

    /// <summary>
    /// Retry calls this again after a failed start, so it has to bear being run more than once.
    /// </summary>
    public async Task Init(HomeView home)
    {
        _home = home;
        Legs.IsVisible = _player.Experiments.StaminaEnabled;
        if (!_player.Experiments.LeaguesEnabled)
        {
            ShowWithoutLeagues();
            return;
        }
        ShowBusy();
        // Another caller has begun the fetch; its end is awaited here, whether it brought configs
        // or not, and ShowLeagues tells the two apart.
        if (_leagues.ConfigFetchInProgress) await _frames.Until(() => !_leagues.ConfigFetchInProgress, this.LifetimeToken());
        // the line may have broken while a league opened
        if (NewLeague is { } league && !_leagues.IsLeagueUnlocked(league)) await _leagues.RefreshLeagueAfterUnlock(league.Id).WaitAsync(this.LifetimeToken());
        ShowLeagues();
    }

    public void RefreshSelectedLeagueIfSquadNeedRefresh()
    {
        if (FindSquad() is { NeedToBeRefreshed: true }) Reload();
    }

    /// <summary>An event's league has other dates, or the squad has rested.</summary>
    void Follow()
    {
        // Changed dates rebuild the whole carousel, but only if a card is snapped. Otherwise a
        // squad that differs from the shown one is reason enough to reload.
        if (Selector.Snapped != null && _windowEnd != _leagues.NextWindowEnd) ShowLeagues();
        else if (FindSquad() != Squad) Reload();
    }

    /// <summary>The squad that is shown stays until the new one is there.</summary>
    void Reload()
    {
        if (_selected is not { } element) return;
        element.Refresh();
        // Without a shown squad the league is still loading, in trouble or locked, so a second
        // load isn't started and only the card is refreshed.
        if (Squad != null) Detached.Run(() => Load(element.LeagueConfig, _selection.Token));
    }

    /// <summary>A league that has just opened is shown first, in whichever region it lies.</summary>
    void ShowLeagues()
    {
        if (!_leagues.LeagueConfigFetched)
        {
            ShowTrouble();
            return;
        }
        // The newly opened league goes first, then the one already chosen, so that a rebuild
        // doesn't move the player, and last the service's own selection.
        var leagueId = NewLeague is { } opened && _leagues.IsLeagueUnlocked(opened) ? opened.Id : _selected?.LeagueConfig.Id ?? _leagues.SelectedLeagueId;
        _windowEnd = _leagues.NextWindowEnd;
        // A league found in no region falls back on the region of the one last played.
        _regionId = _leagues.Config.TryFindRegionConfig(leagueId, out var region) ? region.Id : _leagues.LastPlayedLeague!.RegionId;
        Selector.Init(_regionId, leagueId);
        // The elements are read after Selector.Init, which has to have filled the carousel.
        foreach (var element in Selector.Elements) element.OnTimeLockedTimerEnded += OnForceRefresh;
        // Otherwise the loading sign goes when a selection ends in a squad, a lock or trouble;
        // with no card snapped it is taken away here.
        if (Selector.Snapped == null) Loading.IsVisible = false;
    }

    /// <summary>A server without leagues leaves the club's own eleven, and its screen to play from.</summary>
    void ShowWithoutLeagues()
    {
        Selector.IsVisible = false;
        Detached.Run(() => _home.Ground.ShowStadium(null));
        if (_player.GetPlayerSquad() is { } squad) ShowSquad(squad);
    }

    void OnForceRefresh(HomeLeagueElement element)
    {
        // A card beside the middle one has refreshed itself already, and its clock mustn't disturb
        // the league on show.
        if (element != Selector.Snapped) return;
        element.Refresh();
        OnLeagueSelected(element);
    }

    void OnLeagueSelected(HomeLeagueElement element)
    {
        // Cancelled before anything changes, so that the former league's load can't paint over the
        // new one.
        _selection.Cancel();
        _selection = new();
        var league = element.LeagueConfig;
        var before = _selected;
        // Must be set before ShowBusy: that clears Squad, and SquadShown passes on the league that
        // is chosen at that moment.
        _selected = _leagues.IsLeagueUnlocked(league) ? element : null;
        // Choosing the same card again keeps its selected look instead of dropping and regaining
        // it.
        if (before != _selected) before?.Unselect();
        _selected?.Select();
        ShowBusy();
        Detached.Run(() => _home.Ground.ShowStadium(league));
        if (_selected == null) ShowLocked(league);
        else Detached.Run(() => Load(league, _selection.Token));
    }

    async Task Load(LeagueConfig league, CancellationToken token)
    {
        // Any of the three missing leads to trouble. The progression comes first because it names
        // the squad to look for.
        if (await _leagues.RefreshLeagueProgression(league.Id, _frames, token) is not { } progression
            || await RefreshSquad(token) is not { } squad || _leagues.GetTierConfig(progression.CurrentTier) is not { } tier)
        {
            ShowTrouble();
            return;
        }
        ShowSquad(squad);
        // The coming match is passed, so 3 played of 10 gives 4 and 10.
        PlayLeague.Init(progression.PlayedMatches + 1, tier.TotalMatchPerSeason);
        PlayLeague.UpdateButtonState(WherePlayLeads(tier, squad, progression) == EQuickMatchRedirect.PlayOrResumeSeason, updateText: true);
        // An available button has its hint emptied first, and the opponent's name follows when it
        // is known.
        PlayLeague.ShowHint(PlayLeague.IsAvailable ? "" : WhyNot(tier, squad));
        PrestigeNotification.IsVisible = _leagues.ShouldShowRedDotNotificationPrestigeRewards(league);
        // An unlocked league outside its window gets this far too; ShowLocked then takes back the
        // squad that was just shown.
        if (league.IsOpenNow(_time.GetServerTime())) await ShowNextOpponent(progression, token);
        else ShowLocked(league);
    }

    async Task ShowNextOpponent(LeagueProgression progression, CancellationToken token)
    {
        if (!PlayLeague.IsAvailable || progression.NextOpponentId is not { } id) return;
        // An answer is kept by the opponent's id and saves the next query; an empty one is asked
        // for again next time.
        if (_opponents.GetValueOrDefault(id) == null) _opponents[id] = (await _queries.Send(new GetLeagueOpponentNameQuery(id))).Data;
        // During the query another league may have been chosen or the button changed. The name
        // stays stored, but isn't shown in the wrong place.
        if (token.IsCancellationRequested || !PlayLeague.IsAvailable) return;
        PlayLeague.ShowHint(_opponents[id] is { SquadClubInfo: { } club } next ? Terms.Get("HomeMenu/NextOpponent", ("0", club.Name), ("1", next.TeamOvr)) : null);
    }

    /// <summary>Tells why the eleven has to change.</summary>
    string? WhyNot(LeagueTierConfig tier, UserSquad squad)
    {
        // An unmet demand is told before injuries, and only one reason is given.
        if (FindUnmet(tier, squad) is { } demand) return Terms.Get(demand.LocTerm, demand.CountedParameters);
        var names = _player.GetFootballerSquad(squadId: squad.Id).Where(_player.IsInjured).Select(footballer => footballer.CardData.Player.LastName).ToList();
        // Three injured are listed by last name, while four show just the number 4. None at all
        // gives null.
        return names.Count > 0 ? $"{Terms.Get("Popups/Card_Inspector/Injured")}: {(names.Count > MostNamed ? names.Count : string.Join(", ", names))}" : null;
    }

    async Task<UserSquad?> RefreshSquad(CancellationToken token)
    {
        while (_player.IsRefreshFootballerInSquadInProgress) await _frames.Next(token);
        // a league that has just opened has brought a squad of its own
        if (FindSquad() is not { } squad) await _player.RefreshAllSquadsAsync();
        else if (squad.NeedToBeRefreshed) await _player.RefreshPlayerSquad(squad.Id, refreshFootballers: true);
        // The refreshes above take no token, so a choice made meanwhile is noticed here, and the
        // throw ends the old load before it shows anything.
        token.ThrowIfCancellationRequested();
        // Looked up again, since the refresh may have brought the squad or put another in its
        // place.
        return FindSquad();
    }

    async Task Retry()
    {
        ShowBusy();
        // With a card in the middle only that league has failed, and the configs needn't be
        // fetched again.
        if (Selector.Snapped is { } element)
        {
            OnForceRefresh(element);
            return;
        }
        if (await _leagues.FetchLeagueConfigs() == ELeagueInitializationResult.Success) Detached.Run(_leagues.GetFreeKickLeagueStatBoosts);
        // Init runs whatever the fetch brought; if the configs are still missing, it ends in
        // trouble once more.
        if (this.IsAlive()) await Init(_home);
    }

    /// <summary>
    /// Without a progression the id sought is null, so no squad that has an id is found.
    /// </summary>
    UserSquad? FindSquad() => _player.Squads.FirstOrDefault(squad => squad.Id == Progression?.SquadId);

    /// <summary>
    /// Looks only at demands on cards, each judged against the squad's footballers. Null means that
    /// the squad meets them all.
    /// </summary>
    BaseRequirement? FindUnmet(LeagueTierConfig tier, UserSquad squad) =>
        tier.Requirements.Find(demand => demand.IsCardRequirement && !demand.MeetRequirement(_player.GetFootballerSquad(squadId: squad.Id), out _));

    void ShowBusy()
    {
        // Clearing Squad also shuts off play, stamina and squad presses through CanAct, and tells
        // the listeners of SquadShown.
        Squad = null;
        Cards.Dispose();
        Buttons.IsVisible = LockedEvent.IsVisible = Trouble.IsVisible = false;
        Selector.IsVisible = Loading.IsVisible = true;
    }

    void ShowTrouble()
    {
        ShowBusy();
        (Loading.IsVisible, Trouble.IsVisible) = (false, true);
        // With a card snapped the carousel stays, so the player can turn to another league instead
        // of retrying.
        if (Selector.Snapped != null) return;
        Selector.IsVisible = false;
        Detached.Run(() => _home.Ground.ShowStadium(null));
    }

    /// <summary>Those who can rise come first.</summary>
    void ShowSquad(UserSquad squad)
    {
        // Listeners hear of the squad before its cards and figures are filled in.
        Squad = squad;
        var best = _player.GetFootballerSquad(squadId: squad.Id)
            .OrderByDescending(footballer => footballer.CardData.IsReadyToUpgrade()).ThenByDescending(footballer => footballer.CardData.OverallRating);
        Cards.Init([.. best.Take(CarouselMaxCards)], OnCardCarouselClicked);
        Overall.Text = $"{squad.TeamOvr}";
        TeamStamina.SetValueAndThreshold(squad.TeamStaminaPercentage, squad.TeamStaminaThreshold);
        // The percentage is a fraction, so 1 is full.
        Buttons.Classes.Set("StaminaIsFull", squad.TeamStaminaPercentage >= 1);
        ShowButtons(isGreyedOut: false);
    }

    /// <summary>
    /// Serves a league that isn't unlocked as well as an unlocked one outside its window; only the
    /// latter keeps its squad row, since _selected is set.
    /// </summary>
    void ShowLocked(LeagueConfig league)
    {
        Squad = null;
        Cards.Dispose();
        LockedEvent.Init(league);
        PlayLeague.ShowHint(null);
        ShowButtons(isGreyedOut: true);
    }

    void ShowButtons(bool isGreyedOut)
    {
        // Both ways of finishing a selection come through here, and this is where the loading sign
        // gives way to the buttons.
        Buttons.Classes.Set("EventGreyOut", isGreyedOut);
        // a league that isn't open has no squad to tell of
        SquadRow.IsVisible = _selected != null || !isGreyedOut;
        (Buttons.IsVisible, Loading.IsVisible) = (true, false);
    }
}
