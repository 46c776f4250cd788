namespace Velmora.Game.Backend;

/// <summary>For developers: a prestige track begins anew with this many points.</summary>
public sealed class SetLeagueRewardTrackAmountCheatQuery(int points, int rewardTrackId) : BackendQuery<object>(
    "debug.resetRewardTrackProgress",
    "mutation Debug($input: ResetRewardTrackProgressInput!) { debug { resetRewardTrackProgress(input: $input) { status } } }",
    new { input = new { points, rewardTrackId } });
