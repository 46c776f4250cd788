using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Cards;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Seasons;
using Velmora.Game.Shop;
using Velmora.Game.Squad;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <summary>
/// The squad of the selected league, held against its tier. This file opens and closes the screen and shows the league;
/// the others beside it judge the demands, open their drawers, and bring cards from there onto the pitch.
/// </summary>
public sealed partial class LeagueSquadBuildingView : SquadBuildingView
{
    /// <summary>Leaves room below the keeper for the league's controls.</summary>
    const double PitchHeight = 1740;

    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly QuickMatchService _season = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SquadService _squad = null!;
    [Inject] readonly SquadStateController _state = null!;
    [Inject] readonly CardUpgradeService _upgrades = null!;
    [Inject] readonly OnBoardingService _stories = null!;
    [Inject] readonly DynamicFtueService _tutorial = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly InputService _input = null!;
    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;
    [Inject] readonly Bus _bus = null!;

    readonly LeagueSquadControls _controls = new();
    readonly LeagueSquadCovers _covers = new();

    /// <summary>What the tier list has taken while it is open.</summary>
    readonly Bag _tierListLoans = new();

    readonly Bag _whileOpen = new();

    LeagueTierConfig? _currentTierConfig, _nextTierConfig;
    Task _xpShow = Task.CompletedTask;

    public LeagueSquadBuildingView()
    {
        // there is no tab bar here, and the league's controls take the place of the usual ones
        (Actions.IsVisible, Pitch.Height) = (false, PitchHeight);
        Drawers.Margin = new(0, Drawers.Margin.Top, 0, 0);
        StaminaController.Overlay.Parent!.SetValue(MarginProperty, default);
        (InjuryPopup.Margin, InjuryPopup.MinHeight) = (_covers.Conditions.Margin, _covers.Conditions.MinHeight);
        Layers.Children.Insert(Layers.Children.IndexOf(Ground) + 1, _controls);
        Layers.Children.Add(_covers);

        _controls.Close.Click += (_, _) => OnCloseClick();
        _controls.Play.Click += (_, _) => OnPlayMatch();
        _controls.WhyNot.Click += (_, _) => OnPlayMatch();
        _controls.PrepareSquad.Click += (_, _) => OnRuleButtonClicked();
        _controls.UnlockTier.Click += (_, _) => OnUpgradeTierClicked();
        _controls.Reputation.Button.Click += (_, _) => Detached.Run(() => _controls.Reputation.OpenLeagueRewardsView(fromSeason: false));
        _controls.LeagueStory.Click += (_, _) => _leagues.ReplayOnboardingStory();
        _controls.StaminaStory.Click += (_, _) => Detached.Run(() => _stories.StartOnBoardingAsync(EOnBoarding.StaminaFtue, forced: true));
        _controls.SwapBar.ConfirmSwap.Click += (_, _) => CompleteSwap();
        _controls.SwapBar.CancelSwap.Click += (_, _) => CancelSwap();
        _controls.SwapBar.CloseSwap.Click += (_, _) => CloseSwap();
        AddLeagueDrawer(_ruleDrawer);
        AddLeagueDrawer(_boostedTraitsDrawer);
    }

    public override bool IsCelebrating => base.IsCelebrating || !_xpShow.IsCompleted;

    public override bool IsQuiet => base.IsQuiet && !_covers.TierList.IsClimbing;

    protected override Button MainButton => IsSwapping ? _controls.SwapBar.ConfirmSwap : _unmetRequirement == null ? _controls.Play : _controls.PrepareSquad;

    string CountryCode => _leagues.CurrentLeague?.CountryCode ?? "";

    /// <summary>None when it was another league's, whose points and XP mean nothing here.</summary>
    SeasonData? LastSeason => _season.CurrentSeasonData is { } season && season.LeagueId == _leagues.SelectedLeagueId ? season : null;

    bool IsNextTierUnlocked => _nextTierConfig != null && _leagues.GetCurrentLeagueProgression()?.UnlockedTiers.Contains(_nextTierConfig.Id) == true;

    bool CanClimb => IsNextTierUnlocked && _leagues.GetCurrentLeagueProgression()!.CanUpgradeToNextTier;

    /// <summary>The league's rewards lead back here, and may have brought cards and keys.</summary>
    protected override async Task OnInitializeAsync(SquadBuildingInfo args, CancellationToken token)
    {
        await base.OnInitializeAsync(args, token);
        if (ViewState == EViewState.Opened && Initialize(_leagues.SelectedTierId)) Refresh();
    }

