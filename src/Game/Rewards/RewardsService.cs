/*
 * Keeps the bundles that the server reports as pending, and answers which are there, what their
 * ids are and whether they were claimed. UpdatePendingRewards fills this state after a successful
 * login, when user details arrive and whenever it is called; Forget empties it at log-out. The id
 * lookups read PendingRewardBundles, which a failed answer empties, while the tier and club level
 * checks read _listed, which outlives the failure. Callers that need fresh answers must await
 * UpdatePendingRewards first.
 */
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Daily;
using Velmora.Game.Events;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Rewards;

/// <summary>
/// Knows what waits on the server to be claimed, and is the one road on which every feature claims it. A bundle is found by what it was won for;
/// the id of one that isn't there is the empty text.
/// </summary>
public sealed partial class RewardsService
{
    const string ShopRewards = "SHOP_REWARDS";
    const string FtueCompletion = "FTUE_COMPLETION";

    readonly QueryManager _queries;
    readonly IViewService _views;
    readonly ClubProgressionService _clubProgression;
    readonly ToastNotificationService _toasts;
    readonly VersusEventService _versus;
    readonly PlayerManager _player;
    readonly Frames _frames;
    readonly Bus _bus;

    /// <summary>
    /// Goes up at each log-out. A request compares the number before and after its wait to learn
    /// whether the session it was sent in is over.
    /// </summary>
    int _signOuts;

    /// <summary>The last list that came. The club's road and the ladder go by it: an answer that failed has ticked nothing off.</summary>
    List<PendingRewardBundle>? _listed;

    public RewardsService(
        QueryManager queries, IViewService views, ClubProgressionService clubProgression, ToastNotificationService toasts,
        VersusEventService versus, PlayerManager player, UnseenRewards unseen, Frames frames, Bus bus)
    {
        _queries = queries;
        _views = views;
        _clubProgression = clubProgression;
        _toasts = toasts;
        _versus = versus;
        _player = player;
        Unseen = unseen;
        _frames = frames;
        _bus = bus;
        bus.Subscribe<UserDetailsReceivedEvent>((_, _) => UpdatePendingRewards());
        // A failed login asks for nothing and leaves the lists as they are.
        bus.Subscribe<LoginFinishedEvent>((login, _) => login.Success ? UpdatePendingRewards() : Task.CompletedTask);
        bus.Subscribe<LogOutEvent>(_ => Forget());
    }

    /// <summary>In the server's order, none of them empty. Nothing is known before the first answer, and after one that failed.</summary>
    public IReadOnlyList<PendingRewardBundle> PendingRewardBundles { get; private set; } = [];

    public UnseenRewards Unseen { get; }

    /// <summary>False when no list came.</summary>
    public async Task<bool> UpdatePendingRewards()
    {
        var signOuts = _signOuts;
        var bundles = (await _queries.Send(new GetPendingRewardsQuery())).Data;
        // The player signed out during the wait, so this answer belongs to the session before.
        // Without this line it would fill the lists that Forget has just emptied.
        if (signOuts != _signOuts) return false;
        // Bundles without rewards are dropped here, and the claimed checks rely on it: they read
        // Rewards[0] without looking at the count. When no list came, this one becomes empty.
        PendingRewardBundles = bundles?.FindAll(bundle => bundle.Rewards.Count > 0) ?? [];
        if (bundles == null) return false;
        // Reached only with a list that came, so a failure leaves the older one in place. It is a
        // list of its own, but the bundles in it are the same objects.
        _listed = [.. PendingRewardBundles];
        // Published after both lists are set, so that a subscriber who reads them at once finds
        // the new ones.
        _bus.Publish(new GetPendingRewardsEvent());
        return true;
    }

    public PendingRewardBundle? GetPendingRewardBundle(string bundleId) => PendingRewardBundles.FirstOrDefault(bundle => bundle.Id == bundleId);

    /// <summary>A bundle that isn't known counts as claimed.</summary>
    public bool IsRewardClaimed(string rewardId) => GetPendingRewardBundle(rewardId)?.Rewards[0].Claimed ?? true;

