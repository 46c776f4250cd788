/*
 * FetchRewardTracks asks the server for both kinds of track at once and writes the answers into
 * the config's own tiers and leagues, replacing their reward lists. The getters read from there,
 * mostly for the selected league or tier, so they tell what the last fill left. Filling the
 * prestige tracks can also bring back the red dot and end the tutorial.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>Each tier has a track for the points of one season, each league a prestige track for the points of all.</summary>
public sealed partial class LeagueService
{
    /// <summary>
    /// Ids of leagues whose waiting rewards have been seen. An id silences the red dot until a
    /// refill finds another step waiting in the selected league.
    /// </summary>
    readonly HashSet<int> _prestigeRewardsViewed = [];

    /// <summary>
    /// Built anew at each read, so it follows a change of league or a refilled track; without a
    /// league it has no steps.
    /// </summary>
    PrestigeTrack Prestige => new(CurrentLeague?.LeagueRewards ?? []);

    public List<LeagueRewardConfig>? GetCurrentLeagueActiveRewards() => CurrentLeague?.LeagueRewards;

    public int GetCurrentLeaguePoints() => Prestige.Points;

    public int GetCurrentActiveLeagueRewardRequiredPoint() => Prestige.RequiredPoints;

    /// <inheritdoc cref="PrestigeTrack.MinThreshold"/>
    public int GetCurrentActiveLeagueRewardMinThreshold(int points = -1) => Prestige.MinThreshold(points);

    /// <inheritdoc cref="PrestigeTrack.NextIndex"/>
    public int GetNextLeagueRewardPrestigeRankIndex(float points = -1) => Prestige.NextIndex(points);

    /// <summary>
    /// A task's id stands here once for each of its rewards, so one with two rewards gives it
    /// twice.
    /// </summary>
    public List<string> GetCurrentSeasonRewardIds() => [.. ExpectTier(SelectedTierId)?.SeasonRewards.Select(reward => reward.RewardId) ?? []];

    public List<string> GetCurrentLeagueRewardIds()
    {
        if (CurrentLeague == null) TinyLog.Error($"League '{SelectedLeagueId}' not found in config");
        return [.. CurrentLeague?.LeagueRewards.Select(step => step.RewardId) ?? []];
    }

    public static bool HasUnclaimedPrestigeRewards(LeagueConfig? league) => league?.LeagueRewards.Exists(Waits) == true;

    /// <summary>
    /// A null league fails the first test, so the second never reads its id.
    /// </summary>
    public bool ShouldShowRedDotNotificationPrestigeRewards(LeagueConfig? league) => HasUnclaimedPrestigeRewards(league) && !_prestigeRewardsViewed.Contains(league!.Id);

    public void SetLeaguePrestigeRewardsViewed(LeagueConfig? league, bool isViewed)
    {
        if (league != null) _ = isViewed ? _prestigeRewardsViewed.Add(league.Id) : _prestigeRewardsViewed.Remove(league.Id);
    }

    public string GetNextLeagueRewardAsStringForAnalytics(float points = -1) =>
        GetLeagueRewardAsStringForAnalytics(CurrentLeague?.LeagueRewards.ElementAtOrDefault(Prestige.NextIndex(points)));

    public string GetLeagueRewardAsStringForAnalytics(LeagueRewardConfig? step)
    {
        // An index past the last step arrives here as null and gives an empty text.
        if (step == null || _rewards.GetRewardPreview(step.Rewards) is not { RewardInfo: { } reward } preview) return "";
        if (reward.RewardKind.ToUpperInvariant() is RewardKinds.LeagueUnlock or RewardKinds.LeagueTierUnlock)
            return Config.FindLeagueConfig(reward.RewardValue.Value) is { } league ? $"{Terms.GetEnglish(league.FullNameLocalizationTerm)} League" : "";
        var name = reward.RewardKind == RewardKinds.CardPack ? reward.RewardValue.Name ?? "" : reward.RewardKind;
        // An amount of 1 is left out: one gives "name", three give "3 name".
        return preview.Amount < 2 ? name : $"{preview.Amount} {name}";
    }

    public static ELeagueRewardType GetSeasonRewardTypeFromName(string name)
    {
        // An unknown name is logged, not thrown, and comes back as the enum's zero value.
        if (!Enum.TryParse<ELeagueRewardType>(name, ignoreCase: true, out var kind)) TinyLog.Error($"Season reward type {name} not found");
        return kind;
    }

    /// <summary>False when a wanted kind didn't come.</summary>
    public async Task<bool> FetchRewardTracks(bool updateSeason = true, bool updateLeague = true)
    {
        var account = _account;
        var tracks = await Task.WhenAll(Fetch(RewardTrackType.SEASON_REWARDS, updateSeason), Fetch(RewardTrackType.LEAGUE_REWARDS, updateLeague));
        // The account may have changed during the wait; the answers then belong to the former one
        // and are dropped.
        if (account != _account) return false;
        if (tracks[0] is { } seasons) FillSeasonTracks(seasons);
        if (tracks[1] is { } prestige) FillPrestigeTracks(prestige);
        return !tracks.Contains(null);

        async Task<List<UserRewardTrack>?> Fetch(RewardTrackType type, bool isWanted)
        {
            // A kind that isn't wanted gives an empty list, not null, so it changes no track and
            // doesn't count as a failure.
            var found = isWanted ? (await _queries.Send(new GetUserRewardTracksQuery(type))).Data?.UserRewardTracks : [];
            if (found == null) TinyLog.Error("Failed to fetch reward tracks");
            return found;
        }
    }

    static bool Waits(LeagueRewardConfig step) => step.Status == GameConstants.League.COMPLETED;

    /// <summary>A tier whose track isn't among them keeps what it has. A finished track has nothing more to give.</summary>
    void FillSeasonTracks(List<UserRewardTrack> tracks)
    {
        foreach (var tier in Config.Tiers)
        {
            if (tracks.Find(track => track.Name == tier.SeasonRewardTrackId) is not { Tasks.Count: > 0 } track) continue;
            // Tasks are flattened to one entry per reward, in order of target: a task at 50 points
            // with two rewards gives two entries at 50, sharing its id and status.
            tier.SeasonRewards =
            [
                .. from task in track.Status == GameConstants.League.COMPLETED ? [] : track.Tasks
                   from reward in task.Rewards
                   orderby task.Target
                   select CreateSeasonReward(reward, task.Target) with { RewardId = task.Id, Status = task.Status },
            ];
        }
    }

    /// <summary>
    /// Also used for the next tier's rewards, which have no task at hand; that is why the id and
    /// status are added by the caller.
    /// </summary>
    SeasonRewardConfig CreateSeasonReward(RewardEntry reward, int points)
    {
        var kind = GetSeasonRewardTypeFromName(reward.RewardKind);
        var pack = kind == ELeagueRewardType.CARD_PACK ? reward.RewardValue.Name ?? "" : "";
        if (kind == ELeagueRewardType.CARD_PACK && _rewards.RewardConfig.GetSprite(pack, isHD: true, useDefault: false) == null) TinyLog.Error("Card pack icon not found: " + pack);
        return new(points, kind, reward.RewardValue.Value, pack)
        {
            IsNotAvailable = kind == ELeagueRewardType.STAMINA_REFILL_BOOSTER && _player.IsBoosterCapReached(CurrencyType.StaminaRefill),
        };
    }

    void FillPrestigeTracks(List<UserRewardTrack> tracks)
    {
        // Taken before the loop, which puts new lists in place and leaves this one with its old
        // statuses.
        var before = CurrentLeague?.LeagueRewards ?? [];
        foreach (var league in Config.Leagues)
            if (tracks.Find(track => track.Name == league.LeagueRewardTrackId) is { Tasks.Count: > 0 } track) league.LeagueRewards = CreateSteps(track.Tasks);
        // Steps are paired by position, and one that has only now begun to wait makes the rewards
        // unseen again. On a first fill the old list is empty, so there are no pairs and nothing
        // is reset.
        if (before.Zip(CurrentLeague?.LeagueRewards ?? []).Any(step => !Waits(step.First) && Waits(step.Second))) SetLeaguePrestigeRewardsViewed(CurrentLeague, false);
        if (Config.Leagues.Any(league => league.Id != GameConstants.Ftue.FTUE_LEAGUE_ID && league.LeagueRewards.Exists(step => step.PointProgress > 0))) LeaveTutorialLeague();
    }

    /// <summary>
    /// Keeps the order of the tasks and hands each step the PointRequired of the last one kept, or
    /// 0 for the first. A task without rewards is skipped: if B of A, B, C has none, C continues
    /// from A.
    /// </summary>
    static List<LeagueRewardConfig> CreateSteps(List<RewardTrackTask> tasks)
    {
        List<LeagueRewardConfig> steps = [];
        foreach (var task in tasks)
        {
            if (task.Rewards.Count == 0) TinyLog.Error($"Reward track task '{task.Name}' has no rewards - please fix");
            else steps.Add(new(task.Id, steps.LastOrDefault()?.PointRequired ?? 0, task.Progress, task.Target, task.Rewards) { Status = task.Status });
        }
        return steps;
    }

    void LeaveTutorialLeague()
    {
        EndTutorial();
        // The tutorial ends in any case, but the selection moves only if the tutorial's league was
        // the last one played. League 0 is expected to be open; if it isn't, that is logged and
        // the tier becomes -1.
        if (LastPlayedLeague?.LeagueId != GameConstants.Ftue.FTUE_LEAGUE_ID) return;
        (SelectedRegionId, SelectedLeagueId, SelectedTierId) = (Config.DefaultRegionId, 0, GetCurrentTierIdForLeague(0, isUnlocked: true));
        UpdateLastPlayedLeague();
    }
}
