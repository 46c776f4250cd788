using Velmora.Game.Backend;

namespace Velmora.Game.Shop;

public static class AdsEvents
{
    /// <summary>A video was watched to its end: the screen that showed it claims the reward.</summary>
    public readonly record struct RewardedAdReceivedRewardEvent(string AdUnitId, AdInfo AdInfo);

    /// <summary>The server has told anew what videos bring.</summary>
    public readonly record struct GetAdsQueryEvent(GetAdsResponse Response);
}

/// <summary>One showing of a video.</summary>
public sealed record AdInfo(double Revenue);

public readonly record struct AdButtonTappedAnalyticEvent(string Location);

public readonly record struct AdWatchedAnalyticEvent(string AdPlatform, string Currency, float Revenue, string Location);

/// <summary>For whoever counts what the game earns.</summary>
public readonly record struct AdRevenueAnalyticEvent(string AdPlatform, string Currency, double Revenue);
