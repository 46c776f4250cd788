using Avalonia;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Claims what full sets and rings have earned, one after the other. The board takes no input meanwhile.</summary>
public sealed class CollectionRewards(
    CollectionService collection, CollectionBoardService boards, RewardsService rewards, BarsService bars, IViewService views, Frames frames, Bus bus)
{
    static readonly Point MiddleOfStage = new(720, 1280);

    Task _pendingRefresh = Task.CompletedTask;
    bool _isClaiming;

    /// <summary>What the last placement that earned something has earned, until its tile asks for it.</summary>
    public IReadOnlyList<GeneratedCollectionRewardBundle> ObtainedRewardFromCardPlacement { get; private set; } = [];

    public void Obtain(IReadOnlyList<GeneratedCollectionRewardBundle> bundles)
    {
        if (bundles.Count == 0) return;
        ObtainedRewardFromCardPlacement = bundles;
        _pendingRefresh = rewards.UpdatePendingRewards();
    }

    /// <summary>Whatever of the album still waits on the server, also from a day on which the game or the line broke off.</summary>
    public Task TryClaimReward(CancellationToken token) => OneAtATime(async () =>
    {
        var waiting = rewards.WonFor(RewardPurpose.Album).FindAll(bundle => !rewards.IsRewardClaimed(bundle.Id));
        ObtainedRewardFromCardPlacement = [];
        if (waiting.Count == 0) return;
        await WithoutInput(async () =>
        {
            foreach (var bundle in waiting.TakeWhile(_ => !token.IsCancellationRequested)) await rewards.ClaimReward(bundle.Id);
        });
    });

    /// <summary>Does nothing for a tile that has earned nothing, or that has asked before. What fails waits for the next visit.</summary>
    public Task TryClaimRewardForTile(int tileId, bool isRewardTile) => OneAtATime(async () =>
    {
        if (ObtainedRewardFromCardPlacement.FirstOrDefault(bundle => bundle.RewardTileId == tileId)?.RewardBundleId is not { } id) return;
        if (boards.ActiveBoard is not { } board) return;
        ObtainedRewardFromCardPlacement = [.. ObtainedRewardFromCardPlacement.Where(bundle => bundle.RewardBundleId != id)];
        await WithoutInput(async () =>
        {
            if (rewards.GetPendingRewardBundle(id) == null && !await rewards.UpdatePendingRewards())
            {
                collection.ShowGeneralError();
                return;
            }
            var isPack = rewards.GetRewardPreview(id).PendingRewardInfo?.Reward.RewardKind == RewardKinds.CardPack;
            var result = isPack ? await ClaimPack(id) : await ClaimIntoWallet(id, board.GetTilePosition(tileId) ?? MiddleOfStage);
            if (result.Success && isRewardTile) Report(tileId, result.Bundles!);
        });
    });

    async Task OneAtATime(Func<Task> claim)
    {
        while (_isClaiming) await frames.Next();
        _isClaiming = true;
        try
        {
            // the last player's may have been turned away
            await Task.WhenAny(_pendingRefresh);
            await claim();
        }
        finally
        {
            _isClaiming = false;
        }
    }

    async Task WithoutInput(Func<Task> claim)
    {
        boards.SetBoardInteractable(false);
        try
        {
            await claim();
        }
        finally
        {
            boards.SetBoardInteractable(true);
        }
    }

    async Task<ClaimResult> ClaimPack(string bundleId)
    {
        using var tabs = bars.TabBarVisibility.Borrow(false);
        boards.SetCovered(true);
        try
        {
            return await rewards.ClaimReward(bundleId);
        }
        finally
        {
            boards.SetCovered(false);
        }
    }

    async Task<ClaimResult> ClaimIntoWallet(string bundleId, Point from)
    {
        views.TryGetView(EViewKey.TopBar, out var topBar);
        topBar?.SetOverlay();
        var result = await rewards.ClaimReward(bundleId, Showing.FlyFrom(from, () => topBar?.SetScreenSpaceCamera()));
        if (!result.Success) topBar?.SetScreenSpaceCamera();
        return result;
    }

    void Report(int tileId, IReadOnlyList<Bundle> given)
    {
        if (!collection.TryGetRequiredSetsFromRewardTileId(tileId, out var sets)) return;
        foreach (var reward in given)
            bus.Publish(new CollectionRewardClaimedAnalyticEvent(reward.Kind, $"Flower_{tileId}", reward.Value.Value, sets.ConvertAll(set => set.SetName)));
    }
}
