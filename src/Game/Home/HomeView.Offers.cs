using Velmora.Game.App;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>The tiles of the shop's offers.</summary>
public partial class HomeView
{
    const string TutorialPack = "ftue_welcome_pack";

    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly DateTimeUtil _time = null!;

    /// <summary>What isn't known yet comes in when the shop has answered.</summary>
    async Task InitOfferWidgets()
    {
        DailyDealsWidget.IsActive = PickOneBundleWidget.IsActive = false;
        DailyDealsWidget.OnPurchaseSuccessEvent -= OnDailyDealsPurchaseSuccess;
        DailyDealsWidget.OnPurchaseSuccessEvent += OnDailyDealsPurchaseSuccess;
        var waits = _shop.IsUpdating && !_shop.HasSpecialOffers;
        if (waits) await _frames.Until(() => !_shop.IsUpdating, CloseCancellationToken);
        PickOneBundleWidget.Init();
        InitDailyDealsWidget();
        InitPackOfferWidgets();
        if (waits) ShowTiles();
    }

    /// <summary>The two teams have its place while they run.</summary>
    void InitDailyDealsWidget()
    {
        var offer = PickOneBundleWidget.IsActive ? null : _shop.SpecialOffers.FirstOrDefault(special => !special.Purchased && IsAhead(special.EndTime));
        DailyDealsWidget.IsActive = offer != null;
        if (offer != null) DailyDealsWidget.Init(offer);
    }

    void InitPackOfferWidgets()
    {
        foreach (var shown in LeftContainer.Children.OfType<HomePackSpecialOfferWidget>().ToList()) shown.Destroy();
        foreach (var pack in _shop.SpecialOffersPackShop.Where(pack => IsAhead(pack.EndTime) && pack.PackContent.MachineName != TutorialPack))
        {
            var widget = _instantiator.Instantiate<HomePackSpecialOfferWidget>();
            LeftContainer.Children.Insert(1, widget);
            widget.Init(pack);
        }
    }

    void OnDailyDealsPurchaseSuccess() => Detached.Run(async () =>
    {
        DailyDealsWidget.IsActive = false;
        await _shop.GetLatest(forceUpdate: true);
        if (!IsOpen) return;
        InitDailyDealsWidget();
        await DailyDealsWidget.PlayIn();
    });

    bool IsAhead(DateTime? end) => !(end < _time.GetServerTime());
}
