using Velmora.Game.Analytics;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>
/// The divisions. The way to them leads over the squad, which then has a button for the ladder: entered from outside, this state prepares the ladder
/// and goes on to the squad; entered from there, it shows it.
/// </summary>
public sealed class DivisionGameState : VelmoraGameState
{
    /// <summary>In the preference store: the points that the ladder last showed.</summary>
    public const string SeenPointsKey = "SEEN_DIVISIONS_POINTS";

    /// <summary>Seconds that the sounds of the screen stay ready after it.</summary>
    const int LastSounds = 5;

    [Inject] readonly IViewService _views = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly VersusEventService _versus = null!;
    [Inject] readonly StoreRatingService _rating = null!;
    [Inject] readonly IAnalyticsService _analytics = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    int Points => _player.GetUserGlobalRanking()?.CurrentPoints ?? 0;

    protected override async Task OnLoadAsync(CancellationToken token)
    {
        _sounds.LoadBank(AudrelAudioExtensions.BANKS.SB_DIVISIONS);
        var loading = Task.WhenAll(_player.FetchDivisions(), _player.UpdateGlobalRanking(), _rewards.UpdatePendingRewards(), _views.PreloadViewAsync(EViewKey.Division, token));
        await _views.BehindCover(() => loading, token);
        ReportNewTiers();
        _analytics.SendProductAnalyticsEvent(AnalyticsEvents.DivisionsPennantView());
    }

    protected override async Task OnEnterAsync(CancellationToken token)
    {
        if (_player.DivisionDataContainer is not { } ladder)
        {
            _player.DivisionDataContainer = new() { TeamSide = _versus.GetActiveEventSelectedSide(), EventType = _versus.GetActiveEventType(), DivisionDatas = CreateDivisions() };
            _bus.Publish(new GameStateChangeEvent(EGameState.Squad));
            return;
        }
        ladder.DivisionDatas = CreateDivisions();
        _player.HasSeenDivisionsView = true;
        await _views.ShowViewAsync(EViewKey.Division, new DivisionsSceneView.Info(ladder, Points), token);
    }

    protected override Task OnUnloadAsync(CancellationToken token)
    {
        _sounds.UnloadSoundBank(AudrelAudioExtensions.BANKS.SB_DIVISIONS, LastSounds);
        return Task.CompletedTask;
    }

    List<DivisionData> CreateDivisions() =>
    [
        .. _player.Tiers
            .Select((tier, i) => new TierData(tier, _player.Tiers.ElementAtOrDefault(i - 1)?.PointsRequired ?? 0, _rewards.GetRewardPreview(tier), () => OnClaimReward(tier)))
            .GroupBy(tier => tier.Tier.Division)
            .Select(division => new DivisionData { DivisionName = division.Key, DivisionSprite = DivisionsCrestLibrary.GetCrestSprite(division.Key), TiersData = [.. division] }),
    ];

    /// <summary>Those reached since the ladder was last seen. One whose reward is claimed counts as seen.</summary>
    void ReportNewTiers()
    {
        var seen = _preferences.GetInt(SeenPointsKey);
        foreach (var tier in _player.Tiers.Where(tier => seen < tier.PointsRequired && tier.PointsRequired <= Points && !_rewards.IsRewardClaimed(tier)))
        {
            _analytics.SendAttributionEvent(AnalyticsEvents.QelLevelAchieved(tier.Id, tier.Name));
            _analytics.SendProductAnalyticsEvent(AnalyticsEvents.DivisionsPennantNewRank(1, "Division", tier.Id, tier.Name));
            if (tier.Division != _player.GetUserGlobalRanking()?.Division) _analytics.SendProductAnalyticsEvent(AnalyticsEvents.DivisionsPromotion());
        }
    }

    async Task OnClaimReward(DivisionTier tier)
    {
        var claim = await _rewards.ClaimReward(tier);
        if (claim.Success && _player.GetUserGlobalRanking()?.TierName is "Bronze II" or "Silver II") _rating.TryShowRatePopup();
    }
}
