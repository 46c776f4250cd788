/*
 * Plays rewarded videos through a running game session and checks what reaches the player, which
 * requests go out and how loading is repeated. Three tests use the session's own AdsService, which
 * SignIn hands over once a video is ready. The other two let StartAds build a second AdsService on
 * a scripted video source and a bus of its own, so that the outcome of a showing or a load is
 * known beforehand. Watching and claiming are separate steps: a watched video is reported first,
 * and Claim then collects its gems while confirming the popup that stands in the way.
 */
using Avalonia.Headless.XUnit;
using Avalonia.Input;

namespace Velmora.Tests;

public class RewardedVideoJourneys
{
    const string Placement = "Shop_placement_1";

    [AvaloniaTheory]
    [InlineData("en")]
    [InlineData("de")]
    public async Task A_video_brings_its_gems_only_when_it_is_watched_to_the_end(string language)
    {
        await using var player = Journey.Start(language: language, motion: true);
        var (ads, gems, rewarded) = (await SignIn(player), player.Stored.Amount("GEMS"), 0);
        player.Get<Bus>().Subscribe<AdsEvents.RewardedAdReceivedRewardEvent>(_ => rewarded++);

        ads.ShowRewardedAd(Placement, Placement);
        await player.Pass(4);
        player.Picture();
        // Escape comes four seconds into the clip, before its end. The zeros below show that
        // leaving early raises no reward event, sends no videos/watched request and closes the
        // view.
        player.Key(Key.Escape);
        await player.Pass(2);
        Assert.Equal((0, 0, 0), (rewarded, player.Line.Count("videos/watched"), player.Seen<VideoClipView>().Count()));

        ads.ShowRewardedAd(Placement, Placement);
        await player.Film("clip", 4.8, pictures: 8);
        await player.Find<VideoClipView>(clip => !clip.IsOpen);
        // the clip is fading, and a press reaches the button beneath it
        ads.ShowRewardedAd(Placement, Placement);
        await player.Until(() => rewarded == 1, "watch to the end");
        Assert.False(player.Sees(Terms.Get("MarketMenu/Reward_Video_Unavailable")));
        Assert.True(await Claim(player, ads));

        // One watched video pays 5 gems and leaves 2 of the day's 3 rewards. The oddly cased
        // placement name is deliberate: the lookup has to ignore case.
        Assert.Equal((gems + 5, 2), (player.Stored.Amount("GEMS"), ads.GetAvailableRewardedVideoForPlacement("shop_PLACEMENT_1")!.RemainingDailyRewards));
        await player.Until(() => player.Get<PlayerManager>().GetUserUserCurrency(CurrencyType.GEMS) == gems + 5, "have the gems to spend");
    }

    [AvaloniaFact]
    public async Task The_days_last_video_can_still_be_claimed_and_tomorrow_there_are_more()
    {
        await using var player = Journey.Start();
        var ads = await SignIn(player);
        // Reports three views straight to the server without showing a clip, which uses up the
        // day's allowance but leaves the gems unclaimed.
        for (var video = 0; video < 3; video++) await player.While(player.Get<QueryManager>().Send(new PostVideoWatchedRequest(Placement)));

        Assert.True(await Claim(player, ads));

        // One claim collects the three views together: 3 x 5 = 15 gems on top of the 60 from the
        // start.
        Assert.Equal(60 + 15, player.Stored.Amount("GEMS"));
        Assert.Null(ads.GetAvailableRewardedVideoForPlacement(Placement));
        await player.Skip(TimeSpan.FromDays(1));
        await player.While(ads.GetAdsData());
        Assert.Equal(3, ads.GetAvailableRewardedVideoForPlacement(Placement)?.RemainingDailyRewards);
    }

    [AvaloniaFact]
    public async Task A_reward_that_isnt_there_or_isnt_given_is_tried_again_and_never_called_claimed()
    {
        await using var player = Journey.Start();
        var ads = await SignIn(player);
        player.ExpectError("Retrying 3/3");
        player.AllowError("Failed to claim ad reward");

        // Nothing has been watched yet, so the claim runs through its retries and ends in false.
        Assert.False(await player.While(ads.ClaimAdReward(Placement)));
        await player.See("No video right now");

        await player.While(player.Get<QueryManager>().Send(new PostVideoWatchedRequest(Placement)));
        player.Line.Refuse("redeemRewardBundle", times: 2);
        Assert.True(await Claim(player, ads));
        // The count covers the whole session. Two refusals and the request that got through make
        // 3, so the claim without a watched video sent none.
        Assert.Equal((3, 60 + 5), (player.Line.Count("redeemRewardBundle"), player.Stored.Amount("GEMS")));
    }

