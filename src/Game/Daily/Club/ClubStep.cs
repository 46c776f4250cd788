using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Daily;

/// <summary>A level on the club's road.</summary>
/// <param name="From">The supporters of the level before.</param>
/// <param name="Reward">The one that is shown; none for the start.</param>
public sealed record ClubStep(ClubLevel Level, int From, ClubProgressionReward? Reward, ClubProgressionRewardUIParam Look)
{
    public bool IsStart => Level.Id == 0;

    /// <summary>The id of the league that it opens.</summary>
    public int? League => Reward?.Kind == RewardKinds.LeagueUnlock && int.TryParse(Reward.Value, out var id) ? id : null;

    public double Share(int supporters) => TrackWay.Share(supporters, From, Level.TotalNeededSupporters);

    /// <summary>The club is on its way to this level.</summary>
    public bool IsNext(int supporters) => From <= supporters && supporters < Level.TotalNeededSupporters;

    public ClubProgressionRewardUI.State StateAt(int supporters) =>
        supporters < Level.TotalNeededSupporters ? ClubProgressionRewardUI.State.Locked
        : Look.IsClaimed ? ClubProgressionRewardUI.State.Claimed
        : ClubProgressionRewardUI.State.Claimable;
}
