namespace Velmora.Game.Backend;

/// <summary>Takes the season's free kick: the server chooses the prize and gives it.</summary>
public sealed class GetFreeKickInterruptionRewardQuery(int leagueId) : BackendMutation<List<Bundle>>(
    "leagues.pickShootingDrillReward.redeemedRewards",
    $$"""
    mutation Leagues2 ($leagueId:LeagueIdInput!) { leagues { pickShootingDrillReward(input: $leagueId) { redeemedRewards { {{LeagueSelection.FreeKick}} } } } }
    """,
    new { leagueId = new { leagueId } });
