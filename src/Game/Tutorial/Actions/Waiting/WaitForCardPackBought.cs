/*
 * Waits for the purchase message, and fails if it says that no pack was bought.
 */
using Velmora.Game.Shop;

namespace Velmora.Game.Tutorial;

public sealed class WaitForCardPackBought : WaitForDeed<FtueCardPackBoughtEvent>
{
    protected override void Hear(FtueCardPackBoughtEvent purchase)
    {
        if (purchase.IsCardPackBought) Complete();
        else Fail();
    }
}
