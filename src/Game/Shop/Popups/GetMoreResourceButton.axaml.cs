/*
 * Draws one selectable offer of a popup: a picture with an amount, and a second pair for a bundle.
 * Init fills the button and makes it visible, so a button that gets no offer stays as its popup
 * left it.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>One of the offers from which the player chooses: an amount, or two together.</summary>
public partial class GetMoreResourceButton : RadioButton
{
    public GetMoreResourceButton() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(RadioButton);

    /// <param name="id">The name of the pack's picture.</param>
    public void Init(int count, string id, CurrencyType currency, int secondCount = 0, CurrencyType secondCurrency = CurrencyType.None)
    {
        // A picture registered under the pack's id wins; otherwise the pile is chosen by currency
        // and amount.
        Picture.Source = RewardUtils.RewardConfig.TryGetCurrencyPackSprite(id, out var sprite) ? sprite.Image : Paying.PileOf(currency, count);
        (Quantity.Icon, Quantity.Text) = (RewardUtils.GetCurrencySprite(currency), DataUtil.ToAmountText(count));
        SecondPicture.Source = RewardUtils.GetCurrencyStackOfferSprite(secondCurrency);
        (SecondQuantity.Icon, SecondQuantity.Text) = (RewardUtils.GetCurrencySprite(secondCurrency), DataUtil.ToAmountText(secondCount));
        // With the default None, the second amount is hidden.
        SecondQuantity.IsVisible = secondCurrency != CurrencyType.None;
        IsVisible = true;
    }
}
