/*
 * Keeps the shop's wares in one ShopData and brings them up to date from the backend. GetLatest
 * lets one full Refresh run at a time; Refresh starts the wallet and the cards to sell on the side
 * and waits for UpdateBaseShop, which PartialUpdate also calls by itself. UpdateBaseShop fetches
 * the catalogue, hands its halves to the two Keep methods, then renews the previews and tells the
 * bus. Purchases work on the same data, so a refresh can replace a ware while a buyer still holds
 * the earlier copy. At log-out the whole ShopData is exchanged for a new one.
 */
using R3;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Holds what is for sale, and keeps it fresh. Lists are refilled in place; what can't be fetched stays as it was.</summary>
public sealed partial class ShopService : IDisposable
{
    /// <summary>
    /// Matched against a pack's MachineName, both after its purchase and on each refresh, to take
    /// it off the shelf.
    /// </summary>
    public const string TutorialPack = "ftue_welcome_pack";

    readonly QueryManager _queries;
    readonly PlayerManager _player;
    readonly RewardsService _rewards;
    readonly ShopOrders _orders;
    readonly IGameStateService _states;
    readonly IViewService _views;
    readonly ToastNotificationService _toasts;
    readonly ContentCatalogue _catalogue;
    readonly PreferenceStore _preferences;
    readonly DateTimeUtil _time;
    readonly Frames _frames;
    readonly Bus _bus;
    readonly IDisposable _subscription;

    /// <summary>
    /// With null as comparer, R3 tells subscribers of each assignment, even of an equal value.
    /// </summary>
    readonly ReactiveProperty<bool> _display = new(true, null);

    /// <summary>
    /// Not readonly, because Forget replaces it. Code that awaits must read the field again
    /// afterwards rather than hold on to the object or its lists.
    /// </summary>
    ShopData _data;

    public ShopService(
        QueryManager queries, PlayerManager player, RewardsService rewards, ShopOrders orders, IGameStateService states, IViewService views,
        ToastNotificationService toasts, ContentCatalogue catalogue, PreferenceStore preferences,
        DateTimeUtil time, Frames frames, Bus bus)
    {
        _queries = queries;
        _player = player;
        _rewards = rewards;
        _orders = orders;
        _states = states;
        _views = views;
        _toasts = toasts;
        _catalogue = catalogue;
        _preferences = preferences;
        _time = time;
        _frames = frames;
        _bus = bus;
        _data = new() { Seen = ReadSeen() };
        ShopCheats = new(preferences);
        _subscription = bus.Subscribe<LogOutEvent>(_ => Forget());
    }

    public IReadOnlyList<DailyDealsShop> DailyDeals => _data.DailyDeals;

    public IReadOnlyList<CurrencyPackShop> CurrencyPacks => _data.CurrencyPacks;

    public IReadOnlyList<BoosterPackShop> BoosterPacks => _data.BoosterPacks;

    public IReadOnlyList<SpecialOffer> SpecialOffers => _data.SpecialOffers;

    /// <summary>Packs that are sold only for a while.</summary>
    public IReadOnlyList<CardPackShop> SpecialOffersPackShop => _data.SpecialPacks;

    public LeaguePackShop? LeaguePackOffers { get => _data.LeaguePacks; set => _data.LeaguePacks = value; }

    public GetLatestPickOneBundleEventResponse? LatestPickOneBundleResponse => _data.TwoTeamOffer;

    /// <summary>The shop's tab has a dot while this is false; a change is told by <see cref="ShopDailyRewardStatusChangedEvent"/>.</summary>
    public bool IsFreeGemsClaimed => _data.IsFreeGemsClaimed;

    /// <summary>When the next free gems come.</summary>
    public DateTime? NextFreeCoinStartTime => _data.NextFreeGems;

    /// <summary>False during a full refresh: screens build when it turns true.</summary>
    public ReadOnlyReactiveProperty<bool> UpdateDisplayReactiveProperty => _display;

    /// <summary>
    /// Set before Refresh first awaits, so a second call to GetLatest already finds it true.
    /// </summary>
    public bool IsUpdating { get; private set; }

    /// <summary>A full refresh has brought packs and deals.</summary>
    public bool FirstLoadCompleted => _data.IsLoaded;

    public ShopCheats ShopCheats { get; }

