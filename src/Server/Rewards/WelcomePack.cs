/*
 * Promises each player who joins a signup pack, while the switch is on. The pack's key must exist
 * in the shop, or Promise throws.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>A pack waits for every new player.</summary>
sealed class WelcomePack(RewardGiver rewards, Switches switches) : IListener<PlayerJoined>
{
    public void Hear(Transaction transaction, PlayerJoined joined)
    {
        if (switches.WelcomePack)
            rewards.Promise(joined.Player, BundleKind.Welcome, "", new Reward(RewardKind.Pack, "pennant_signup"));
    }
}
