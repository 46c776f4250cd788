/*
 * Lists a player's waiting bundles and claims them, by bundle, as a bought pack, or by typing a
 * code. All three claims go through RewardGiver.Redeem, which takes the bundle away, so a second
 * claim of the same id finds nothing. Packs and codes keep their own memory on the player:
 * OpenedPacks lets a repeated request be answered again, UsedCodes refuses it.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Rewards;

/// <summary>Listing and claiming what waits for the player.</summary>
sealed class RewardOperations(World world, RewardGiver rewards, RewardAnswers answers) : IOperations
{
    const int OpenedPacksKept = 20;

    public sealed record BundleInput(string BundleId);
    public sealed record PackInput(string PackId);
    public sealed record CodeInput(string RedeemableCode);

    /// <summary>The oldest first.</summary>
    [Query("user.userRewardBundles")]
    public object Pending(Player player) => new { pendingRewardBundles = player.Bundles.Select(RewardAnswers.Pending) };

    /// <summary>
    /// Redeem runs at once and refuses an id that isn't waiting; only the answers are built later,
    /// when the list is read.
    /// </summary>
    [Mutation("user.redeemRewardBundle")]
    public object RedeemBundle(Transaction transaction, Player player, BundleInput input) =>
        rewards.Redeem(transaction, player, input.BundleId).Select(given => answers.Redeemed(player, input.BundleId, given));

    /// <summary>Asked again for one of the last packs, it tells the same cards.</summary>
    [Mutation("cards.redeemPack")]
    public object RedeemPack(Transaction transaction, Player player, PackInput input)
    {
        // The memory is asked first, because the bundle of an opened pack is gone and Open would
        // refuse it.
        var opened = player.OpenedPacks.Find(pack => pack.Id == input.PackId) ?? Open(transaction, player, input.PackId);
        // Cards are looked up by id among those the player has now, so one that he no longer has
        // is missing from a repeated answer.
        return answers.Pack(player, player.Cards.Where(card => opened.Cards.Contains(card.Id)));
    }

    [Mutation("user.redeemCode")]
    public object RedeemCode(Transaction transaction, Player player, CodeInput input)
    {
        var code = world.Codes.FirstOrDefault(c => c.Code.Equals(input.RedeemableCode.Trim(), StringComparison.OrdinalIgnoreCase))
            ?? throw new Refusal("This code isn't known.");
        if (code.Until < transaction.Now)
            throw new Refusal("This code has expired.");
        // Compared and stored in the world's spelling, not the typed one, so other capitals or
        // spaces around it don't make it a new code.
        if (player.UsedCodes.Contains(code.Code))
            throw new Refusal("User has reached maximum number of redemptions");
        player.UsedCodes.Add(code.Code);
        var bundle = rewards.Promise(player, BundleKind.PromoCode, code.Code, code.Gives);
        // The code's bundle is promised and redeemed in one go. All its rewards are given, and the
        // first is told. A code must therefore give at least one reward that isn't an amount of 0:
        // Promise keeps no empty bundle, and Redeem would refuse.
        return answers.Redeemed(player, bundle.Id, rewards.Redeem(transaction, player, bundle.Id)[0]);
    }

    OpenedPack Open(Transaction transaction, Player player, string packId)
    {
        // Redeem takes a bundle of any kind, so this check keeps other prizes from being claimed
        // as bought packs.
        if (!player.Bundles.Exists(bundle => bundle.Id == packId && bundle.Kind == BundleKind.Shop))
            throw new Refusal("This pack isn't yours to open.", "reward_not_pending");
        var opened = new OpenedPack(packId, [.. rewards.Redeem(transaction, player, packId).SelectMany(given => given.Cards ?? []).Select(card => card.Id)]);
        player.OpenedPacks.Add(opened);
        // One is added at a time, so dropping one is enough: the 21st pack pushes out the oldest,
        // which is refused from then on.
        if (player.OpenedPacks.Count > OpenedPacksKept)
            player.OpenedPacks.RemoveAt(0);
        return opened;
    }
}