    /// <summary>The full refresh. One runs at a time: who comes meanwhile waits for that one.</summary>
    /// <param name="token">Ends the wait, not the requests.</param>
    public async Task GetLatest(bool forceUpdate, CancellationToken token = default)
    {
        // Who waits here gets no refresh of his own, even with forceUpdate, and isn't told how the
        // other one ended. The event comes once for each refresh that returns true, after the
        // display has been turned on again.
        if (IsUpdating) await _frames.Until(() => !IsUpdating, token);
        else if ((forceUpdate || !FirstLoadCompleted) && await Refresh(token)) _bus.Publish(new ShopGetLatestEvent());
    }

    /// <summary>
    /// Five sections share one query, so asking for any of them renews them all. Neither IsUpdating
    /// nor the display changes here, so screens stay up.
    /// </summary>
    public Task PartialUpdate(ShopSections section) => section switch
    {
        ShopSections.DailyDeals or ShopSections.CardPacks or ShopSections.CoinsPack or ShopSections.SpecialOffers or ShopSections.WorldStageEvent => UpdateBaseShop(),
        ShopSections.SellCards => UpdateSellingCards(),
        _ => Task.CompletedTask,
    };

    /// <summary>Everything but the cards to sell.</summary>
    public async Task UpdateBaseShop()
    {
        // Taken before the requests go out and compared once both are back: an answer that belongs
        // to an earlier session is dropped before anything is written.
        var session = _queries.Session;
        // Both are sent before either is awaited, so they run side by side. Only the catalogue is
        // essential: without it nothing changes, while a failed bundle answer leaves the last
        // bundle in place.
        var (catalogue, twoTeamOffer) = (_queries.Send(new GetShopBaseQuery()), _queries.Send(new GetLatestPickOneBundleEventQuery()));
        if (await catalogue is not { Data: { } shop, Errors: [] })
        {
            TinyLog.Error("ShopService::UpdateBaseShop failed. Unable to retrieve shop data.");
            return;
        }
        var twoTeams = await twoTeamOffer;
        if (session != _queries.Session) return;
        if (twoTeams is { Data: not null, Errors: [] }) _data.TwoTeamOffer = twoTeams.Data;
        else TinyLog.Error("ShopService::GetLatestPickOneBundleEvent failed.");

        // A half that is null leaves its wares as they were. The special offers are taken only
        // together with ShopBase.
        if (shop.ShopBase != null) Keep(shop.ShopBase, shop.SpecialOffers);
        if (shop.DailyDealsContent != null) Keep(shop.DailyDealsContent);
        _orders.CatchUp();
        // Previews of new wares are awaited before the event, so that its listeners find the lists
        // filled and those requests finished.
        await UpdatePackPreviewAsync();
        _bus.Publish(new ShopDailyRewardStatusChangedEvent());
    }

    public void Dispose() => _subscription.Dispose();

    /// <summary>
    /// True means that nothing threw and the wait wasn't cancelled, not that new wares came:
    /// UpdateBaseShop logs a failed answer and returns normally.
    /// </summary>
    async Task<bool> Refresh(CancellationToken token)
    {
        IsUpdating = true;
        _display.Value = false;
        try
        {
            RefreshWallet(CurrencyType.None);
            // nobody waits for what he could sell
            Detached.Run(UpdateSellingCards);
            // A cancelled token ends only this wait. UpdateBaseShop runs on and may still fill the
            // lists after IsUpdating has gone back to false.
            await UpdateBaseShop().WaitAsync(token);
            // Once true it stays true, even if a later refresh brings empty lists. With packs but
            // 0 deals it remains false, so the next unforced GetLatest asks again.
            _data.IsLoaded |= _data.CardPacks.Count > 0 && _data.DailyDeals.Count > 0;
            return true;
        }
        catch (Exception failure)
        {
            if (failure is not OperationCanceledException) EngineLog.Exception(failure);
            return false;
        }
        finally
        {
            // Cleared before the display turns on, because subscribers run within that assignment
            // and may ask for IsUpdating.
            IsUpdating = false;
            _display.Value = true;
        }
    }

