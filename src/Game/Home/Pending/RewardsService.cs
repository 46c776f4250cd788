using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>The server holds no reward back yet: all that a player wins is paid at once.</summary>
public sealed class RewardsService
{
    public Task UpdatePendingRewards() => Task.CompletedTask;

    public bool IsRewardClaimed(ClubLevel level) => true;

    public bool IsRewardClaimed(DivisionTier tier) => true;
}
