/*
 * Claims a reward of the league's track and keeps the row, the local track and the server in step.
 * ClaimRewards guards the way in; Claim marks the row and asks the server; then Finish records a
 * success, or TakeBack undoes the mark and looks at the track again. An unlocked league goes on
 * from Finish to Announce and GoOn, which run detached and may outlast IsClaimingReward. The same
 * index is used for _items and League.LeagueRewards.
 */
using Avalonia;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Tutorial;
using Velmora.Game.UI;

namespace Velmora.Game.Leagues;

/// <param name="LeagueTier">Its number, or -1.</param>
/// <param name="PrestigeRank">The step's number, from 1.</param>
public readonly record struct LeaguePrestigeRewardClaimedAnalyticEvent(string LeagueName, int LeagueTier, int PrestigeRank, string PrestigeReward);

/// <summary>One claim at a time. One that fails is offered again.</summary>
public partial class LeagueRewardsView
{
    const string UnlockedLeague = nameof(UnlockedLeague);

    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly DynamicFtueService _ftue = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly Bus _bus = null!;

    public bool IsClaimingReward { get; private set; }

    /// <param name="place">Currency flies from here.</param>
    async Task ClaimRewards(int index, Point place, RewardEntry? reward)
    {
        // Only a COMPLETED step can be claimed, and a press that comes while another claim waits
        // is dropped.
        if (IsClaimingReward || _items[index].IsClaimed || League.LeagueRewards[index].Status != GameConstants.League.COMPLETED) return;
        IsClaimingReward = true;
        try
        {
            var result = await Claim(index, place, reward?.RewardKind);
            if (result.Success) Finish(index, result, reward);
            else await TakeBack(index, result, reward);
        }
        finally
        {
            // Reset even when the claim throws, or no reward could be claimed in this view again.
            IsClaimingReward = false;
        }
    }

    async Task<ClaimResult> Claim(int index, Point place, string? kind)
    {
        var item = _items[index];
        // The row may have no Instance; pending rewards are updated and awaited either way.
        await (item.Instance?.Claim.WhileBusy(() => _rewards.UpdatePendingRewards()) ?? _rewards.UpdatePendingRewards());
        // The row shows as claimed before the server has answered, which is why a failure must go
        // through TakeBack.
        Mark(index, isClaimed: true);
        if (item.ClaimSoundEvent is { Length: > 0 } sound) _sounds.Post(sound);
        Detached.Run(() => Scroll.SetFocus(RowOf(index - 1), Durations.Reveal * 2));
        // A league unlock shows nothing here because Finish announces it. A default place counts
        // as none.
        var showing = kind == RewardKinds.LeagueUnlock ? Showing.Nothing : Showing.FlyFrom(place == default ? null : place);
        return await _rewards.ClaimSeasonReward(League.LeagueRewards[index].RewardId, showing);
    }

    void Finish(int index, ClaimResult result, RewardEntry? reward)
    {
        var step = League.LeagueRewards[index];
        // From here on ClaimRewards turns the step away, as it is no longer COMPLETED.
        step.Status = GameConstants.League.CLAIMED;
        if (reward?.RewardKind == RewardKinds.LeagueUnlock) Announce(reward.RewardValue.Value);
        // Needs an explicit false, so missing user details skip this, and so does a reward without
        // cards. The first card is set before the event goes out, so that listeners find it.
        if (_player.GetUserDetails()?.FtueCompleted == false && result.RewardData?.CardPackCards is [var first, ..])
        {
            _ftue.SetCollectionSetUserFootballer(first);
            _bus.Publish(new StartFtueCollectionSetEvent());
        }
        var tier = _leagues.GetCurrentTierConfigForLeague(_leagues.SelectedLeagueId, isUnlocked: true)?.TierNumber ?? -1;
        _bus.Publish(new LeaguePrestigeRewardClaimedAnalyticEvent(League.Name, tier, index + 1, _leagues.GetLeagueRewardAsStringForAnalytics(step)));
    }

    /// <summary>When only the answer was lost, the server's track tells that the reward was given after all.</summary>
    async Task TakeBack(int index, ClaimResult result, RewardEntry? reward)
    {
        Mark(index, isClaimed: false);
        if (result.Message != ClaimResult.BackendError) _toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/GeneralError"));
        await _leagues.FetchRewardTracks(updateSeason: false);
        // The status is read after the fetch; anything but CLAIMED leaves the row open for another
        // try.
        if (League.LeagueRewards[index].Status != GameConstants.League.CLAIMED) return;
        Mark(index, isClaimed: true);
        Finish(index, result, reward);
    }

    /// <summary>
    /// The state is kept on the item too, so it isn't lost while the row has no Instance.
    /// </summary>
    void Mark(int index, bool isClaimed)
    {
        var item = _items[index];
        (item.IsClaimed, item.CurrentState) = (isClaimed, StateOf(index, isClaimed));
        item.Instance?.SetState(item.CurrentState, animate: true);
    }

    void Announce(int leagueId)
    {
        // The refresh starts before the panel opens and runs while the player reads; GoOn waits
        // for this same task.
        var refresh = _leagues.RefreshLeagueAfterUnlock(leagueId);
        Detached.Run(() => refresh);
        Animator.Set(UnlockedLeague, true);
        Detached.Run(() => Unlocked.Init(leagueId, (_, goThere) => Detached.Run(() => GoOn(refresh, leagueId, goThere))));
    }

    async Task GoOn(Task refresh, int leagueId, bool goThere)
    {
        Loading.IsVisible = true;
        // WhenAny ends when the refresh does, but doesn't rethrow its error, so a failed refresh
        // doesn't leave the player stuck behind Loading.
        await Task.WhenAny(refresh);
        await _player.RefreshPlayerSquad();
        // Set before the event is published, so that its listeners can already read it.
        if (goThere) _leagues.LastUnlockedLeagueId = leagueId;
        _bus.Publish(new LeagueSeasonEndedEvent(goThere, TriggerStaminaPanel: false));
        Loading.IsVisible = false;
        Animator.Set(UnlockedLeague, false);
    }
}
