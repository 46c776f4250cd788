using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Leagues;

/// <summary>One reward of a tier's season track. Those of one step share their id.</summary>
/// <param name="Value">An amount, or the id of what is unlocked.</param>
public sealed record SeasonRewardConfig(int PointRequired, ELeagueRewardType RewardKind, int Value, string CardPackId = "")
{
    public string RewardId { get; init; } = "";
    public string Status { get; init; } = "";

    /// <summary>A stamina booster of which the player can't take any more.</summary>
    public bool IsNotAvailable { get; init; }

    public int UnlockedTierId => RewardKind == ELeagueRewardType.LEAGUE_TIER_UNLOCK ? Value : -1;
    public int UnlockedLeagueId => RewardKind == ELeagueRewardType.LEAGUE_UNLOCK ? Value : -1;

    public IImage? RewardIcon => IsNotAvailable
        ? RewardUtils.GetCurrencyNotAvailableSprite(CurrencyType.StaminaRefill)
        : RewardUtils.GetRewardSprite(IsPack ? CardPackId : RewardKind.ToString(), isHD: true, useDefault: false);

    public IImage? RewardCardPackStickerSprite => IsPack ? RewardUtils.GetRewardCardPackStickerSprite(CardPackId) : null;

    bool IsPack => RewardKind == ELeagueRewardType.CARD_PACK;
}