    [AvaloniaFact]
    public async Task A_video_that_doesnt_load_is_tried_after_ever_longer_pauses()
    {
        await using var player = Journey.Start();
        await SignIn(player);
        player.ExpectError("Unable to load ad");
        var videos = new BrokenVideos(player.Frames);
        using var ads = await StartAds(player, videos, new Bus());

        ads.ShowRewardedAd(Placement, Placement);
        await player.See("No video right now");
        // The expected pauses add up to 2+4+8+16+32+64+64 = 190 seconds. Resting 193 takes in the
        // last of them and stops well before another 64 could pass.
        await player.Rest(193);

        // Pairs each load time with the one after it, so eight loads give seven pauses. The 0.01
        // keeps a pause of 3.999 from being cut down to 3.
        Assert.Equal([2, 4, 8, 16, 32, 64, 64], videos.Loads.Zip(videos.Loads.Skip(1), (last, next) => (int)(next - last + 0.01)));
    }

    /// <summary>
    /// Revenue is told when it is above 0 and a reward when the clip was watched, independently of
    /// each other. A watched clip with revenue 0.0 therefore still gives "reward 0", along with a
    /// logged error.
    /// </summary>
    [AvaloniaTheory]
    [InlineData(null, true, 0.25, "revenue 0.25 USD, reward 0.25", null)]
    [InlineData(null, false, 0.25, "revenue 0.25 USD", null)]
    [InlineData(null, true, 0.0, "reward 0", "revenue is not greater than 0")]
    [InlineData("no screen", false, null, "", "Unable to display ad : no screen")]
    public async Task What_a_showing_earns_is_told_apart_from_its_reward_and_the_next_video_is_loaded(string? failure, bool watched, double? revenue, string told, string? error)
    {
        await using var player = Journey.Start();
        await SignIn(player);
        if (error != null) player.ExpectError(error);
        var (bus, heard) = (new Bus(), new List<string>());
        bus.Subscribe<AdRevenueAnalyticEvent>(paid => heard.Add(FormattableString.Invariant($"revenue {paid.Revenue} {paid.Currency}")));
        bus.Subscribe<AdsEvents.RewardedAdReceivedRewardEvent>(reward => heard.Add(FormattableString.Invariant($"reward {reward.AdInfo.Revenue}")));
        using var ads = await StartAds(player, new PaidVideos(new(failure, watched, revenue)), bus);

        ads.ShowRewardedAd(Placement, Placement);
        await player.Pass(1);

        // Show takes the unit out of PaidVideos' ready set, so being ready again proves that
        // another load followed, even after a failed showing.
        Assert.Equal((told, true, failure != null), (string.Join(", ", heard), ads.IsReadyToDisplayAd(Placement), player.Sees("No video right now")));
    }

    /// <summary>
    /// Shares the session's services and clock but not its bus, so a test can hear this instance
    /// alone. The caller disposes the result.
    /// </summary>
    static async Task<AdsService> StartAds(Journey player, IRewardedVideos videos, Bus bus)
    {
        var ads = new AdsService(videos, player.Get<QueryManager>(), player.Get<RewardsService>(), player.Get<PlayerManager>(), player.Get<ToastNotificationService>(), player.Frames, bus);
        ads.Init();
        await player.While(ads.GetAdsData());
        return ads;
    }

    static async Task<AdsService> SignIn(Journey player)
    {
        await player.SignIn();
        await player.Find<HomeView>(home => home.ReadyToPlay);
        // Home can be ready before a video has loaded, and the tests call ShowRewardedAd right
        // after this.
        await player.Until(() => player.Get<AdsService>().IsReadyToDisplayAd(Placement), "have a video");
        return player.Get<AdsService>();
    }

    static async Task<bool> Claim(Journey player, AdsService ads)
    {
        // The claim is started but not awaited here, because it may wait for the popup that the
        // loop below confirms with Enter.
        var claim = ads.ClaimAdReward(Placement);
        await player.Until(() =>
        {
            if (player.Seen<RewardsPopupView>().Any()) player.Key(Key.Enter);
            return claim.IsCompleted;
        }, "take the reward");
        return await claim;
    }

    sealed class PaidVideos(VideoShowing showing) : IRewardedVideos
    {
        readonly HashSet<string> _ready = [];

        public Task Initialize() => Task.CompletedTask;

        public void SetUserId(string id)
        {
        }

        public Task<string?> Load(string adUnitId)
        {
            _ready.Add(adUnitId);
            return Task.FromResult<string?>(null);
        }

        public bool IsReady(string adUnitId) => _ready.Contains(adUnitId);

        public Task<VideoShowing> Show(string adUnitId)
        {
            _ready.Remove(adUnitId);
            return Task.FromResult(showing);
        }
    }

    sealed class BrokenVideos(Frames frames) : IRewardedVideos
    {
        public List<double> Loads { get; } = [];

        public Task Initialize() => Task.CompletedTask;

        public void SetUserId(string id)
        {
        }

        public Task<string?> Load(string adUnitId)
        {
            // Other placements are loaded through the same object; their times would spoil the
            // measured pauses.
            if (adUnitId == Placement) Loads.Add(frames.GameTime);
            // A text means that the load failed, while null, as in PaidVideos, means success.
            return Task.FromResult<string?>("no fill");
        }

        public bool IsReady(string adUnitId) => false;

        public Task<VideoShowing> Show(string adUnitId) => throw new InvalidOperationException();
    }
}
