/*
 * Shows the token balance through UpdateWallet and the reward track through UpdateRewardTracks,
 * each of which plays a gain through ShowGain. The token gain is measured against the amount kept
 * here, the points gain against a difference that the service keeps and this panel resets.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.TalentScout;

/// <summary>The scout's points on their way to the rewards, and the player's talent tokens. Both show what they have gained since they were last shown.</summary>
public partial class ScoutTrackPanel : UserControl, IInjected
{
    [Inject] readonly TalentScoutService _scout = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly Frames _frames = null!;

    Animator _animator = null!;
    int? _talentTokenCurrentAmount;

    public ScoutTrackPanel() => InitializeComponent();

    public void OnInjected() => _animator = new(this, _frames);

    public void UpdateWallet()
    {
        var tokens = _player.GetUserUserCurrency(CurrencyType.TALENT_TOKENS);
        // On the first call the old amount is null, so the difference is null and no gain shows.
        // Later 40 to 55 shows +15, while spending shows nothing.
        if (tokens - _talentTokenCurrentAmount is > 0 and var gain) ShowGain(TokensGain, "tokens", gain);
        (_talentTokenCurrentAmount, Tokens.Text) = (tokens, DataUtil.ToAmountText(tokens));
    }

    public void UpdateRewardTracks()
    {
        // At least 1, as the gauge and the steps divide by it.
        var (points, most, days) = (_scout.RewardTracksPoints, Math.Max(1, _scout.MaxRewardTracksPoints), _scout.RewardTracksRemainingDays);
        (Points.Text, Gauge.Value, Days.IsVisible) = ($"{points}", (double)points / most, days > 0);
        Days.SetTerm("TalentScout/TimeLeftRewardTrack", ("0", days));
        Steps.Children.Clear();
        foreach (var task in _scout.RewardTrack?.Tasks ?? [])
        {
            var step = new ScoutTrackStep();
            step.Show(_rewards.GetRewardPreview(task)?.Sprite?.Image, task.Target, points >= task.Target);
            // Centres the step on its target: on a road 400 wide with a most of 200, a target of
            // 50 has its middle at 100.
            Canvas.SetLeft(step, Road.Width * task.Target / most - step.Width / 2);
            Steps.Children.Add(step);
        }
        // IsEnabled still holds the state before this update, so the gain that fills the track is
        // shown, but none after that.
        if (RewardTrack.IsEnabled && _scout.RewardTracksPointsDiff is > 0 and var gain) ShowGain(PointsGain, "points", gain);
        RewardTrack.IsEnabled = points < most;
        // Reset even if no gain was shown, or the next update would count it again.
        _scout.ResetRewardTrackPointDiff();
    }

    void ShowGain(TextBlock text, string clip, int gain)
    {
        text.Text = $"+{gain}";
        Detached.Run(() => _animator.PlayAsync(clip, Durations.Feast));
    }
}
