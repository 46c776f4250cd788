using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>The tiles of the shop's offers.</summary>
public partial class HomeView
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    /// <summary>Tells the offers on the tiles from any others.</summary>
    string? _shownOffers;

    SpecialOffer? OpenOffer => _shop.SpecialOffers.FirstOrDefault(special => !special.Purchased && IsAhead(special.EndTime));

    IEnumerable<CardPackShop> OpenPacks => _shop.SpecialOffersPackShop.Where(pack => IsAhead(pack.EndTime) && pack.PackContent.MachineName != ShopService.TutorialPack);

    /// <summary>What isn't known yet comes in when the shop has answered.</summary>
    void InitOfferWidgets()
    {
        _shownOffers = null;
        FillOfferWidgets();
        _bus.Subscribe<ShopGetLatestEvent>(_ => UpdateOfferWidgets()).AddTo(_subscriptions);
    }

    /// <summary>An offer's popup can outlive home, which then gets no new tiles.</summary>
    void UpdateOfferWidgets()
    {
        if (IsOpen && FillOfferWidgets()) ShowTiles();
    }

    /// <summary>False when the tiles show these offers already.</summary>
    bool FillOfferWidgets()
    {
        var hasTwoTeams = _shop.LatestPickOneBundleResponse?.Event.CanPurchaseOffer(_time.GetServerTime());
        var offers = $"{hasTwoTeams} {OpenOffer?.ID} {string.Join(' ', OpenPacks.Select(pack => (pack.PackContent.Id, pack.EndTime, pack.Preview != null)))}";
        if (offers == _shownOffers) return false;
        _shownOffers = offers;
        PickOneBundleWidget.Init(UpdateOfferWidgets);
        InitDailyDealsWidget();
        InitPackOfferWidgets();
        return true;
    }

    /// <summary>The two teams have its place while they run.</summary>
    void InitDailyDealsWidget()
    {
        DailyDealsWidget.IsActive = false;
        if (PickOneBundleWidget.IsActive || OpenOffer is not { } offer) return;
        DailyDealsWidget.IsActive = true;
        DailyDealsWidget.Init(offer, OnOfferBought, UpdateOfferWidgets);
    }

    void InitPackOfferWidgets()
    {
        foreach (var shown in LeftContainer.Children.OfType<HomePackSpecialOfferWidget>().ToList()) shown.Destroy();
        foreach (var pack in OpenPacks)
        {
            var widget = _instantiator.Instantiate<HomePackSpecialOfferWidget>();
            LeftContainer.Children.Insert(1, widget);
            widget.Init(pack, UpdateOfferWidgets);
        }
    }

    /// <summary>Its tile leaves, and the shop is asked for what follows.</summary>
    void OnOfferBought()
    {
        UpdateOfferWidgets();
        Detached.Run(() => _shop.GetLatest(forceUpdate: true));
    }

    bool IsAhead(DateTime? end) => !(end <= _time.GetServerTime());
}
