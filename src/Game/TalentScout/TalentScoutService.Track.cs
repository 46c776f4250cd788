using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;

namespace Velmora.Game.TalentScout;

/// <summary>What deeds bring: points, tokens, and the rewards of the track, all claimed without asking.</summary>
public sealed partial class TalentScoutService
{
    public const string TALENT_SCOUT_POINTS = "TALENT_SCOUT_POINTS";

    const string REWARD_TRACK_ACTIVE_STATUS = "ACTIVE", REWARD_TRACK_COMPLETED_STATUS = "COMPLETED";

    /// <summary>Bundles whose claim is done or on its way: the list of pending ones may be older.</summary>
    readonly HashSet<string> _claimed = [];

    /// <summary>None before its first answer.</summary>
    public UserRewardTrack? RewardTrack { get; private set; }

    /// <summary>A track without an active step is finished.</summary>
    public int RewardTracksPoints => RewardTrack?.Tasks.FindLast(task => task.Status == REWARD_TRACK_ACTIVE_STATUS)?.Progress ?? MaxRewardTracksPoints;

    public int MaxRewardTracksPoints => RewardTrack?.Tasks[^1].Target ?? 0;

    /// <summary>Then the next track begins.</summary>
    public DateTime? TrackEnd => _session == _queries.Session ? RewardTrack?.ExpiryTime?.ToUniversalTime() : null;

    public int RewardTracksRemainingDays => (TrackEnd - Now)?.Days ?? 0;

    /// <summary>What the last deed has brought.</summary>
    public int RewardTracksPointsDiff { get; private set; }

    public int TalentTokensDiff { get; private set; }

    public void ResetRewardTrackPointDiff() => RewardTracksPointsDiff = 0;

    public Task RenewTrack() => UpdateRewardTrack(_signOut.Token);

    /// <param name="sourceId">The recommendation or gift whose bundle waits; empty for none.</param>
    async Task UpdateRewardTracksAndPlayerWallet(CurrencyType currency, string sourceId)
    {
        var signOut = _signOut.Token;
        if (sourceId != "")
        {
            var given = await _rewards.UpdatePendingRewards() ? await Claim(_rewards.GetTalentScoutRewardBundleId(sourceId)) : [];
            (RewardTracksPointsDiff, TalentTokensDiff) = (AmountOf(TALENT_SCOUT_POINTS, given), AmountOf(RewardKinds.TalentTokens, given));
            ShowRewardPointsOnBoarding |= RewardTracksPointsDiff > 0 && !_preferences.Has(REWARD_ON_BOARDING_PLAYER_PREFS);
            if (TalentTokensDiff > 0) await _player.RefreshPlayerWallet(currencyType: CurrencyType.TALENT_TOKENS);
        }
        await UpdateRewardTrack(signOut);
        if (!signOut.IsCancellationRequested) await _player.RefreshPlayerWallet(currencyType: currency);
    }

    async Task UpdateRewardTrack(CancellationToken signOut)
    {
        if ((await _queries.Send(new GetTalentScoutRewardTracksQuery())).Data is not { Tasks.Count: > 0 } track || signOut.IsCancellationRequested) return;
        RewardTrack = track;
        _bus.Publish(new TalentScoutTrackEvent());
        foreach (var task in track.Tasks.Where(task => task.Status == REWARD_TRACK_COMPLETED_STATUS))
        {
            await _rewards.UpdatePendingRewards();
            await ClaimPrize(task.RewardBundleId);
        }
    }

    /// <summary>What a broken line has left waiting, also of a track that is over.</summary>
    async Task ClaimLeftovers()
    {
        foreach (var bundle in _rewards.WonFor(RewardPurpose.Scout))
            if (bundle.Rewards.Exists(reward => reward.Reward.RewardKind == TALENT_SCOUT_POINTS)) await Claim(bundle.Id);
            else await ClaimPrize(bundle.Id);
    }

    async Task ClaimPrize(string bundleId)
    {
        if (await Claim(bundleId) is not { Count: > 0 } given) return;
        var prize = RewardUtils.GetRewardData(given);
        _rewards.Unseen.Keep(prize, UnseenRewards.Place.Scout);
        if (prize.IsCardPack()) _bus.Publish(new FootballersReceivedEvent());
        _player.RefreshWalletAfter(given.Select(reward => reward.Kind));
    }

    /// <summary>Empty when nothing came; the bundle is tried again at the next occasion.</summary>
    async Task<List<Bundle>> Claim(string bundleId)
    {
        var signOut = _signOut.Token;
        if (bundleId == "" || !_claimed.Add(bundleId)) return [];
        var given = (await _queries.Send(new ClaimRewardQuery(bundleId))).Data;
        if (given == null) _claimed.Remove(bundleId);
        return given == null || signOut.IsCancellationRequested ? [] : given;
    }

    static int AmountOf(string kind, List<Bundle> given) => given.FindLast(reward => reward.Kind == kind)?.Value.Value ?? 0;
}
