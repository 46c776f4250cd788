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
    public string Label => LabelOf(RewardType, Amount);

    public string? ClaimSoundEvent { get; init; }
    public RewardEntry? RewardInfo { get; init; }
    public ClubProgressionReward? ClubProgressionRewardInfo { get; init; }
    public PendingReward? PendingRewardInfo { get; init; }
    public string? CardPackName { get; init; }
    public DDRewardKind RewardKind { get; init; }

    /// <summary>"300 Coins", or "Physio × 2" of a few, and where the name doesn't fit after the number.</summary>
    public static string LabelOf(string name, int amount) => amount < 1 ? name
        : amount < 10 || Terms.Spoken.BendsCountedNouns ? $"{name} × {DataUtil.ToAmountText(amount)}"
        : $"{DataUtil.ToAmountText(amount)} {(Terms.Spoken.KeepsCapitals ? name : WithoutCapital(name))}";

    static string WithoutCapital(string name) => name is [var first, var second, ..] && char.IsLower(second) ? char.ToLower(first, Terms.Culture) + name[1..] : name;
}
