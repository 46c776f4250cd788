/*
 * Has the shop service open the shop at the section that the script names, and completes in the
 * same call.
 */
using Velmora.Game.Shop;

namespace Velmora.Game.Tutorial;

/// <summary>Doesn't wait for the shop.</summary>
public sealed class GoToShopState : BaseFtueAction
{
    [Inject] readonly ShopService _shop = null!;

    public required ShopSections ShopSection { get; init; }

    protected override void StartInternal()
    {
        _shop.OpenShop(ShopSection);
        Complete();
    }
}
