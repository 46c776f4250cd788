/*
 * Keeps rewarded videos loaded, shows them and claims what the server grants for them. After Init,
 * each arrival of user details sets the player's id and calls GetAdsData, which stores the
 * server's answer and loads units not seen before. ShowRewardedAd runs one showing, loads the next
 * video and, if it was watched, publishes the event on which a screen calls ClaimAdReward.
 * Placements, remaining counts and pending bundle ids come from _lastAdsResponse, while
 * _adStatuses tracks loading for each unit.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>
/// Videos for rewards. A screen finds its placement, shows that video, waits for <see cref="AdsEvents.RewardedAdReceivedRewardEvent"/> and claims.
/// The server alone decides what a video brings, and how often.
/// </summary>
public sealed class AdsService(
    IRewardedVideos videos, QueryManager queries, RewardsService rewards, PlayerManager player, ToastNotificationService toasts, Frames frames, Bus bus) : IDisposable
{
    public const string AD_PLATFORM = "Velmora";
    public const string AD_CURRENCY = "USD";

    const int TRIES_TO_CLAIM = 3;
    const double SECONDS_BEFORE_RETRY = 1;
    const double SECONDS_BEFORE_FIRST_TRY = 0.5;
    const int MostDoublings = 6;

    readonly Dictionary<string, AdStatus> _adStatuses = [];
    readonly Bag _subscriptions = new();
    /// <summary>
    /// Cancelled by Dispose, to end the waits between retries of loads and claims.
    /// </summary>
    readonly CancellationTokenSource _end = new();

    GetAdsResponse? _lastAdsResponse;
    bool _isServiceInitCalled;
    bool _areVideosInitialized;
    Task _showing = Task.CompletedTask;

    /// <summary>The videos that have been asked for.</summary>
    public IEnumerable<string> AdUnitIds => _adStatuses.Keys;

    public void Init()
    {
        // A second call would subscribe twice and handle each event double.
        if (_isServiceInitCalled) return;
        _isServiceInitCalled = true;
        bus.Subscribe<UserDetailsReceivedEvent>(OnUserDetailsReceived).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(_ => _lastAdsResponse = null).AddTo(_subscriptions);
        Detached.Run(async () =>
        {
            await videos.Initialize();
            // Until this is set LoadRewardedAd leaves units out of _adStatuses, so the next
            // GetAdsData still takes them for new and asks again.
            _areVideosInitialized = true;
        });
    }

    /// <summary>When the videos that are used up can be watched again.</summary>
    public DateTime? NextReset => _lastAdsResponse?.AvailableRewardedVideos.Where(video => video.RemainingDailyRewards < 1).Min(video => video.NextRewardResetOn);

    /// <summary>Asks the server anew. False leaves what was known.</summary>
    public async Task<bool> GetAdsData()
    {
        var session = queries.Session;
        var answer = await queries.Send(new GetAdsQuery());
        // The player has changed while the request was under way: the answer belongs to the former
        // session and must not be stored.
        if (session != queries.Session) return false;
        if (answer is not { Data: { } ads, Errors: [] })
        {
            TinyLog.Error("[Ads]Failed to get ads data (endpoint) {0}", string.Join(", ", answer.Errors.Select(error => error.Text)));
            return false;
        }
        _lastAdsResponse = ads;
        // The filter is evaluated as the loop goes, so a unit that serves two placements is
        // already listed at the second one and loads once.
        foreach (var video in ads.AvailableRewardedVideos.Where(video => !_adStatuses.ContainsKey(video.AdUnitId))) LoadRewardedAd(video.AdUnitId);
        bus.Publish(new AdsEvents.GetAdsQueryEvent(ads));
        return true;
    }

    /// <param name="fromClaim">Finds it also when today's rewards are used up.</param>
    public AvailableRewardedVideo? GetAvailableRewardedVideoForPlacement(string placement, bool fromClaim = false) => !player.Experiments.IAAEnabled ? null
        : _lastAdsResponse?.AvailableRewardedVideos.Find(video =>
            video.PlacementId.Equals(placement, StringComparison.InvariantCultureIgnoreCase) && (fromClaim || video.RemainingDailyRewards >= 1));

    public bool IsRewardedAdLoaded(string adUnitId) => _adStatuses.GetValueOrDefault(adUnitId)?.IsRewardedAdLoaded == true;

    /// <summary>
    /// The loaded flag stays set after a showing, so the source itself must confirm that a video is
    /// there now.
    /// </summary>
    public bool IsReadyToDisplayAd(string adUnitId) => _areVideosInitialized && IsRewardedAdLoaded(adUnitId) && videos.IsReady(adUnitId);

    public void ShowRewardedAd(string adUnitId, string? fromLocation)
    {
        // One showing at a time: a tap during another is ignored.
        if (!_showing.IsCompleted) return;
        if (!videos.IsReady(adUnitId))
        {
            ShowRetryLaterNotification();
            return;
        }
        _adStatuses.GetValueOrDefault(adUnitId)?.SetLoaded();
        if (!string.IsNullOrEmpty(fromLocation)) bus.Publish(new AdButtonTappedAnalyticEvent(fromLocation));
        // The task is kept for the check above, which sees it as running until Show has ended.
        Detached.Run(() => _showing = Show(adUnitId));
    }

    /// <summary>Claims and shows all that videos of the placement have brought. When nothing comes, the player is told.</summary>
    /// <param name="unseen">Gets all that came, for the caller to show.</param>
    public async Task<bool> ClaimAdReward(string placement, List<Bundle>? unseen = null)
    {
        await frames.Delay(SECONDS_BEFORE_FIRST_TRY, _end.Token);
        if (!await RefreshForClaim()) return false;
        // Up to three tries, each failure followed by a second's wait and fresh data, because the
        // server may grant the reward a little later. A failed refresh ends it early, and
        // RefreshForClaim has then told the player already.
        for (var failed = 1; failed <= TRIES_TO_CLAIM; failed++)
        {
            if (await UpdatePendingAndClaim(placement, unseen)) return true;
            await frames.Delay(SECONDS_BEFORE_RETRY, _end.Token);
            if (!await RefreshForClaim()) return false;
            TinyLog.Error("Failed to claim ad reward for placement {0}. Retrying {1}/{2}.", placement, failed, TRIES_TO_CLAIM);
        }
        ShowRetryLaterNotification();
        return false;
    }

    public void SendAdWatchedAnalytics(string placement, AdInfo adInfo) => bus.Publish(new AdWatchedAnalyticEvent(AD_PLATFORM, AD_CURRENCY, (float)adInfo.Revenue, placement));

    public void Dispose()
    {
        _subscriptions.Dispose();
        _end.Cancel();
    }

    void OnUserDetailsReceived(UserDetailsReceivedEvent received)
    {
        // The id goes to the source before the request whose answer may start loading videos.
        if (received.UserDetails.CoreId is { } id) videos.SetUserId(id);
        Detached.Run(GetAdsData);
    }

    void LoadRewardedAd(string adUnitId)
    {
        if (!_areVideosInitialized) return;
        // A new unit goes straight to loading. A known one is left alone while it loads or is
        // ready, so calls from GetAdsData, Show and the retry don't load it twice.
        if (!_adStatuses.TryGetValue(adUnitId, out var status)) _adStatuses[adUnitId] = status = new();
        else if (status.IsLoadingRewardedAd || videos.IsReady(adUnitId)) return;
        Detached.Run(() => Load(adUnitId, status));
    }

    async Task Load(string adUnitId, AdStatus status)
    {
        status.IsLoadingRewardedAd = true;
        if (await videos.Load(adUnitId) is not { } failure)
        {
            status.SetLoaded();
            return;
        }
        TinyLog.Error($"[Ads]Unable to load ad {adUnitId}: {failure}");
        // Must be cleared before the retry, or LoadRewardedAd would take the unit for loading and
        // return.
        status.IsLoadingRewardedAd = false;
        // The count is raised first, so the waits are 2, 4, 8 seconds and so on, staying at 64
        // from the sixth failure. SetLoaded starts the count anew.
        await frames.Delay(1 << Math.Min(MostDoublings, ++status.LoadRetryAttemptCount), _end.Token);
        LoadRewardedAd(adUnitId);
    }

    async Task Show(string adUnitId)
    {
        var showing = await videos.Show(adUnitId);
        // A shown video is used up, so the next is requested whatever the outcome was.
        LoadRewardedAd(adUnitId);
        if (showing.Failure != null)
        {
            TinyLog.Error("[Ads]Unable to display ad : " + showing.Failure);
            ShowRetryLaterNotification();
        }
        // No revenue at all is passed over quietly; a revenue of 0 or less is logged as an error
        // by the handler.
        if (showing.Revenue is { } revenue) OnAdRevenuePaidEvent(revenue);
        if (showing.Watched) OnRewardedAdReceivedRewardEvent(adUnitId, new(showing.Revenue ?? 0));
    }

    void OnAdRevenuePaidEvent(double revenue)
    {
        if (revenue > 0) bus.Publish(new AdRevenueAnalyticEvent(AD_PLATFORM, AD_CURRENCY, revenue));
        else TinyLog.Error("Failed to parse valid revenue value from ad info or revenue is not greater than 0");
    }

    /// <summary>The buttons count down before the server has answered.</summary>
    void OnRewardedAdReceivedRewardEvent(string adUnitId, AdInfo adInfo)
    {
        // Lowers the count of every placement that shares the unit; the answer to the request
        // below replaces these numbers.
        foreach (var video in _lastAdsResponse?.AvailableRewardedVideos.Where(video => video.AdUnitId == adUnitId) ?? []) video.RemainingDailyRewards--;
        Detached.Run(GetAdsData);
        bus.Publish(new AdsEvents.RewardedAdReceivedRewardEvent(adUnitId, adInfo));
    }

    async Task<bool> RefreshForClaim()
    {
        if (await GetAdsData()) return true;
        TinyLog.Error("Failed to update ads data when claiming reward after video ad.");
        ShowRetryLaterNotification();
        return false;
    }

    /// <summary>False while the server hasn't granted anything, and when a claim fails.</summary>
    async Task<bool> UpdatePendingAndClaim(string placement, List<Bundle>? unseen)
    {
        // Comes first, since the ids from the ads data are matched against the bundles that this
        // call updates.
        if (!await rewards.UpdatePendingRewards())
        {
            TinyLog.Error("Failed to update pending rewards when claiming reward after video ad. The reward will not be claimed.");
            return false;
        }
        // Needs fromClaim: watching the day's last video has lowered the count from 1 to 0, and
        // the normal search would miss it.
        if (GetAvailableRewardedVideoForPlacement(placement, fromClaim: true)?.PendingUserRewardBundleIds is not { } ids)
        {
            TinyLog.Error($"Failed to claim ad reward for placement {placement}. No pending reward bundle found.");
            ShowRetryLaterNotification();
            return false;
        }
        // Copied, because claiming may change the pending list during the loop.
        var bundles = rewards.PendingRewardBundles.Where(bundle => ids.Contains(bundle.Id)).ToList();
        // No matching bundle counts as a failure and leads to another try. With several, one
        // failed claim makes the whole result false, though the rest are still claimed.
        var isClaimed = bundles.Count > 0;
        foreach (var bundle in bundles)
        {
            // A caller that passes a list shows the rewards itself, so no popup opens here.
            var claim = await rewards.ClaimReward(bundle.Id, unseen == null ? Showing.Popup : Showing.Nothing);
            isClaimed &= claim.Success;
            unseen?.AddRange(claim.Bundles ?? []);
        }
        // Fetches the data anew, so that the stored answer doesn't go on listing bundles as
        // pending that were just claimed.
        if (isClaimed) await GetAdsData();
        return isClaimed;
    }

    void ShowRetryLaterNotification() => toasts.ShowNotification(new(ToastNotificationType.Error, "MarketMenu/Reward_Video_Unavailable", Delay: 2));

    sealed class AdStatus
    {
        /// <summary>Stays set when the video has been shown.</summary>
        public bool IsRewardedAdLoaded { get; private set; }

        public bool IsLoadingRewardedAd { get; set; }
        public int LoadRetryAttemptCount { get; set; }

        public void SetLoaded() => (IsRewardedAdLoaded, IsLoadingRewardedAd, LoadRetryAttemptCount) = (true, false, 0);
    }
}
