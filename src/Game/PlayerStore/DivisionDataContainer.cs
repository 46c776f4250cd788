using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.PlayerStore;

/// <summary>The ladder of the divisions, kept while the player is on his way to a division match.</summary>
public sealed class DivisionDataContainer
{
    /// <summary>His side in the versus event when he set out.</summary>
    public TeamSide TeamSide { get; init; }

    public VersusEventType EventType { get; init; } = VersusEventType.None;

    public List<DivisionData> DivisionDatas { get; set; } = [];
}

/// <summary>One division of the ladder.</summary>
public sealed class DivisionData
{
    public string DivisionName { get; init; } = "";
    public IImage? DivisionSprite { get; init; }
    public List<TierData> TiersData { get; init; } = [];
}

/// <param name="From">The points of the tier before.</param>
public sealed record TierData(DivisionTier Tier, int From, RewardPreview Reward, Func<Task> OnClaimReward)
{
    public int PointsToTier => Tier.PointsRequired;
}
