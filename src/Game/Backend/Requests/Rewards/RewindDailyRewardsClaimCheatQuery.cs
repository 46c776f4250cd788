namespace Velmora.Game.Backend;

/// <summary>For developers: the last reward of the streak was claimed this much earlier.</summary>
public sealed class RewindDailyRewardsClaimCheatQuery(int hours) : BackendMutation<object>(
    "debug.rewindLastLoginStreakClaim",
    "mutation Debug($input: RewindLoginStreakInput!) { debug { rewindLastLoginStreakClaim(input: $input) } }",
    new { input = new { hours } });
