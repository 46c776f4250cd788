using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>All that was in the bundle is the player's now. Its source listens for its own kind.</summary>
sealed record BundleClaimed(Player Player, RewardBundle Bundle, IReadOnlyList<GivenReward> Given);

sealed record PackOpened(Player Player, IReadOnlyList<OwnedCard> Cards);

/// <param name="Amount">What the player has really got: a booster stops at its cap.</param>
/// <param name="Cards">Those of a pack.</param>
public sealed record GivenReward(BundledReward Reward, int Amount = 0, IReadOnlyList<OwnedCard>? Cards = null);
