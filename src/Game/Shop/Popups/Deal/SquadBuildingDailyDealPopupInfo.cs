using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

public sealed record SquadBuildingDailyDealPopupInfo
{
    public enum EDealType
    {
        /// <summary>A special offer.</summary>
        DailyDeal = 0,

        /// <summary>Any pack of cards, also one whose preview is missing.</summary>
        LeagueCardPack = 1,

        /// <summary>One team's offer, of two.</summary>
        PickOneBundle = 2,
    }

    public EDealType DealType { get; init; }

    // a pack
    public GetPackPreview? Pack { get; init; }
    public CurrencyType Currency { get; init; }
    public string MachineName { get; init; } = "";
    public string PackId { get; init; } = "";
    public int Price { get; init; }
    public bool CanBuy { get; init; }

    /// <summary>None for a pack that stays in the shop.</summary>
    public DateTime? EndTime { get; init; }

    /// <summary>The pack's odds are shown.</summary>
    public bool ShowCardPreview { get; init; }

    /// <summary>The pack is a reward, and so no deal of a league.</summary>
    public bool RewardPack { get; init; }

    /// <summary>Without one the day's first open offer is shown.</summary>
    public SpecialOffer? SpecialOffer { get; init; }

    // a team's offer
    public PickOneBundleEventData? PickOneBundleEventData { get; init; }
    public PickOneBundleTeamData? PickOneBundleTeamData { get; init; }
    public PickOneBundleVisualConfig? PickOneBundleVisualConfig { get; init; }

    public bool ShowTimer { get; init; } = true;

    /// <summary>Called once, whatever closes the popup.</summary>
    public Action? OnCloseCallback { get; init; }

    /// <summary>Called when the player has the goods, before he sees the cards.</summary>
    public Action? OnSuccessCallback { get; init; }

    /// <summary>The opener's own way to more of a currency that is short.</summary>
    public Action<CurrencyType>? GetMoreAction { get; init; }

    /// <summary>For a pack that the shop sells.</summary>
    public static SquadBuildingDailyDealPopupInfo For(CardPackShop pack) => new()
    {
        DealType = EDealType.LeagueCardPack,
        Pack = pack.Preview,
        Currency = pack.Currency,
        MachineName = pack.PackContent.MachineName,
        PackId = pack.PackContent.Id,
        Price = pack.Price,
        CanBuy = true,
        EndTime = pack.EndTime,
    };
}