    protected override async Task OnOpenAsync(CancellationToken token)
    {
        var closed = CloseCancellationToken;
        _player.DivisionDataContainer = null;
        Block(true);
        _controls.DailyDeal.Init();
        _bus.Subscribe<ShopGetLatestEvent>(_ => _controls.DailyDeal.Init()).AddTo(_whileOpen);
        var isWhole = Initialize(_leagues.SelectedTierId);
        if (isWhole)
        {
            _bus.Subscribe<PlayerReserveUpdatedEvent>(_ => OnReserveUpdated()).AddTo(_whileOpen);
            Detached.Run(() => _xpShow = StartXpDistribution(closed));
            UpdatePrestigeProgression(_xpShow);
        }
        try
        {
            await base.OnOpenAsync(token);
        }
        finally
        {
            Block(IsLeaving);
        }
        if (!isWhole || IsLeaving) return;
        _bus.Subscribe<LeagueSeasonRewardTrackElement.Clicked>(click => Detached.Run(() => LeagueSeasonRewardTrackElementOnClicked(click.Reward))).AddTo(_whileOpen);
        _bus.Publish(new FtueSquadBuildingReadyPromptEvent());
        if (_leagues.CurrentLeague is { LeagueEndTime: { } end }) Detached.Run(() => CloseWhenOver(end, closed));
        if (Info.TriggerStaminaPanel) ShowHideStaminaOverlay();
        else FollowRedirect();
    }

