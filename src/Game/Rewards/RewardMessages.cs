using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>The list of what waits to be claimed has come anew.</summary>
public readonly record struct GetPendingRewardsEvent;

/// <summary>The player has got these rewards, and has seen them.</summary>
public readonly record struct RewardClaimedAnalyticEvent(IReadOnlyList<Bundle> Rewards, string Source, string? RewardLevel = null, string? CurrentProgressionLevel = null);

/// <param name="Elapsed">Milliseconds from the start of the claim to the end of what it showed.</param>
/// <param name="RewardId">The bundle's id.</param>
public readonly record struct CardPackclaimedAnalyticEvent(float Elapsed, string? PackName, string RewardId);

/// <summary>The opening of a pack begins.</summary>
public readonly record struct OpenedPack;

/// <summary>A player who is still in the tutorial has seen all cards of a pack: the album can be shown to him.</summary>
public readonly record struct StartFtueCollectionSetEvent;

/// <summary>The pack comes onto the screen.</summary>
public readonly record struct StartedRewardAnimationEvent;

/// <summary>The opening waited for the player, and he has gone on.</summary>
public readonly record struct SkipRewardAnimationEvent;

/// <summary>A player who is still in the tutorial sees the only card of a pack.</summary>
public readonly record struct FtueCardPackOpeningEvent;

/// <summary>What an earlier day had left waiting is the player's, without his doing.</summary>
public readonly record struct RewardsPaidEvent(IReadOnlyList<Bundle> Rewards);