    /// <summary>
    /// After a failed answer this still tells what the last list said, while the overload for a
    /// bundle's id then finds nothing and says claimed.
    /// </summary>
    public bool IsRewardClaimed(DivisionTier tierData) => IsStepClaimed(RewardPurpose.Tier, tierData.Id);

    public bool IsRewardClaimed(ClubLevel clubProgressionLevelData) => IsStepClaimed(RewardPurpose.ClubLevel, clubProgressionLevelData.Id);

    public bool IsMatchRewardClaimed(string matchId) => IsRewardClaimed(GetMatchRewardBundleId(matchId));

    public bool IsLeagueRewardInPending(string rewardId) => GetLeagueRewardBundleId(rewardId) != "";

    public string GetRewardBundleId(DivisionTier tierData) => FindId(RewardPurpose.Tier, $"{tierData.Id}");

    public string GetRewardBundleId(ClubLevel clubProgressionLevelData) => FindId(RewardPurpose.ClubLevel, $"{clubProgressionLevelData.Id}");

    public string GetRewardBundleId(VersusEventData versusEventData) => FindId(RewardPurpose.VersusEvent, versusEventData.EventId);

    public string GetMatchRewardBundleId(string matchId) => FindId(RewardPurpose.Match, matchId);

    public string GetSwapRewardBundleId(string userSwapId) => FindId(RewardPurpose.Swap, userSwapId);

    /// <summary>
    /// Goes by IsStep instead of one purpose, and takes the first step in the server's order with
    /// this source.
    /// </summary>
    public string GetLeagueRewardBundleId(string rewardId) => PendingRewardBundles.FirstOrDefault(bundle => bundle.IsStep && bundle.SourceId == rewardId)?.Id ?? "";

    public string GetTalentScoutRewardBundleId(string recommendationId) => FindScoutId(recommendationId, isClaimedGift: false);

    public string GetTalentScoutRewardGiftClaimedBundleId(string recommendationId) => FindScoutId(recommendationId, isClaimedGift: true);

    public List<PendingRewardBundle> GetTalentScoutGiftClaimedRewardBundles() => WonFor(RewardPurpose.ScoutGift);

    public List<PendingRewardBundle> GetUnclaimedLeaderboardEventRewards() => WonFor(RewardPurpose.PartnerEvent);

    /// <summary>Whether a new player's welcome waits.</summary>
    public bool TryGetFtuePendingRewards(out string rewardId)
    {
        var welcome = WonFor(RewardPurpose.Welcome).FirstOrDefault();
        rewardId = welcome?.Id ?? "";
        return welcome != null;
    }

    /// <summary>
    /// Makes a new list at each call, in the server's order; adding to it or removing from it
    /// doesn't touch what is known.
    /// </summary>
    public List<PendingRewardBundle> WonFor(RewardPurpose purpose) => [.. PendingRewardBundles.Where(bundle => bundle.Purpose == purpose)];

    /// <summary>
    /// The first reward speaks for the whole bundle. Without a list, or without a bundle for the
    /// step, the answer is claimed.
    /// </summary>
    bool IsStepClaimed(RewardPurpose purpose, int id) => _listed?.Find(bundle => bundle.Purpose == purpose && bundle.SourceId == $"{id}")?.Rewards[0].Claimed ?? true;

    /// <summary>
    /// The purpose is needed beside the source: tier 3 and club level 3 both have the source "3".
    /// </summary>
    string FindId(RewardPurpose purpose, string sourceId) => WonFor(purpose).Find(bundle => bundle.SourceId == sourceId)?.Id ?? "";

    string FindScoutId(string recommendationId, bool isClaimedGift)
    {
        // The purpose is compared first and its result then with isClaimedGift: true finds only a
        // ScoutGift, false only a bundle of another purpose.
        var found = PendingRewardBundles.FirstOrDefault(bundle => bundle.SourceId == recommendationId && bundle.Purpose == RewardPurpose.ScoutGift == isClaimedGift);
        if (found == null) TinyLog.Error("Reward not found for talent scout recommendation " + recommendationId);
        return found?.Id ?? "";
    }

    void Forget()
    {
        // Makes UpdatePendingRewards drop an answer that is still on its way.
        _signOuts++;
        (PendingRewardBundles, _listed) = ([], null);
    }
}