    /// <summary>
    /// Null isn't treated alike: missing currency packs, booster packs or league packs keep the old
    /// ones, while missing card packs, special packs or offers leave an empty shelf.
    /// </summary>
    void Keep(GetShopBaseResponse.Shop shop, List<SpecialOffer>? offers)
    {
        // This dictionary is replaced as a whole, unlike the lists, so a reference taken earlier
        // doesn't see the new packs.
        _data.CardPacks = FilterCardPacksAndSortByPrice(shop.CardPackShopList ?? []);
        if (shop.CurrencyPackShopList != null) Refill(_data.CurrencyPacks, shop.CurrencyPackShopList);
        if (shop.BoosterPackShopList != null) Refill(_data.BoosterPacks, shop.BoosterPackShopList);
        LeaguePackOffers = shop.LeaguePackOffers ?? LeaguePackOffers;
        (_data.FreeGems, _data.IsFreeGemsClaimed, _data.NextFreeGems) = (shop.FreeGemsCount, shop.FreeGemsClaimed, shop.NextFreeGemsStartTime);
        Refill(_data.SpecialPacks, shop.SpecialOffersPackShop ?? []);
        // Must follow the refill above, which would put the pack back if the server still lists
        // it.
        if (_player.GetFtueCompletionStatus()) TakeTutorialPackAway();
        Refill(_data.SpecialOffers, offers ?? []);
    }

    /// <summary>It is sold once.</summary>
    void TakeTutorialPackAway() => _data.SpecialPacks.RemoveAll(pack => pack.PackContent.MachineName == TutorialPack);

    void Keep(GetShopBaseResponse.DailyDeals deals)
    {
        Refill(_data.DailyDeals, deals.DealsList ?? []);
        // The footballer is worked out from CardData, so it has to be made again for each refilled
        // deal.
        foreach (var deal in _data.DailyDeals) deal.UserFootballer = CardsUtils.ParseSingleCardDataIntoFootballerData(deal.CardData, deal);
    }

    /// <summary>A pack that this version of the game can't draw isn't offered.</summary>
    static Dictionary<CurrencyType, List<CardPackShop>> FilterCardPacksAndSortByPrice(List<CardPackShop> packs) => packs
        .Where(pack => RewardUtils.PacksEditionConfig.PackDataKeyExist(pack.PackContent.MachineName))
        .GroupBy(pack => pack.Currency).ToDictionary(same => same.Key, same => same.OrderBy(pack => pack.Price).ToList());

    /// <summary>All previews are asked anew, but only those of new wares are waited for: the others show their last one meanwhile.</summary>
    Task UpdatePackPreviewAsync()
    {
        // A refill brings new objects, so each first takes over the last preview known under its
        // id. Of 5 wares with 3 known previews, the 2 others are awaited and the 3 are renewed in
        // the background.
        List<Task> awaited = [];
        foreach (var pack in LeaguePacks.Concat(Packs).ToList()) Renew(pack.Preview ??= _data.Previews.GetValueOrDefault(pack.PackContent.Id), () => FetchPreview(pack));
        foreach (var offer in AllOffers.ToList()) Renew(offer.Preview ??= _data.Previews.GetValueOrDefault(offer.ID), () => FetchPreview(offer));
        return Task.WhenAll(awaited);

        void Renew(GetPackPreview? last, Func<Task> fetch)
        {
            if (last == null) awaited.Add(fetch());
            else Detached.Run(fetch);
        }
    }

    /// <summary>Asks anew what can be in the pack.</summary>
    public async Task FetchPreview(CardPackShop pack) =>
        pack.Preview = await FetchPreview(new GetPackPreviewQuery(pack.PackContent.Id), pack.PackContent.Id, pack.PackContent.MachineName) ?? pack.Preview;

    public async Task FetchPreview(SpecialOffer offer) =>
        offer.Preview = await FetchPreview(new GetSpecialOfferPreviewQuery(offer.ID), offer.ID, $"{offer.Name} :: ID {offer.ID}") ?? offer.Preview;

    /// <summary>
    /// Null when no data came. The stored preview then stays, and both callers fall back on the one
    /// the ware already has.
    /// </summary>
    async Task<GetPackPreview?> FetchPreview(BackendQuery<GetPackPreview> query, string id, string name)
    {
        var preview = (await _queries.Send(query)).Data;
        if (preview == null) TinyLog.Error("Failed to get pack preview for league pack " + name);
        else _data.Previews[id] = preview;
        return preview;
    }

    /// <summary>
    /// Doesn't wait for the balance: the caller goes on while the old one may still be shown.
    /// </summary>
    void RefreshWallet(CurrencyType currency) => Detached.Run(() => _player.RefreshPlayerWallet(currencyType: currency));

    /// <summary>The next player of this run sees nothing of the last one's deals and cards.</summary>
    void Forget()
    {
        // One exchange drops the lists, the previews, the page cursor and the loaded mark
        // together.
        _data = new();
        _orders.Forget();
    }

    /// <summary>
    /// The list object stays the same, so those who hold it see the new content. The two arguments
    /// must be different lists, since Clear would empty both.
    /// </summary>
    static void Refill<T>(List<T> list, List<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
