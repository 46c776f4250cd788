/*
 * Promises the rewards of club levels and division tiers reached since the last time, and moves
 * the player's two marks up with each promise, so that IsDue turns false and a second CatchUp adds
 * nothing.
 */
using Velmora.Server.Changes;
using Velmora.Server.Content;
using Velmora.Server.Rewards;

namespace Velmora.Server.Players;

/// <summary>Each club level and each tier of the divisions that a player has reached pays once, however long ago that was.</summary>
sealed class Milestones(World world, Progress progress, RewardGiver rewards) : ICatchUp
{
    public bool IsDue(Player player, DateTimeOffset now) =>
        progress.ClubLevel(player.Supporters) > player.RewardedLevel || progress.Division(player.DivisionPoints).Now.Id > player.RewardedDivision;

    public void CatchUp(Transaction transaction, Player player)
    {
        // The filter reads RewardedLevel while the loop raises it, so levels must come in rising
        // order: one listed after a higher one would be skipped. The same goes for the tiers
        // below.
        foreach (var level in world.ClubLevels.Where(level => level.Level > player.RewardedLevel && level.Supporters <= player.Supporters))
        {
            // The first level to pay is 2, and its bundle bears "1".
            rewards.Promise(player, BundleKind.ClubLevel, $"{level.Level - 1}", level.Reward);
            player.RewardedLevel = level.Level;
        }
        foreach (var tier in world.Economy.Divisions.Where(tier => tier.Id > player.RewardedDivision && tier.Points <= player.DivisionPoints))
        {
            rewards.Promise(player, BundleKind.Tier, $"{tier.Id}", tier.Gives);
            player.RewardedDivision = tier.Id;
        }
    }
}
