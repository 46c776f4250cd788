using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>
/// The ladder, and where the player stands on it. A request that fails is logged and leaves the old records;
/// an answer that comes after a change of account is dropped.
/// </summary>
public sealed partial class LeagueService
{
    readonly QueryManager _queries;
    readonly ClientGameStateService _clientState;
    readonly PlayerManager _player;
    readonly RewardsService _rewards;
    readonly LeagueConfigBuilder _builder;
    readonly LocalNotificationsService _notifications;
    readonly IViewService _views;
    readonly Bus _bus;

    /// <summary>Rises with each reset.</summary>
    int _account;

    public LeagueService(
        QueryManager queries, ClientGameStateService clientState, PlayerManager player, RewardsService rewards, LeagueConfigBuilder builder,
        LocalNotificationsService notifications, IViewService views, Bus bus)
    {
        _queries = queries;
        _clientState = clientState;
        _player = player;
        _rewards = rewards;
        _builder = builder;
        _notifications = notifications;
        _views = views;
        _bus = bus;
        bus.Subscribe<LogOutEvent>(_ => ResetValues());
        bus.Subscribe<LoginFinishedEvent>(login =>
        {
            if (login.Success) ResetValues();
        });
    }

    public LeagueConfigAsset Config { get; private set; } = new();

    /// <summary>The ladder is known, and so is the league that was played last.</summary>
    public bool LeagueConfigFetched { get; private set; }

    public bool ConfigFetchInProgress { get; private set; }

    /// <summary>The selected one.</summary>
    public LeagueConfig? CurrentLeague { get; private set; }

    public string? SelectedRegionId { get; set; }
    public int SelectedLeagueId { get; set; }
    public int SelectedTierId { get; set; }
    public LastPlayedLeague? LastPlayedLeague => PlayerLeagueProgression.LastPlayedLeague;

    /// <summary>The leagues' mode goes straight to the selected league.</summary>
    public bool SkipWorldMap { get; set; }

    public QuickMatchGameStateInfo? QuickMatchGameStateInfo { get; set; }

    /// <summary>A season's screen is open.</summary>
    public bool CurrentlyInSeason { get; set; }

    /// <summary>The season that was just played has won the key to the next tier.</summary>
    public bool LastSeasonPlayedGetTierKey { get; set; }

    /// <summary>The league's rewards were opened from a season's summary, and lead back to it.</summary>
    public bool RewardsExitEndOfSeason { get; set; }

    /// <summary>The player has looked at the deal beside the league's squad.</summary>
    public bool SquadBuildingOfferClicked { get; set; }

    /// <summary>The league that a claimed reward has just opened, or -1.</summary>
    public int LastUnlockedLeagueId { get; set; } = -1;

    /// <summary>Forgets all of the player who has left.</summary>
    public void ResetValues()
    {
        _account++;
        (Config, CurrentLeague, PlayerLeagueProgression, UnlockedLeagues) = (new(), null, new(), new([]));
        (SelectedRegionId, SelectedLeagueId, SelectedTierId, LastUnlockedLeagueId) = (null, 0, 0, -1);
        LeagueConfigFetched = IsPlayerProgressionFetched = SkipWorldMap = false;
        ConfigFetchInProgress = _isFetchingLeagueRequirements = false;
        _progressionFetch = Task.CompletedTask;
        QuickMatchGameStateInfo = null;
        _prestigeRewardsViewed.Clear();
    }

    /// <summary>Once after each sign-in: the ladder, the open leagues, and the progress in the one played last. After an error the next call tries anew.</summary>
    public async Task<ELeagueInitializationResult> FetchLeagueConfigs()
    {
        if (ConfigFetchInProgress || LeagueConfigFetched) return ELeagueInitializationResult.AlreadyInitialized;
        var account = _account;
        ConfigFetchInProgress = true;
        try
        {
            if (!await FetchLadder(account) || !await FetchLastLeague() || account != _account) return ELeagueInitializationResult.Error;
            LeagueConfigFetched = true;
            return ELeagueInitializationResult.Success;
        }
        finally
        {
            if (account == _account) ConfigFetchInProgress = false;
        }
    }

    /// <summary>When the league of a stage event closes. The next event's has other dates.</summary>
    public DateTime? NextWindowEnd => Config.Leagues.Min(league => league.LeagueEndTime);

    public async Task RefreshWindows()
    {
        var account = _account;
        if ((await _queries.Send(new GetLeagueConfigsQuery())).Data is not { } ladder || account != _account) return;
        foreach (var fresh in _builder.CreateConfigs(ladder).Leagues)
            if (Config.FindLeagueConfig(fresh.Id) is { } league)
                (league.LeagueStartTime, league.LeagueEndTime) = (fresh.LeagueStartTime, fresh.LeagueEndTime);
    }

    /// <summary>He has come to a second league after the tutorial's, has climbed, or has prestige from an earlier season.</summary>
    public bool HasFinishedSeason => UnlockedLeagues.UnlockedLeaguesData.Count(league => league.LeagueId != GameConstants.Ftue.FTUE_LEAGUE_ID) > 1
        || GetCurrentLeagueProgression() is { } progression && (progression.CompletedTiers.Count > 0 || GetCurrentLeaguePoints() > progression.CurrentSeasonPoints);