    protected override Task OnCloseAsync(bool isInstant, CancellationToken token)
    {
        _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_SQUADENV, "MENU");
        _whileOpen.Dispose();
        _tierListLoans.Dispose();
        if (IsSwapping) CloseSwap();
        return base.OnCloseAsync(isInstant, token);
    }

    protected override void OnCloseClick()
    {
        // it stays in sight until the next screen is ready, and must open nothing over that
        Block(true);
        _controls.Close.Classes.Add("busy");
        base.OnCloseClick();
    }

    /// <summary>Nothing but the way back can be pressed, and the main buttons show it.</summary>
    void Block(bool isBlocked)
    {
        _covers.Blocker.IsVisible = isBlocked;
        foreach (var button in new Button[] { _controls.Play, _controls.PrepareSquad }) button.Classes.Set("busy", isBlocked);
    }

    /// <summary>Shows the league at this tier. False when the ladder lacks the tier, or the one above it.</summary>
    bool Initialize(int tierId)
    {
        _sounds.SetState(AudioIds.SWITCHES.AUDIOSWITCH_SQUADENV, "QUICKMATCH");
        if (_leagues.CurrentLeague is not { } league || (_currentTierConfig = _leagues.GetTierConfig(tierId)) is not { } tier) return false;
        ShowLeague(league, tier);
        ShowReputation(league);
        var isTop = tier.TierNumber == league.Tiers.Count;
        _nextTierConfig = isTop ? null : league.Tiers.Find(next => next.TierNumber == tier.TierNumber + 1);
        if (_nextTierConfig == null && !isTop && league.CountryCode != GameConstants.League.FTUE_LEAGUE_COUNTRY_CODE)
        {
            TinyLog.Error("Cannot find Next League Tier Config");
            return false;
        }
        if (isTop) _controls.UnlockTier.MaxTierReached();
        _controls.Play.Init(_leagues.GetCurrentLeagueProgression()?.PlayedMatches + 1 ?? -1, tier.TotalMatchPerSeason);
        PopulateRequirements(tier);
        UpdateRequirementPlayers();
        return true;
    }

    void ShowLeague(LeagueConfig league, LeagueTierConfig tier)
    {
        _controls.LeagueName.SetTerm(league.FullNameLocalizationTerm);
        _controls.TierName.SetTerm("Leagues/Menu/Tier_Number", ("PARAM_VALUE", tier.TierNumber));
        _controls.LeagueStory.IsVisible = _player.GetFtueCompletionStatus();
        _controls.StaminaStory.IsVisible = _player.Experiments.StaminaEnabled;
        Detached.Run(() => _controls.TierIcon.InitAsync(tier.TierNumber, league.CountryCode));
        Detached.Run(() => _controls.Backdrop.Show(league.SquadBuildingBackgroundTextureUrl));
    }

    /// <summary>After matches the bar begins where it stood before them.</summary>
    void ShowReputation(LeagueConfig league)
    {
        _controls.Reputation.IsVisible = league.LeagueRewards.Count > 0;
        if (league.LeagueRewards.Count == 0) return;
        var points = LastSeason?.SessionStartingPoints ?? _leagues.GetCurrentLeaguePoints();
        var next = league.LeagueRewards[_leagues.GetNextLeagueRewardPrestigeRankIndex(points)];
        Detached.Run(() => _controls.Reputation.Init(
            points, next.PointRequired, _leagues.GetCurrentActiveLeagueRewardMinThreshold(points), interactable: true, league.CountryCode,
            squadBuildingInfo: Info with { TriggerStaminaPanel = false }));
    }

    void UpdatePrestigeProgression(Task xpShow)
    {
        if (LastSeason is not { SessionStartingPoints: not null } season) return;
        // who has hurried the show is on his way elsewhere
        _controls.Reputation.StartIncrement(_leagues.GetCurrentLeaguePoints(), () => !Info.TriggerStaminaPanel && !_covers.XpDistribution.IsSkipped, xpShow);
        season.SessionStartingPoints = null;
    }

    async Task StartXpDistribution(CancellationToken closed)
    {
        if (LastSeason is not { } season) return;
        await _covers.XpDistribution.DistributeXP(Pitch, season.XpDistributions, closed);
        await _frames.Next(closed);
        RefreshTopBarStats();
    }

    /// <summary>
    /// Who was sent because of an injury sees who it is. Who was sent to prepare the squad finds the drawer open,
    /// unless the tutorial of the cards' upgrade takes over.
    /// </summary>
    void FollowRedirect()
    {
        var redirect = _leagues.QuickMatchGameStateInfo?.Redirect;
        _leagues.QuickMatchGameStateInfo = null;
        if (redirect == EQuickMatchRedirect.Squad) Detached.Run(TellInjury);
        if (redirect != EQuickMatchRedirect.PrepareSquad) return;
        var awaitsTutorial = _player.Experiments.FtueEnabled && _player.GetUserDetails()?.FtueCardSkillsTutorialCompletedAt == null;
        if (!awaitsTutorial || !_upgrades.CanAnyCardBeUpgraded(GetUserSquad()?.Id ?? "")) OnRuleButtonClicked();
    }

    async Task TellInjury()
    {
        await _frames.UntilPatiently(() => IsQuiet && !IsCelebrating && !_tutorial.IsActive, CloseCancellationToken);
        if (_player.SquadContainsInjuredPlayer()) await ShowInjuryPopup();
    }

    /// <summary>Tells a reward of the season's track. That of a tier's key has the tier's id as its value.</summary>
    Task LeagueSeasonRewardTrackElementOnClicked(SeasonRewardConfig reward) => _covers.RewardTooltip.Open(
        reward.PointRequired, reward.UnlockedTierId < 0 ? reward.RewardIcon : null, _leagues.GetTierConfig(reward.Value)?.TierNumber ?? 0,
        _leagues.Config.TryFindLeagueConfig(reward.Value, out var league) ? league.CountryCode : null);

    async Task CloseWhenOver(DateTime end, CancellationToken closed)
    {
        await _frames.DelayUntil(end, _time.GetServerTime, closed);
        OnCloseClick();
    }

    void OnUpgradeTierClicked()
    {
        if (_nextTierConfig is not { } next || _covers.TierList.IsVisible) return;
        _input.SetInputBlock(true);
        R3.Disposable.Create(() => _input.SetInputBlock(false)).AddTo(_tierListLoans);
        _bars.TopBarVisibility.Borrow(false).AddTo(_tierListLoans);
        _covers.TierList.Init(next.TierNumber, OnTierListClosed, next.Requirements, _player.UserFootballers, CanClimb, IsNextTierUnlocked);
        _covers.TierList.Open();
    }

    void OnTierListClosed(bool hasClimbed, int tierId)
    {
        _tierListLoans.Dispose();
        if (!hasClimbed || !IsOpen) return;
        Initialize(tierId);
        // the squad has come anew, with the new tier's boosts
        Refresh();
        Detached.Run(() => Animator.PlayAsync("UpgradeFeedback", Durations.Feast));
        // the season that has ended with the old tier tells what it has brought
        if (_leagues.GetCurrentLeagueProgression()?.EndedSeason != null) Info.PlayAction?.Invoke();
    }
}
