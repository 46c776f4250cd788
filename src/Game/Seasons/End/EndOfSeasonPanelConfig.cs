using Velmora.Game.Leagues;
using Velmora.Game.Rewards;

namespace Velmora.Game.Seasons;

/// <summary>Where the rewards stand in the summary of a season, and what the guide can say. Heights count from the middle.</summary>
public sealed record EndOfSeasonPanelConfig(
    List<PositionPerRewardCountConfig> PositionPerRewardCounts, List<TransformMessageAndPackConfig> TransformMessageAndPacks,
    Dictionary<ELeagueRewardType, Sprite> IconPerRewardKinds, AdvicesConfig Advices)
{
    public PositionPerRewardCountConfig? GetPositionPerRewardCountConfig(int rewardCount) => PositionPerRewardCounts.Find(entry => entry.RewardCount == rewardCount);

    /// <summary>Place and size of all the rewards together.</summary>
    public TransformModifierPerReward? GetTransform(int messageCount, bool hasCard, int rewardCount) =>
        TransformMessageAndPacks.Find(entry => entry.MessageCount == messageCount && entry.HasCard == hasCard) is { } found
            ? found.TransformModifierPerReward?.ElementAtOrDefault(rewardCount - 1) ?? new(found.PositionY, found.Scale)
            : null;
}

public sealed record PositionPerRewardCountConfig(int RewardCount, List<double> PositionY);

public sealed record TransformMessageAndPackConfig(int MessageCount, bool HasCard, double PositionY, double Scale, List<TransformModifierPerReward>? TransformModifierPerReward);

public sealed record TransformModifierPerReward(double PositionY, double Scale);
