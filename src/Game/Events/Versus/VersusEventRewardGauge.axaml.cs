/*
 * Shows the earliest step still to be claimed and hides itself when none is left. Setup fills it
 * and keeps the bundle id; a press only raises OnClaimReward with that id and leaves the claim to
 * the subscriber. Setup must run again after a claim for the gauge to move on.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Events;

/// <summary>The first reward of the track that isn't claimed, and the way to it.</summary>
public partial class VersusEventRewardGauge : UserControl
{
    [Inject] readonly RewardsService _rewards = null!;

    string _rewardBundleId = "";

    public VersusEventRewardGauge()
    {
        InitializeComponent();
        ClaimNext.Click += (_, _) => OnClaimClick();
    }

    /// <summary>With the id of the bundle.</summary>
    public event Action<string>? OnClaimReward;

    public void Setup(UserRewardTrack track, int points)
    {
        // FindIndex gives -1 when every step is claimed or the list is empty, and the gauge then
        // hides.
        var next = track.Tasks.FindIndex(task => task.Status != VersusTrack.Claimed);
        IsVisible = next >= 0;
        if (!IsVisible) return;
        var (task, preview) = (track.Tasks[next], _rewards.GetRewardPreview(track.Tasks[next], inHighDefinition: true));
        (_rewardBundleId, Reward.Source, Value.Text) = (task.RewardBundleId, preview?.Sprite?.Image, preview?.Label);
        (Fill.Value, Count.Text) = (VersusTrack.GetShare(track.Tasks, next, points), $"{points}/{task.Target}");
        Classes.Set("full", Fill.Value >= 1);
    }

    void OnClaimClick()
    {
        if (_rewardBundleId != "") OnClaimReward?.Invoke(_rewardBundleId);
    }
}
