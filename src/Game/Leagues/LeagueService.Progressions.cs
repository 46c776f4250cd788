using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Leagues;

/// <summary>The leagues that are open, and the player's progress in each.</summary>
public sealed partial class LeagueService
{
    const string NoProgression = "Something went wrong when getting player progression on BE";

    Task _progressionFetch = Task.CompletedTask;
    bool _isFetchingLeagueRequirements;

    public UnlockedLeagues UnlockedLeagues { get; private set; } = new([]);
    public PlayerLeagueProgression PlayerLeagueProgression { get; private set; } = new();

    /// <summary>The progress in at least one league is known.</summary>
    public bool IsPlayerProgressionFetched { get; private set; }

    public bool ProgressionFetchInProgress => !_progressionFetch.IsCompleted;

    /// <summary>The squads of the leagues whose progress is known.</summary>
    public IEnumerable<string> SquadIds => PlayerLeagueProgression.LeagueProgressions.Select(progression => progression.SquadId);

    public bool IsActiveLeagueInMidSeason => GetCurrentLeagueProgression()?.PlayedMatches > 0;

    public string? GetCurrentUserLeagueId() => GetUserLeagueIdByLeagueId(SelectedLeagueId);

    public string? GetUserLeagueIdByLeagueId(int leagueId) => UnlockedLeagues.GetUnlockedLeagueDataByLeagueId(leagueId)?.UserLeagueId;

    /// <summary>-1 for a league that isn't open.</summary>
    /// <param name="isUnlocked">The caller counts on it being open.</param>
    public int GetCurrentTierIdForLeague(int leagueId, bool isUnlocked)
    {
        if (UnlockedLeagues.GetUnlockedLeagueDataByLeagueId(leagueId) is { } league) return league.CurrentTierId;
        if (isUnlocked) LogNoProgression(leagueId);
        return -1;
    }

    public LeagueProgression? GetCurrentLeagueProgression() => GetLeagueProgression(SelectedLeagueId);

    public LeagueProgression? GetLeagueProgression(int leagueId) => PlayerLeagueProgression.LeagueProgressions.Find(progression => progression.Id == leagueId);

    public int GetCurrentLeagueSeasonPoints(int leagueId) => ExpectProgression(leagueId)?.CurrentSeasonPoints ?? 0;

    public bool IsLeagueUnlocked(LeagueConfig? league) => league != null && IsLeagueUnlocked(league.Id);

    public bool IsLeagueUnlocked(int leagueId) => UnlockedLeagues.ContainsLeagueById(leagueId);

    public bool IsRegionUnlocked(RegionConfig region) => region.Leagues.Exists(IsLeagueUnlocked);

    public bool IsTierUnlocked(int tierId) => PlayerLeagueProgression.LeagueProgressions.Exists(progression => progression.UnlockedTiers.Contains(tierId));

    public async Task FetchUnlockedLeagues()
    {
        var account = _account;
        var leagues = (await _queries.Send(new GetUnlockedUserLeaguesQuery())).Data;
        if (account != _account) return;
        if (leagues is { Count: > 0 }) UnlockedLeagues = new(leagues);
        else TinyLog.Error(NoProgression);
    }

    /// <summary>While another one runs it ends at once, and the records stay as they are.</summary>
    public Task RefreshSpecificLeagueProgressions(string? userLeagueId) =>
        ProgressionFetchInProgress || userLeagueId == null ? Task.CompletedTask : _progressionFetch = FetchSpecificLeagueProgression(userLeagueId);

    /// <summary>Waits for a fetch that runs, which may be of another league or an earlier moment, and then asks.</summary>
    public async Task RefreshProgressionInTurn(int leagueId)
    {
        GetLeagueProgression(leagueId)?.IsOutdated = true;
        while (ProgressionFetchInProgress) await Task.WhenAny(_progressionFetch);
        await RefreshSpecificLeagueProgressions(GetUserLeagueIdByLeagueId(leagueId));
    }

