using Velmora.Game.App;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Rewards;

static class RewardWallet
{
    /// <summary>Coins, talent tokens and boosters come in one answer; each other currency among the rewards must be asked for by its name.</summary>
    public static void RefreshWalletAfter(this PlayerManager player, IEnumerable<string> rewardKinds)
    {
        Detached.Run(() => player.RefreshPlayerWallet(includeTokens: true));
        foreach (var kind in rewardKinds.Intersect([RewardKinds.Gems, RewardKinds.StageCurrency]))
            Detached.Run(() => player.RefreshPlayerWallet(currencyType: DataUtil.CurrencyFilterToCurrencyType(kind)));
    }
}
