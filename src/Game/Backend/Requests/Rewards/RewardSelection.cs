/*
 * Holds the field lists that reward, drill, scout and league requests splice into their documents.
 * AmountOrPack and AnyReward describe a reward still to be had, Redeemed describes one already
 * handed out, and Track and Task describe the progress towards it.
 */
namespace Velmora.Game.Backend;

/// <summary>What the requests for rewards select.</summary>
static class RewardSelection
{
    public const string AmountOrPack = "rewardKind rewardValue { ... on RewardAmount { value } ... on PackName { name } }";

    /// <summary>
    /// Covers what AmountOrPack does and adds leagues, tiers and league points.
    /// </summary>
    public const string AnyReward = """
        rewardKind rewardValue {
          ... on RewardAmount { value } ... on PackName { name } ... on LeagueId { value } ... on LeagueTierId { value }
          ... on LeaguePointsRewardValue { leagueId amount }
        }
        """;

    /// <summary>
    /// Here a pack brings its cards in full, where the lists above give only its name.
    /// </summary>
    public const string Redeemed = $$"""
        id bundleId rewardKind redeemedRewardValue { ... on RewardAmount { value } ... on PackCards { name cards { {{Selection.Card}} } } }
        """;

    public const string Track = "name status startTime expiryTime rewardBundleId";

    public const string Task = "id name status progress target rewardBundleId";
}
