using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>Claims. Each reward is a bundle on the server; the copy only tells which.</summary>
public sealed partial class DailyDrillsService
{
    Task _autoClaim = Task.CompletedTask;

    /// <summary>Something was paid for ended days and weeks, and not shown yet.</summary>
    public bool HasAutoRedeemedBundles => _rewards.Unseen.For(UnseenRewards.Place.Drills).Count > 0;

    /// <param name="id">None for the reward of the whole day.</param>
    /// <param name="position">Where on the stage its currencies fly from.</param>
    /// <param name="isNotAvailable">Nothing is shown of it.</param>
    public async Task<bool> ClaimDailyDrillsTask(string? id, Point? position, bool isNotAvailable)
    {
        var bundleId = string.IsNullOrEmpty(id) ? UserDailyDrills?.RewardBundleId : UserDailyDrills?.Tasks.Find(task => task.Id == id)?.RewardBundleId;
        var result = new ClaimResult(false);
        if (!string.IsNullOrEmpty(bundleId))
        {
            result = await Claim(bundleId, position, isShown: !isNotAvailable);
            if (!result.Success) TinyLog.Error($"DailyDrillsService::ClaimDailyDrillsTask with bundleId {bundleId} failed [{result.Message}]");
        }
        // a fetch that is on its way may be older than the claim
        if (!_fetch.IsCompleted) await _fetch;
        await GetLatest(forceUpdate: true, doAutoClaimReward: false);
        return result.Success;
    }

    /// <param name="position">Without one the reward is shown in the popup.</param>
    public async Task<bool> ClaimWeeklyMilestone(string milestoneId, Point? position = null)
    {
        if (WeeklyChallengeData?.Milestones.FirstOrDefault(step => step.Id == milestoneId) is not { RewardBundleId: { Length: > 0 } bundleId } milestone) return false;
        var result = await Claim(bundleId, position);
        _bus.Publish(new DailyDrillsMilestoneReachedAnalyticEvent(milestone.Target));
        return result.Success;
    }

    public void AutoClaimExpiredRewards() => Detached.Run(AutoClaimExpiredRewardsAsync);

    /// <summary>Who asks while one is on its way shares that one.</summary>
    public Task AutoClaimExpiredRewardsAsync() => _autoClaim.IsCompleted ? _autoClaim = AutoClaim() : _autoClaim;

    public Task ShowAutoRedeemedBundlesAsync() => _rewards.ShowUnseen(UnseenRewards.Place.Drills);

    async Task<ClaimResult> Claim(string bundleId, Point? position, bool isShown = true)
    {
        await _rewards.UpdatePendingRewards();
        return await _rewards.ClaimReward(bundleId, isShown ? Showing.FlyFrom(position) : Showing.Nothing);
    }

    async Task AutoClaim()
    {
        var session = _queries.Session;
        var paid = (await _queries.Send(new AutoClaimRewardBundlesQuery())).Data?.FindAll(bundle => bundle.RedeemedRewards is [_, ..]);
        if (paid is null or [] || session != _queries.Session) return;
        List<Bundle> all = [.. paid.SelectMany(bundle => bundle.RedeemedRewards)];
        foreach (var data in RewardUtils.Gather(all))
        {
            _rewards.Unseen.Keep(data, UnseenRewards.Place.Drills);
            if (data.IsCardPack()) _bus.Publish(new FootballersReceivedEvent());
        }
        _player.RefreshWalletAfter(all.Select(reward => reward.Kind));
        _bus.Publish(new RewardsPaidEvent(all));
        Detached.Run(_club.FetchUserClubProgression);
        RequestDataUpdate();
    }
}
