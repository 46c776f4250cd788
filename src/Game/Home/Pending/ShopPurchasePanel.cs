/*
 * Turns two shop events from the bus into one kind of deal popup. Init subscribes to both and
 * Dispose ends both through the shared bag, so before Init no offer opens. Show runs detached, and
 * the publisher doesn't wait for the view.
 */
using Avalonia.Controls;
using Velmora.Game.Framework;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>The shop's page has no purchase panel yet: home's offers open their deals, and nothing else is heard.</summary>
public sealed class ShopPurchasePanel : Panel, IDisposable
{
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly Bus _bus = null!;

    readonly Bag _subscriptions = new();

    public void Init()
    {
        _bus.Subscribe<ShopOpenSpecialOfferPopupEvent>(offer => Show(new() { SpecialOffer = offer.Data, OnSuccessCallback = offer.OnSuccessCallback })).AddTo(_subscriptions);
        // The copy keeps all that For filled in and changes only the card preview.
        _bus.Subscribe<ShopOpenSpecialOfferCardPopupEvent>(pack => Show(SquadBuildingDailyDealPopupInfo.For(pack.Data) with { ShowCardPreview = true })).AddTo(_subscriptions);
    }

    public void Dispose() => _subscriptions.Dispose();

    void Show(SquadBuildingDailyDealPopupInfo deal) => Detached.Run(() => _views.ShowViewAsync(EViewKey.SquadBuildingDailyDealPopup, deal));
}
