namespace Velmora.Game.Backend;

/// <summary>Takes the season's free kick: the server chooses the prize and gives it.</summary>
public sealed class GetFreeKickInterruptionRewardQuery(int leagueId) : BackendMutation<List<Bundle>>(
    "leagues.pickShootingDrillReward.redeemedRewards",
    $$"""
    mutation Leagues2 ($leagueId:LeagueIdInput!) { leagues { pickShootingDrillReward(input: $leagueId) { redeemedRewards {
      id bundleId rewardKind redeemedRewardValue {
        ... on RewardAmount { value } ... on LeagueId { value } ... on LeagueTierId { value } ... on PackCards { name cards { {{Selection.Card}} } }
        ... on LeaguePointsRewardValue { leagueId amount } ... on LeagueStatBoostsRewardValue { statBoostId }
      }
    } } } }
    """,
    new { leagueId = new { leagueId } });
