/*
 * Reads the prizes of a league's free kick and the opponent's name and crest. It changes nothing:
 * GetFreeKickInterruptionRewardQuery takes the kick, for the same league id. The variable leagueId
 * is itself an object with a leagueId inside, because its declared type is LeagueIdInput and not a
 * number.
 */
namespace Velmora.Game.Backend;

/// <summary>What a free kick can win, and against whom it is taken.</summary>
public sealed class GetFreeKickInterruptionSlotsQuery(int leagueId) : BackendQuery<ShootingDrillSlots>(
    "leagues.shootingDrillSlots",
    """
    query Leagues ($leagueId:LeagueIdInput!) { leagues { shootingDrillSlots(input: $leagueId) {
      opponentCrestUrl opponentUsername
      slots { reward { rewardKind rewardValue {
        ... on RewardAmount { value } ... on PackName { name } ... on LeagueId { value } ... on LeagueTierId { value }
        ... on LeaguePointsRewardValue { leagueId amount } ... on LeagueStatBoostsRewardValue { statBoostId }
      } } }
    } } }
    """,
    new { leagueId = new { leagueId } });

public sealed class ShootingDrillSlots
{
    public string OpponentCrestUrl { get; set; } = "";
    public string OpponentUsername { get; set; } = "";
    public List<ShootingDrillSlot> Slots { get; set; } = [];
}

public sealed record ShootingDrillSlot(RewardEntry Reward);
