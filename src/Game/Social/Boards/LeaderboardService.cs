/*
 * Keeps the latest board of each type with the rank the player last saw, and tells the bus when
 * either changes. FetchLeaderboard loads both and compares them; UpdateLeaderboardRank saves a
 * rank as seen, so that the next fetch compares with it. Messages about upgrades, placed cards,
 * packs and purchases go to Cheer, which refreshes the partner event when the deed is the one it
 * counts. Logging out empties the state through Forget.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.Shop;
using Velmora.Game.UI;
using static Velmora.Game.Backend.LeaderboardEventType;

namespace Velmora.Game.Social;

/// <summary>The latest leaderboards, and whether the player's rank is news to him.</summary>
public sealed partial class LeaderboardService : IDisposable
{
    public const int NoRank = -1;

    [Inject] readonly QueryManager _queries = null!;
    [Inject] readonly ClientGameStateService _clientState = null!;
    [Inject] readonly RewardsService _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly ToastNotificationService _toasts = null!;
    [Inject] readonly PreferenceStore _preferences = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    readonly Bus _bus;
    readonly Bag _subscriptions = new();

    public LeaderboardService(Bus bus)
    {
        _bus = bus;
        bus.Subscribe<UpgradeCompleted>(_ => Cheer(UPGRADE_CARD)).AddTo(_subscriptions);
        bus.Subscribe<PlacedCard>(_ => Cheer(PLACE_CARD_IN_COLLECTION)).AddTo(_subscriptions);
        bus.Subscribe<OpenedPack>(_ => Cheer(REDEEM_CARD_PACK)).AddTo(_subscriptions);
        // A purchase counts as one deed. With cards it is BUY_APLAYER and doesn't advance an event
        // for BUY_ANY_ITEM.
        bus.Subscribe<ShopItemPurchasedEvent>(purchase => Cheer(purchase.HasCards ? BUY_APLAYER : BUY_ANY_ITEM)).AddTo(_subscriptions);
        bus.Subscribe<LogOutEvent>(_ => Forget()).AddTo(_subscriptions);
    }

    /// <summary>Of the page on which the server shows a board.</summary>
    public string Url { get; private set; } = "";

    public Dictionary<ELeaderboardType, VelmoraLeaderboard> Leaderboards { get; } = [];

    /// <summary>False while the board is being fetched; true afterwards, also when it didn't come.</summary>
    public Dictionary<ELeaderboardType, bool> IsLeaderboardReady { get; } = [];

    /// <summary>What the player was last shown, or <see cref="NoRank"/>.</summary>
    public Dictionary<ELeaderboardType, int> LeaderboardsLastRank { get; } = [];

    /// <summary>Mind the sense: true while there is nothing new.</summary>
    public Dictionary<ELeaderboardType, bool> LeaderboardShowNotification { get; } = [];

    /// <summary>
    /// A type that was never asked for isn't being fetched, hence the default of true. GetEnd uses
    /// the default of false, and so gives no end for such a type.
    /// </summary>
    public bool IsFetching(ELeaderboardType type) => !IsLeaderboardReady.GetValueOrDefault(type, true);

    /// <summary>Of the board's present week.</summary>
    public DateTime? GetEnd(ELeaderboardType type) => !IsLeaderboardReady.GetValueOrDefault(type) ? null
        : Leaderboards.TryGetValue(type, out var board) ? board.EndTime : Renewal.Overdue;

    public async Task InitAsync()
    {
        if ((await _queries.Send(new GetLeaderboardUrlQuery())).Data is { } page) Url = page.LeaderboardUrl ?? "";
        else TinyLog.Error("LeaderboardService:InitAsync: Invalid response");
    }

    /// <param name="pendingRewards">Their fetch, which may bring the prize of an event.</param>
    public Task FetchAllLeaderboards(Task pendingRewards)
    {
        // Here the old boards go first, so one that fails to come is missing afterwards. A lone
        // FetchLeaderboard keeps the old one.
        Leaderboards.Clear();
        return Task.WhenAll(FetchLeaderboard(ELeaderboardType.COMPLETED_COLLECTIONS), FetchLeaderboard(ELeaderboardType.WEEKLY_LEAGUE_POINTS), FetchActiveLeaderboardEvent(pendingRewards));
    }

    /// <summary>When no board comes, the one before stays.</summary>
    public async Task FetchLeaderboard(ELeaderboardType type)
    {
        IsLeaderboardReady[type] = false;
        var session = _queries.Session;
        // Both requests are started before either is awaited, so they run side by side.
        var (remembered, fetched) = (FetchLastRank(type), _queries.Send(new FetchLeaderboardQuery(type)));
        var (lastRank, board) = (await remembered, (await fetched).Data);
        // An answer that was asked for in an earlier session is dropped, so that it can't fill the
        // boards of a later one.
        if (session != _queries.Session) return;
        (IsLeaderboardReady[type], LeaderboardsLastRank[type]) = (true, lastRank);
        // A board without the player's own position counts as not come. With a last rank of 5, a
        // rank of 5 gives true, nothing new, and a rank of 3 gives false. NoRank is -1, so a first
        // ranking is news.
        if (board?.UserPosition is { } own) (Leaderboards[type], LeaderboardShowNotification[type]) = (board, own.Rank == lastRank);
        else TinyLog.Error("LeaderboardService:FetchCollectionLeaderboard: Invalid response");
        _bus.Publish(new LeaderboardNewsEvent());
    }

    /// <summary>The player has been shown this rank.</summary>
    public Task UpdateLeaderboardRank(ELeaderboardType type, int rank)
    {
        // Set before the save, so listeners see the news gone without waiting for it.
        LeaderboardShowNotification[type] = true;
        _bus.Publish(new LeaderboardNewsEvent());
        // The old entry of this type is replaced and the others are kept, so FetchLastRank finds
        // the new rank.
        return _clientState.UpdateClientGameState(state => state.LeaderboardLastPosition = [.. (state.LeaderboardLastPosition ?? []).Where(last => last.Type != type), new(rank, type)]);
    }

    public void Dispose() => _subscriptions.Dispose();

    async Task<int> FetchLastRank(ELeaderboardType type) => (await _clientState.GetClientGameState())?.LeaderboardLastPosition?.Find(last => last.Type == type)?.Rank ?? NoRank;

    void Forget()
    {
        // With the ready flags gone, each type is again as if never asked for. EventReady false
        // also keeps NextEventEnd from calling the missing event overdue.
        Leaderboards.Clear();
        IsLeaderboardReady.Clear();
        LeaderboardsLastRank.Clear();
        LeaderboardShowNotification.Clear();
        (ActiveEvent, EventReady, OpenedEventId, LastPointsInHomeScreen, LastStatusInHomeScreen) = (null, false, null, NoPoints, LeaderboardEventStatus.None);
    }
}
