namespace Velmora.Game.Backend;

/// <summary>For developers: a prestige track gets this many points. The status is false when it can't.</summary>
public sealed class SetLeagueRewardTrackAmountCheatQuery(int points, int rewardTrackId) : BackendMutation<DebugStatus>(
    "debug.resetRewardTrackProgress",
    "mutation Debug($input: ResetRewardTrackProgressInput!) { debug { resetRewardTrackProgress(input: $input) { status } } }",
    new { input = new { points, rewardTrackId } });
