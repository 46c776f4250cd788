using Velmora.Game.Backend;
using Velmora.Game.Shop;

namespace Velmora.Game.Home;

/// <summary>No popup offers the packs for a set yet: the player is led to those of the shop.</summary>
public sealed class GetCardsPopup(ShopService shop)
{
    public sealed record GetCardsPopupInfo(
        List<CardPackShop> CardPackShopList, string? CountryCode, Action? OnCloseCallback, Action? OnPlayLeagueCallback, Action? OnOfferPreviewOpenCallback,
        Action? OnPurchaseSuccessCallback);

    public Task Show(GetCardsPopupInfo info)
    {
        info.OnCloseCallback?.Invoke();
        shop.OpenShop(ShopSections.CardPacks);
        return Task.CompletedTask;
    }
}
