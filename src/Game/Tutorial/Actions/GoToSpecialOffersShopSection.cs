/*
 * Scrolls the shop view to its special offers; if that view isn't found, the action still
 * completes.
 */
using Velmora.Game.Framework;
using Velmora.Game.Shop;

namespace Velmora.Game.Tutorial;

public sealed class GoToSpecialOffersShopSection : BaseFtueAction
{
    protected override void StartInternal()
    {
        if (Views.TryGetView<ShopView>(EViewKey.Shop, out var shop)) shop.ScrollToFTUESpecialOffers();
        Complete();
    }
}
