/*
 * Runs the last screen from the result to the claimed prize. ShowEnd announces the result and
 * looks for the prize's bundle; without one it waits and calls Refresh, which leads back to it by
 * way of PrepContent. ProcessReward claims the prize and leaves.
 */
using Velmora.Game.App;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>Victory or defeat, and the prize.</summary>
public partial class VersusEventView
{
    const double SecondsBetweenAsks = 15;

    bool _isClaimingEventReward;

    bool HasWon => _event.LeadingSide == _event.PlayerSide;

    /// <summary>The button waits until the server has the prize.</summary>
    async Task ShowEnd(CancellationToken token)
    {
        // Every round of asking comes through here again; the sound and confetti belong to the
        // first arrival only.
        if (_state != ScreenState.Ended) Announce();
        Countdown.IsVisible = Gauge.IsVisible = ClaimPrize.IsEnabled = false;
        ClaimText.SetTerm("DueloX/Prize_Waiting");
        await _rewards.UpdatePendingRewards();
        if (_rewards.GetRewardBundleId(_event) != "")
        {
            ClaimPrize.IsEnabled = true;
            ClaimText.SetTerm("Common/Claim");
            return;
        }
        await _frames.DelayUnscaled(SecondsBetweenAsks, token);
        await Refresh(token);
    }

    void Announce()
    {
        SetState(ScreenState.Ended, _event.LeadingSide);
        Outcome.SetTerm(HasWon ? "DueloX/Duelo_Victory_Title" : "DueloX/Duelo_Defeat_Title");
        Outcome.Classes.Set("won", HasWon);
        _sounds.Post(HasWon ? "AUE_VIPEVENT_EVENT_VICTORY" : "AUE_VIPEVENT_EVENT_DEFEAT");
        if (HasWon) Particles.Play(Bursts.Confetti, new(720, 900));
    }

    async Task ProcessReward()
    {
        if (_versus.GetPossibleEndedEvent() is not { } ended) return;
        (_isClaimingEventReward, ClaimPrize.IsEnabled) = (true, false);
        _sounds.Post(HasWon ? "AUE_VIPEVENT_REWARD_VICTORY" : "AUE_VIPEVENT_REWARD_PARTICIPATION");
        if (!(await _rewards.ClaimReward(ended, VersusStanding.GetPackKey(ended.Type, ended.PlayerSide, HasWon))).Success)
        {
            // Cleared before ShowEnd, whose Refresh would otherwise wait on IsClaimingReward
            // without end.
            _isClaimingEventReward = false;
            if (IsOpen) await ShowEnd(CloseCancellationToken);
            return;
        }
        await _player.RefreshPlayerReserve();
        // Only after a success, since it drops the event that another try would need.
        _versus.ClaimReward();
        if (IsOpen) Exit();
    }
}