    /// <summary>The standing of this one has to be asked for again. A season's screen looks after its own, to the last match's end.</summary>
    public LeagueProgression? Outdated =>
        _views.IsOpen(EViewKey.QuickMatchExperience) || ProgressionFetchInProgress ? null : PlayerLeagueProgression.LeagueProgressions.Find(progression => progression.IsOutdated);

    public Task RefreshOutdated() => Outdated is { } progression ? RefreshProgressionInTurn(progression.Id) : Task.CompletedTask;

    /// <summary>A reward has opened this league: it comes with its progress, its tracks and its squad.</summary>
    public async Task RefreshLeagueAfterUnlock(int leagueId)
    {
        await FetchUnlockedLeagues();
        await RefreshProgressionInTurn(leagueId);
        await Task.WhenAll(FetchRewardTracks(), _player.RefreshAllSquadsAsync());
    }

    /// <summary>Asks only whether the selected league's next tier can be entered.</summary>
    public async Task UpdateLeagueRequirementProgression()
    {
        if (GetUserLeagueIdByLeagueId(CurrentLeague?.Id ?? -1) is not { } userLeagueId)
        {
            TinyLog.Error("Cannot only refresh requirement progression, make sure FetchLeagueProgression is called first");
            return;
        }
        if (_isFetchingLeagueRequirements) return;
        var account = _account;
        _isFetchingLeagueRequirements = true;
        var league = (await _queries.Send(new GetUserLeagueRequirementProgressionQuery(userLeagueId))).Data;
        if (account != _account) return;
        _isFetchingLeagueRequirements = false;
        if (league == null) TinyLog.Error(NoProgression);
        else GetLeagueProgression(league.LeagueId)?.CanUpgradeToNextTier = UpdateRequirementProgression(league.UpgradeTierRequirements);
    }

    static bool UpdateRequirementProgression(List<UpgradeTierRequirements> requirements) =>
        requirements.TrueForAll(requirement => requirement.Status != GameConstants.League.REQUIREMENT_UNMET);

    /// <summary>A season without a match left gives way to the next.</summary>
    async Task FetchSpecificLeagueProgression(string userLeagueId)
    {
        var account = _account;
        var league = (await _queries.Send(new GetSingleUserLeagueProgressionQuery(userLeagueId))).Data;
        if (account != _account) return;
        if (league is not { TierStatuses: not null, CurrentTier: { } tier })
        {
            TinyLog.Error(NoProgression);
            return;
        }
        var progression = GetLeagueProgression(league.LeagueId);
        if (progression == null) PlayerLeagueProgression.LeagueProgressions.Add(progression = new(league.LeagueId));
        TakeStanding(progression, league, tier);
        progression.NextSeasonRewards =
            [.. from step in league.NextTierSeasonRewardTrack?.SeasonTargets ?? [] from reward in step.Rewards select CreateSeasonReward(reward, step.Target)];
        if (progression.SeasonMatches.Count == 0 && await TakeMissedFreeKick(progression)) await TryRestartLeagueTier(progression.Id);
        if (account != _account) return;
        IsPlayerProgressionFetched = true;
        _bus.Publish(new LeagueStandingEvent(progression.Id));
    }

    /// <summary>Its tier may be news: the answer to a climb can be lost.</summary>
    void TakeStanding(LeagueProgression progression, UserLeague league, CurrentTier tier)
    {
        UnlockedLeagues = UnlockedLeagues.WithTier(league.LeagueId, tier.TierId);
        progression.AddTierStatuses(league.TierStatuses ?? []);
        progression.TakeSeason(league, tier);
        progression.BestSeasonPoints = tier.BestSeasonPoints;
        progression.CanUpgradeToNextTier = UpdateRequirementProgression(league.UpgradeTierRequirements);
    }

    LeagueProgression? ExpectProgression(int leagueId)
    {
        var progression = GetLeagueProgression(leagueId);
        if (progression == null) LogNoProgression(leagueId);
        return progression;
    }

    static void LogNoProgression(int leagueId) => TinyLog.Error($"League progression for league '{leagueId}' not found");
}
