/*
 * Draws one league on its card and on its pip. Init starts UpdateState detached, which first shows
 * what is known at once: lock, tier, red dot and clock. A card without a tier, or time-locked,
 * ends there; any other waits for the league's progression and then gets its season figures and
 * the marks towards the next tier. When the clock runs out, the card refreshes itself and then
 * raises OnTimeLockedTimerEnded, so that its owner can reload what hangs on it.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Daily;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;

namespace Velmora.Game.Home;

/// <summary>A league's card in home's carousel: its tier, how the season stands, and how near the next tier is.</summary>
public partial class HomeLeagueElement : Button, IInjected
{
    /// <summary>
    /// The league's name completes the key; a stored 1 means that the player has entered the league
    /// during its window.
    /// </summary>
    const string SeenKeyPrefix = "LimitedLeagueSeen_";
    const double DelayBeforeRefresh = 1;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly ClubProgressionService _club = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;

    public HomeLeagueElement() => InitializeComponent();

    /// <summary>The league's window has opened or closed.</summary>
    public event Action<HomeLeagueElement>? OnTimeLockedTimerEnded;

    enum State
    {
        Unlocked,
        InProgress,
        CanUpgrade,
        Locked,
    }

    public LeagueConfig LeagueConfig { get; private set; } = null!;

    /// <summary>
    /// Set by ShowNextTier alone, so it follows only once the progression has come.
    /// </summary>
    public bool CanUpgrade { get; private set; }

    /// <summary>Its small likeness in the row under the carousel.</summary>
    public HomeLeaguePip Pip { get; } = new();

    protected override Type StyleKeyOverride => typeof(Button);

    bool IsTimeLocked => LeagueConfig.IsTimeLocked(_time.GetServerTime());

    bool IsRunningEvent => LeagueConfig.IsWithinWindow(_time.GetServerTime());

    string SeenKey => SeenKeyPrefix + LeagueConfig.Name;

    public void OnInjected() => _animator = new(this, _frames);

    /// <summary>
    /// Returns before the card is complete, since UpdateState goes on by itself and may wait for
    /// the server.
    /// </summary>
    public void Init(LeagueConfig league, bool playUnlocked)
    {
        LeagueConfig = league;
        LeagueName.SetTerm(league.FullNameLocalizationTerm);
        Detached.Run(() => UpdateState(playUnlocked));
    }

    public void Refresh() => Init(LeagueConfig, playUnlocked: false);

    public void Select()
    {
        _sounds.Post("AUE_UI_GLOBAL_OPENKEYBOARD");
        _sounds.Post("AUE_GENERIC_WHOOSH_SMALL");
        // A time-locked league can stand in the middle, but its card doesn't take on the selected
        // look.
        SetSelected(!IsTimeLocked);
    }

    public void Unselect() => SetSelected(false);

    /// <summary>The player has entered the league.</summary>
    public void SetAsSeen()
    {
        // Only a visit within the window counts, so one made before it opens doesn't use up the
        // red dot.
        if (!IsRunningEvent) return;
        _preferences.Set(SeenKey, 1);
        RedDot.IsVisible = false;
    }

    void SetSelected(bool isSelected)
    {
        _animator.Set("IsSelected", isSelected);
        _animator.Set("BannerOn", isSelected);
    }

    async Task UpdateState(bool playUnlocked)
    {
        var isUnlocked = _leagues.IsLeagueUnlocked(LeagueConfig);
        var tier = _leagues.GetCurrentTierConfigForLeague(LeagueConfig.Id, isUnlocked);
        var level = LeagueConfig.InitialUnlockRequirement?.ObjectiveTarget.ToString() ?? "??";
        RedDot.IsVisible = IsRunningEvent && _preferences.GetInt(SeenKey) != 1;
        Pip.Show(LeagueConfig, tier, level, _club.HasReached(LeagueConfig.ClubLevelToUnlock));
        Detached.Run(() => TierIcon.InitAsync(tier?.TierNumber ?? LeagueTierIcon.NoTier, LeagueConfig.CountryCode));
        Tier.IsVisible = tier != null;
        Tier.SetTerm("Leagues/Menu/Tier_Number", ("PARAM_VALUE", tier?.TierNumber));
        ShowCountdown();
        // The club level is named only where the league itself is still locked: a league that is
        // unlocked but time-locked shows the lock without it.
        if (tier == null || IsTimeLocked)
        {
            _animator.Set("HasSeason", false);
            _animator.Set("State", State.Locked);
            ClubLevel.SetTerm("HomeMenu/ClubLevel", ("PARAM_VALUE", level));
            ClubLevel.IsVisible = !isUnlocked;
            return;
        }
        _animator.Set("State", State.Unlocked);
        // the league that is chosen asks first
        if (playUnlocked || _leagues.GetLeagueProgression(LeagueConfig.Id) == null) await _frames.Next(this.LifetimeToken());
        if (playUnlocked) Detached.Run(() => _animator.PlayAsync("Unlock", Durations.Feast));
        // A null progression is logged, and the card still gets the tier's figures, with no points
        // and the first match.
        var progression = await _leagues.RefreshLeagueProgression(LeagueConfig.Id, _frames, this.LifetimeToken());
        if (progression == null) TinyLog.Error("Unable to get league progression for league " + LeagueConfig.Name);
        ShowSeason(tier, progression);
        ShowNextTier(tier, progression);
    }

    /// <summary>Counts to the window's start or end; an event that is over has no clock.</summary>
    void ShowCountdown()
    {
        Timer.IsVisible = false;
        // A missing end compares as false here, so it doesn't count as an event that is over.
        if (!LeagueConfig.IsLimited() || LeagueConfig.LeagueEndTime <= _time.GetServerTime()) return;
        Timer.Init(IsRunningEvent ? LeagueConfig.LeagueEndTime : LeagueConfig.LeagueStartTime, () => Detached.Run(OnTimerEnded));
    }

    async Task OnTimerEnded()
    {
        // The refresh after this wait reads the server's time anew, and so finds the window on its
        // other side. Listeners are told last, when the card has begun to update.
        await _frames.Delay(DelayBeforeRefresh, this.LifetimeToken());
        Refresh();
        OnTimeLockedTimerEnded?.Invoke(this);
    }

    void ShowSeason(LeagueTierConfig tier, LeagueProgression? progression)
    {
        var points = progression?.CurrentSeasonPoints ?? 0;
        // A tier without a maximum of its own takes the points of a season won throughout: 10
        // matches at 3 points a victory give 30.
        var most = tier.MaximumSeasonPoint > 0 ? tier.MaximumSeasonPoint : tier.TotalMatchPerSeason * _leagues.Config.PointVictory;
        // The match to come, not those played: 4 played of 10 shows 5, and 10 played of 10 stays
        // at 10.
        var match = Math.Min((progression?.PlayedMatches ?? 0) + 1, tier.TotalMatchPerSeason);
        Match.SetTerm("HomeMenu/Matches", ("PARAM_VALUE", match), ("AMOUNT_VALUE", tier.TotalMatchPerSeason));
        Points.SetTerm("HomeMenu/DivisionProgress", ("PARAM_VALUE", points), ("AMOUNT_VALUE", most));
        (Track.Maximum, Track.Value) = (most, points);
        // The first reward in list order that is still ahead, so the list has to rise by points.
        // With rewards at 5, 10 and 20, a player with 10 points is shown the one at 20.
        var next = tier.SeasonRewards.Find(reward => reward.PointRequired > points);
        RewardIcon.Source = next?.RewardIcon;
        Reward.IsVisible = next != null;
        Reward.SetTerm("HomeMenu/NextReward", ("0", next?.PointRequired));
        _animator.Set("HasSeason", progression != null);
    }

    /// <summary>One mark for each demand, and one for the key.</summary>
    void ShowNextTier(LeagueTierConfig tier, LeagueProgression? progression)
    {
        // Cleared before the search, so a league at its top tier can't keep an earlier true. Its
        // card then stays in the Unlocked state that UpdateState has set.
        CanUpgrade = false;
        if (!_leagues.Config.TryFindTierConfig(LeagueConfig.Id, tier.TierNumber + 1, out var next)) return;
        _leagues.CollectionMeetTierRequirement(next.Id, out var met);
        // The key counts as one more mark: with three demands the total is 4, and two demands met
        // plus the key make 3, which is still InProgress.
        if (progression?.UnlockedTiers.Contains(next.Id) == true) met++;
        var total = next.Requirements.Count + 1;
        CanUpgrade = met == total;
        _animator.Set("State", CanUpgrade ? State.CanUpgrade : State.InProgress);
        Checkmarks.Children.Clear();
        Checkmarks.Children.AddRange(Enumerable.Range(0, total).Select(mark => mark < met ? new PathIcon { Classes = { "met" } } : new PathIcon()));
    }
}
