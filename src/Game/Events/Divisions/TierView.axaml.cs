/*
 * Shows one tier's points, reward and claim state. The owner sets Data first and then calls Show,
 * which works out whether the tier is reached; Refresh builds on that and can be repeated whenever
 * claims change. A press on the button runs the claim from Data and refreshes afterwards.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>A tier of a division: the way up to it, and its reward.</summary>
public partial class TierView : UserControl
{
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;

    /// <summary>
    /// Set only by Show, so Refresh judges by the points of the last Show.
    /// </summary>
    bool _isReached;

    public TierView()
    {
        InitializeComponent();
        Collect.Click += (_, _) => Detached.Run(OnTouched);
    }

    public TierData Data { get; set; } = null!;

    /// <param name="hasMark">The player is on his way to this tier, or has no other left.</param>
    public void Show(int points, bool hasMark)
    {
        var share = TrackWay.Share(points, Data.From, Data.PointsToTier);
        _isReached = points >= Data.PointsToTier;
        Rank.Text = DataUtil.ToReadableNumeral(Data.Tier.Rank);
        TierName.Text = _player.GetTierName(Data.Tier.Division, Data.Tier.Id);
        Points.SetTerm("DIVISIONS_TIER_POINTS", ("0", DataUtil.ToAmountText(Data.PointsToTier)));
        Reward.Source = Data.Reward.Sprite?.Image;
        RewardDescription.Text = Data.Reward.Label;
        // A tier that needs no points has no stretch leading up to it.
        Way.IsVisible = Data.PointsToTier > 0;
        Fill.RenderTransform = new ScaleTransform(1, share);
        (Mark.IsVisible, OwnCrest.Source) = (hasMark, _player.ClubCrest);
        // The mark rises with the share of the stretch covered: at a height of 200, a share of
        // 0.25 moves it down by 150, and a full share leaves it at the top.
        Mark.RenderTransform = new TranslateTransform(0, (1 - share) * Height);
        Classes.Set("reached", _isReached);
        Refresh(animate: false);
    }

    public void Refresh(bool animate)
    {
        // A rewards event may arrive in the middle of a claim; the button's state is left alone
        // then, and OnTouched refreshes once the claim is over.
        if (Collect.IsBusy()) return;
        var isCollected = _isReached && _rewards.IsRewardClaimed(Data.Tier);
        Classes.Set("available", _isReached && !isCollected);
        Classes.Set("collected", isCollected);
        CheckMark.SetAnimate(animate);
        if (isCollected) CheckMark.Activate();
        else CheckMark.Init(false);
    }

    async Task OnTouched()
    {
        try
        {
            await Collect.WhileBusy(Data.OnClaimReward);
        }
        finally
        {
            // Also runs after a failed claim, so the tier shows what the service knows. The view
            // may have been destroyed during the wait.
            if (this.IsAlive()) Refresh(animate: true);
        }
    }
}
