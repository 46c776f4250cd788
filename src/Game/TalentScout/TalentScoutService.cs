/*
 * Loads the player's scout deal from the server, splits its cards by status into pending, locked
 * and rejected lists, and publishes TalentScoutDealEvent after each load. A loaded player or the
 * unlocking of the scout leads to InitializeAsync, whose StartUp fetches the deal, then the sent
 * gifts, and then leaves a loop running that polls for claimed gifts. The data belongs to one
 * session: Forget cancels _signOut and clears it when the session changes or the player logs out.
 * OpenTalentScout has to run on each visit, because the gift list works with the token stored
 * there.
 */
using Velmora.Game.Account;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.TalentScout;

/// <summary>The talent scout's deal: cards that the player signs, gives away or passes, one at a time. It begins anew with each player who is loaded.</summary>
public sealed partial class TalentScoutService : IDisposable
{
    public const string TALENT_SCOUT_SEEN_KEY = "TalentScoutSeen";
    public const string GIFT_LIST_ON_BOARDING_PLAYER_PREFS = "OnBoardingGiftList", REWARD_ON_BOARDING_PLAYER_PREFS = "OnBoardingRewardTrack";

    readonly QueryManager _queries;
    readonly DeepLinkService _links;
    readonly NativeShareService _share;
    readonly BackEndEndpointConfig _endpoints;
    readonly PlayerManager _player;
    readonly RewardsService _rewards;
    readonly IViewService _views;
    readonly CacheService _cache;
    readonly BarsService _bars;
    readonly ToastNotificationService _toasts;
    readonly PreferenceStore _preferences;
    readonly DateTimeUtil _time;
    readonly Frames _frames;
    readonly Bus _bus;
    readonly Bag _subscriptions = new();
    readonly List<Recommendation> _pendingCardDrop = [], _lockCardDrop = [], _rejectedCardDrop = [];

    /// <summary>Ends when the player is another, or none: nothing that began before may change anything then.</summary>
    CancellationTokenSource _signOut = new();
    /// <summary>
    /// The session that the loaded data belongs to. While it differs from _queries.Session, NextEnd
    /// and TrackEnd give null, and the next InitializeAsync forgets the data first.
    /// </summary>
    int _session = -1;
    Task _startUp = Task.CompletedTask;
    /// <summary>
    /// Time of the last deal that had cards. NextEventChange adds 300 seconds to it: after a load
    /// at 12:00, an event change at 12:02 is reported as 12:05, one at 12:10 as it is.
    /// </summary>
    DateTime? _fetchedAt;
    CancellationToken _talentScoutGameStateCt;

    public TalentScoutService(
        QueryManager queries, DeepLinkService links, NativeShareService share, BackEndEndpointConfig endpoints, PlayerManager player, RewardsService rewards,
        IViewService views, CacheService cache, BarsService bars, ToastNotificationService toasts, PreferenceStore preferences, DateTimeUtil time, Frames frames, Bus bus)
    {
        (_queries, _links, _share, _endpoints, _player, _rewards, _views) = (queries, links, share, endpoints, player, rewards, views);
        (_cache, _bars, _toasts, _preferences, _time, _frames, _bus) = (cache, bars, toasts, preferences, time, frames, bus);
        // This event and the next may both arrive for one player; InitializeAsync then hands the
        // second caller the run already under way.
        bus.Subscribe<UserDetailsReceivedEvent>(_ => Detached.Run(InitializeAsync)).AddTo(_subscriptions);
        bus.Subscribe<TalentScoutUnlocked>(_ => Detached.Run(InitializeAsync)).AddTo(_subscriptions);
        bus.Subscribe<LoginTriggerEvent>(OnLogout).AddTo(_subscriptions);
    }

    /// <summary>
    /// Turns true only at the end of StartUp. Until then RenewDeal goes through InitializeAsync
    /// rather than loading the deal alone.
    /// </summary>
    public bool IsInitialized { get; private set; }

    /// <summary>The cards to take now; the first is the one on the screen.</summary>
    public IReadOnlyList<Recommendation> PendingCardDrop => _pendingCardDrop;

    public bool HasFootballers => _pendingCardDrop.Count > 0;
    public Recommendation? FirstFootballer => _pendingCardDrop.ElementAtOrDefault(0);
    public Recommendation? NextFootballer => _pendingCardDrop.ElementAtOrDefault(1);
    public int CardLockCount => _lockCardDrop.Count;
    public bool HasRejectedCards => _rejectedCardDrop.Count > 0;

    /// <summary>The N of "card n of N": signing, giving away and passing leave it as it is.</summary>
    public int AmountOfRecommendations { get; private set; }

    public DateTime DropEndTime { get; private set; }
    public bool HasReceivedRecommendations => DropEndTime != default;
    public bool ShowGiftListOnBoarding { get; private set; }
    public bool ShowRewardPointsOnBoarding { get; private set; }

    public RecommendationSeen RecommendationWereSeen { get; private set; } = new(default(DateTime));

    /// <summary>
    /// With a seen deal ending at 18:00, one ending at 20:00 counts as new until
    /// UpdateRecommendationSeen stores its end. Before a first deal both sides can be the default
    /// date, which gives true.
    /// </summary>
    public bool AlreadySawRecommendation => RecommendationWereSeen.DropEndTime >= DropEndTime;

    DateTime Now => _time.GetServerTime();

    /// <summary>Does nothing without a player, or when all is there. Asked for while it runs, it ends with that run.</summary>
    public Task InitializeAsync()
    {
        if (_queries.AuthToken == "" || !_player.IsInitialized) return Task.CompletedTask;
        if (_session != _queries.Session) Forget();
        // A start-up that failed is completed but leaves IsInitialized false, so the next call
        // begins a new one.
        return IsInitialized || !_startUp.IsCompleted ? _startUp : _startUp = StartUp(_signOut.Token);
    }

