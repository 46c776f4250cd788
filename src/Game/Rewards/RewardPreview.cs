using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Rewards;

/// <summary>What a screen shows of rewards before they are claimed: the one among them that matters most.</summary>
public sealed record RewardPreview
{
    public Sprite? Sprite { get; init; }

    /// <summary>Tells the packs of the leagues apart.</summary>
    public Sprite? CardPackSticker { get; init; }

    /// <summary>The reward's name in the player's language.</summary>
    public string RewardType { get; init; } = "";

    /// <summary>0 for a pack.</summary>
    public int Amount { get; init; }

    /// <summary>Such as "300 Coins".</summary>
    public string Label => Amount > 1 ? $"{DataUtil.ToAmountText(Amount)} {RewardType}" : Amount == 1 ? $"{RewardType} × 1" : RewardType;

    public string? ClaimSoundEvent { get; init; }
    public RewardEntry? RewardInfo { get; init; }
    public ClubProgressionReward? ClubProgressionRewardInfo { get; init; }
    public PendingReward? PendingRewardInfo { get; init; }
    public string? CardPackName { get; init; }
    public DDRewardKind RewardKind { get; init; }
}
