/*
 * Shows a special offer of cards and currencies with its price. SetData keeps the end time that
 * StartTimer hands to the timer, so it has to come first.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Cards and currencies together, once and for a while.</summary>
public partial class SpecialOfferButton : ShopBaseButton
{
    const double CurrencySize = 56;

    /// <summary>
    /// Null means that the offer has no end, and the timer stays hidden.
    /// </summary>
    DateTime? _endTime;

    public SpecialOfferButton() => InitializeComponent();

    protected override Button CostVisual => Cost;

    public void SetData(SpecialOfferConfig config, SpecialOffer offer, int index, Action<int> touchCallback, bool doIntro)
    {
        (_endTime, IsVisible) = (offer.EndTime, true);
        Init(index, touchCallback, doIntro);
        SetPrice(Cost, DataUtil.CurrencyFilterToCurrencyType(offer.Currency), offer.Price);
        // An offer that the config doesn't know shows the name that came with it.
        Title.Text = config.LocalizationData.TryGetValue(offer.NameID, out var texts) ? Terms.Get(texts.Title) : offer.Name;
        Cards.Text = OfferCurrencies.DescribeCards(offer);
        Currencies.Show(offer, CurrencySize, RewardUtils.GetCurrencySprite);
        // Reads the text set above: an offer with nothing to say about cards gets no pack picture.
        Pack.Source = Cards.Text != "" && RewardUtils.PacksEditionConfig.TryGetPackTexture("CARD_PACK_" + offer.Rarity, out var texture) ? texture.Image : null;
    }

    public void StartTimer(Action onExpired)
    {
        Timer.Init(_endTime, onExpired);
        Timer.IsVisible = _endTime != null;
    }
}
