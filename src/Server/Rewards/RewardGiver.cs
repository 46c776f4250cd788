using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>An amount of something, as clients get it in a reward.</summary>
sealed record RewardAmount(int Value);

/// <summary>Hands out what players win.</summary>
sealed class RewardGiver(World world)
{
    /// <param name="bundle">What the reward is for.</param>
    public object Give(Player player, Reward reward, string bundle)
    {
        var amount = int.Parse(reward.Value);
        var cap = reward.Kind switch
        {
            Currency.Stamina => world.Economy.Stamina.Cap,
            Currency.Injury => world.Economy.Injury.Cap,
            _ => int.MaxValue,
        };
        player.Earn(reward.Kind, Math.Clamp(cap - player.Amount(reward.Kind), 0, amount));
        return new { id = bundle, bundleId = bundle, rewardKind = reward.Kind, redeemedRewardValue = new RewardAmount(amount) };
    }
}