    /// <param name="token">Ends when the player leaves the scout.</param>
    public async Task OpenTalentScout(CancellationToken token)
    {
        _talentScoutGameStateCt = token;
        // the end of a deed of the last visit must not reach the new screen
        while (_isBusy) await _frames.Next(token);
        await SettleDoubts();
        await ClaimLeftovers();
        // Comes after the leftovers are claimed, so that the track and the token balance are asked
        // for once those claims are through.
        await UpdateRewardTracksAndPlayerWallet(CurrencyType.TALENT_TOKENS, "");
    }

    public void OnCloseTalentScout() => _bus.Publish(new GameStateChangeEvent(EGameState.MainMenu));

    public void UpdateRecommendationSeen() => _preferences.Write(TALENT_SCOUT_SEEN_KEY, RecommendationWereSeen = new(DropEndTime));

    public void HasViewedOnBoarding()
    {
        // Each key is written only if its hint was due, so a hint not yet shown can still come
        // later.
        if (ShowGiftListOnBoarding) _preferences.Set(GIFT_LIST_ON_BOARDING_PLAYER_PREFS, 0);
        if (ShowRewardPointsOnBoarding) _preferences.Set(REWARD_ON_BOARDING_PLAYER_PREFS, 0);
        ShowGiftListOnBoarding = ShowRewardPointsOnBoarding = false;
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        // The gift polling loop has no end of its own and stops through this token.
        _signOut.Cancel();
    }

    async Task StartUp(CancellationToken token)
    {
        if (!await LoadDeal(token)) return;
        // A failed gift query returns normally and keeps the old list, so it doesn't hold up the
        // start-up.
        await CreateAndUpdateGiftList();
        // Forget may have run during the wait; going on would mark the next player's empty state
        // as initialized.
        if (token.IsCancellationRequested) return;
        Detached.Run(() => HandleClaimedGiftsAsync(token));
        IsInitialized = true;
        // SetRecommendations has published this already, but on a first load IsInitialized was
        // still false then.
        _bus.Publish(new TalentScoutDealEvent());
    }

    /// <summary>Replaces all cards, the passed ones too. False leaves them.</summary>
    async Task<bool> LoadDeal(CancellationToken token)
    {
        var answer = await _queries.Send(new GetTalentScoutRecommendationQuery());
        if (token.IsCancellationRequested) return false;
        // No answer is treated as a deal without cards: the event status is still updated from it,
        // while the old cards, DropEndTime and _fetchedAt stay.
        var deal = answer.Data ?? new();
        UpdateEventStatus(deal);
        if (deal.CardDrop.Count == 0)
        {
            if (answer.Data != null) TinyLog.Error("TalentScoutService::InitializeAsync : TalentScout recommendation list is empty");
            return false;
        }
        _fetchedAt = Now;
        SetRecommendations(deal);
        return true;
    }

    void SetRecommendations(TalentScoutRecommendations deal)
    {
        // Grouping keeps the slot order, and a status without cards gives an empty group. Pending
        // cards in slots 3 and 2 with a locked one in slot 1 become pending 2, 3 and locked 1,
        // with an amount of 2.
        var cards = deal.CardDrop.OrderBy(card => card.SlotNumber).ToLookup(card => card.Status);
        // Needs at least one card, which LoadDeal checks before calling.
        DropEndTime = deal.CardDrop[0].EndTime;
        _pendingCardDrop.Clear();
        _pendingCardDrop.AddRange(cards["PENDING"]);
        _lockCardDrop.Clear();
        _lockCardDrop.AddRange(cards["LOCKED"]);
        _rejectedCardDrop.Clear();
        _rejectedCardDrop.AddRange(cards["REJECTED"]);
        AmountOfRecommendations = _pendingCardDrop.Count;
        (RefreshDropPrice, RefreshDropCurrency) = deal.RefreshPrices is [var price, ..] ? (price.Price, CurrencyOf(price)) : (-1, RefreshDropCurrency);
        _bus.Publish(new TalentScoutDealEvent());
    }

    void OnLogout(LoginTriggerEvent logout)
    {
        // Other login triggers leave the data in place until InitializeAsync notices a new
        // session.
        if (logout.LoginTrigger == LoginTrigger.SettingLogout) Forget();
    }

    void Forget()
    {
        // Work under way holds the old token and sees it cancelled, while the new source serves
        // the next player. A method must therefore take the token before its first await; read
        // afterwards, it could be the new player's.
        _signOut.Cancel();
        (_signOut, _session, _startUp, IsInitialized) = (new(), _queries.Session, Task.CompletedTask, false);
        (DropEndTime, RecommendationWereSeen, _fetchedAt) = (default, ReadSeen(), null);
        (CurrentTalentScoutEvent, SentGifts, RewardTrack, RewardTracksPointsDiff) = (null, [], null, 0);
        ShowGiftListOnBoarding = ShowRewardPointsOnBoarding = _isInDoubt = false;
        _pendingCardDrop.Clear();
        _lockCardDrop.Clear();
        _rejectedCardDrop.Clear();
        OpenedGifts.Clear();
    }

    RecommendationSeen ReadSeen() => _preferences.Read<RecommendationSeen>(TALENT_SCOUT_SEEN_KEY) ?? new(default(DateTime));

    /// <summary>The last deal that the player was shown.</summary>
    public sealed record RecommendationSeen(DateTime DropEndTime);
}
