/*
 * Answers the query for reward tracks by joining what each feature returns for the type asked.
 */
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

sealed class TrackOperations(IEnumerable<ITracks> features) : IOperations
{
    [Query("rewardTracks.userRewardTracks")]
    public object Tracks(Player player, string rewardTrackType) => features.SelectMany(feature => feature.Of(player, rewardTrackType));
}