    public LeagueTierConfig? GetTierConfig(int tierId) => Config.FindTierConfig(tierId);

    public LeagueTierConfig? GetCurrentTierConfigForLeague(int leagueId, bool isUnlocked) => GetTierConfig(GetCurrentTierIdForLeague(leagueId, isUnlocked));

    public static OnboardingStoryConfig PrepareOnboardingStoryConfig(LeagueConfig league) => new(league.Story);

    public void ReplayOnboardingStory() => _bus.Publish(new LeagueOnboardingReplayEvent());

    public void SelectLeague(string? regionId, int leagueId, int tierId, bool fromUpgrade = false)
    {
        Select(regionId, leagueId, tierId);
        UpdateLastPlayedLeague();
        if (!fromUpgrade) _bus.Publish(new LeagueSelectedEvent());
    }

    /// <summary>The selection is what the player finds at his next start, on any machine.</summary>
    public void UpdateLastPlayedLeague()
    {
        var last = PlayerLeagueProgression.LastPlayedLeague = new(SelectedRegionId ?? "", SelectedLeagueId, SelectedTierId);
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.LastPlayedLeague = last));
    }

    public void SetCurrentLeagueSelectedAsFtue()
    {
        SkipWorldMap = true;
        var last = LastPlayedLeague ?? FirstLeague();
        SelectLeague(GameConstants.League.DEFAULT_REGION, last.LeagueId, last.TierId);
    }

    /// <summary>The tutorial's end has opened the first true league. When it doesn't come now, home fetches all leagues anew.</summary>
    public async Task SetLastPlayedLeagueAfterFtue()
    {
        await RefreshSpecificLeagueProgressions(GetUserLeagueIdByLeagueId(LastPlayedLeague?.LeagueId ?? -1));
        if (LeagueConfigFetched && GetLeagueProgression(0) == null) await RefreshLeagueAfterUnlock(0);
        if (GetLeagueProgression(0) == null) LeagueConfigFetched = false;
        SelectLeague(Config.DefaultRegionId, 0, 0);
    }

    /// <summary>Selects what the server remembers, without a word to anybody.</summary>
    public async Task SetLastPlayedLeague()
    {
        var account = _account;
        var stored = await FetchLastPlayedLeague();
        if (account != _account) return;
        if (stored is { LeagueId: not GameConstants.Ftue.FTUE_LEAGUE_ID }) EndTutorial();
        // the note that he has left the tutorial's league may have been lost
        else if (_player.GetFtueCompletionStatus()) stored = null;
        var last = PlayerLeagueProgression.LastPlayedLeague = stored ?? FirstLeague();
        // the tier that was stored is behind when the game broke off right after a climb
        var tierId = UnlockedLeagues.GetUnlockedLeagueDataByLeagueId(last.LeagueId)?.CurrentTierId ?? last.TierId;
        if (Config.FindLeagueConfig(last.LeagueId) != null) Select(last.RegionId, last.LeagueId, tierId);
    }

    public async Task<LastPlayedLeague?> FetchLastPlayedLeague() => (await _clientState.GetClientGameState())?.LastPlayedLeague;

    async Task<bool> FetchLadder(int account)
    {
        var regions = _queries.Send(new GetLeagueConfigsQuery());
        await Task.WhenAll(regions, FetchUnlockedLeagues());
        if ((await regions).Data is not { } ladder || account != _account || UnlockedLeagues.UnlockedLeaguesData.Count == 0) return false;
        (Config, PlayerLeagueProgression, IsPlayerProgressionFetched) = (_builder.CreateConfigs(ladder), new(), false);
        await SetLastPlayedLeague();
        return account == _account;
    }

    /// <summary>A league that isn't open has no progress to fetch.</summary>
    async Task<bool> FetchLastLeague()
    {
        if (!IsLeagueUnlocked(LastPlayedLeague!.LeagueId)) return true;
        await RefreshProgressionInTurn(LastPlayedLeague.LeagueId);
        return await FetchRewardTracks() && IsPlayerProgressionFetched;
    }

    LastPlayedLeague FirstLeague() => _player.GetFtueCompletionStatus()
        ? new(GameConstants.League.DEFAULT_REGION, 0, 0)
        : new(GameConstants.League.DEFAULT_REGION, GameConstants.Ftue.FTUE_LEAGUE_ID, GameConstants.Ftue.FTUE_LEAGUE_TIER1);

    void Select(string? regionId, int leagueId, int tierId) =>
        (SelectedRegionId, SelectedLeagueId, SelectedTierId, CurrentLeague) = (regionId, leagueId, tierId, Config.FindLeagueConfig(leagueId));

    /// <summary>Who has played in a true league needs no guide any more.</summary>
    void EndTutorial()
    {
        if (_player.IsFtueCompletedHere) return;
        Detached.Run(() => _views.DestroyViewAsync(EViewKey.Ftue));
        Detached.Run(() => _clientState.UpdateClientGameState(state => state.FtueCollectionSetIntroduced = true));
        Detached.Run(() => _player.SetFtueComplete());
    }
}
