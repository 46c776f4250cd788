/*
 * Fills the shared ware tile for an amount of currency, which is priced in gems whatever the pack
 * brings.
 */
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>An amount of coins, gems or stage tokens.</summary>
public sealed class CurrencyPackButton : WareButton
{
    /// <summary>The pack's picture, which its popup shows too.</summary>
    public IImage? Texture => Picture.Source;

    public void SetData(CurrencyPackShop pack, int index, Action<int> touchCallback)
    {
        Init(index, touchCallback, doIntro: false);
        SetPrice(Cost, CurrencyType.GEMS, pack.Price);
        Title.Text = DataUtil.ToAmountText(pack.Count);
        Holds.SetTerm($"MarketMenu/GetMore/Currency_{pack.CurrencyType}");
        // A sprite under the pack's own name wins; otherwise the pile is picked by currency and
        // count.
        Picture.Source = RewardUtils.RewardConfig.TryGetCurrencyPackSprite(pack.Name, out var sprite) ? sprite.Image : Paying.PileOf(pack.CurrencyType, pack.Count);
        // Each class is set or cleared on every fill, so a reused tile loses the look of its last
        // currency.
        Classes.Set("coins", pack.CurrencyType == CurrencyType.COINS);
        Classes.Set("gems", pack.CurrencyType == CurrencyType.GEMS);
        Classes.Set("tokens", pack.CurrencyType == CurrencyType.WORLD_STAGE_CURRENCY);
    }
}
