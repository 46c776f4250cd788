namespace Velmora.Game.Backend;

/// <summary>The places where a video earns a reward.</summary>
public sealed class GetAdsQuery() : BackendQuery<GetAdsResponse>("ads", $$"""
    query Ads { ads { availableRewardedVideos {
      isActive remainingDailyRewards placementId adUnitId nextRewardResetOn pendingUserRewardBundleIds rewards { {{RewardSelection.AnyReward}} }
    } } }
    """);

public sealed class GetAdsResponse
{
    public List<AvailableRewardedVideo> AvailableRewardedVideos { get; set; } = [];
}

public sealed class AvailableRewardedVideo
{
    public bool IsActive { get; set; }
    public int RemainingDailyRewards { get; set; }
    public string PlacementId { get; set; } = "";
    public string AdUnitId { get; set; } = "";
    public DateTime? NextRewardResetOn { get; set; }

    /// <summary>What one video brings.</summary>
    public List<RewardEntry> Rewards { get; set; } = [];

    /// <summary>What videos have brought that isn't claimed yet.</summary>
    public List<string>? PendingUserRewardBundleIds { get; set; }
}

/// <summary>A video was watched to its end: the server lets its reward wait. Answers with the id of that bundle.</summary>
public sealed class PostVideoWatchedRequest(string adUnitId) : BackendRequest<string>
{
    public override string ResultPath => "bundleId";

    public override bool IsChange => true;

    public override bool IsQuiet => true;

    public override string GetUrl(BackEndEndpoint endpoint) => endpoint.PlatformUrl + "videos/watched";

    public override string GetBody() => BackendJson.Write(new { adUnitId });
}
