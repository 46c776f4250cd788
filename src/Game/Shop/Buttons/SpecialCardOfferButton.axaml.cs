/*
 * Shows a card pack that is sold for a limited time, with its artwork, discount and a key for more
 * information. SetData stores the offer and StartTimer reads its end from there, so SetData has to
 * come first.
 */
using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>A pack that is sold only for a while: it stands in the light.</summary>
public partial class SpecialCardOfferButton : ShopBaseButton
{
    Action<CardPackShop>? _touchMoreInfo;

    public SpecialCardOfferButton()
    {
        InitializeComponent();
        MoreInfo.Click += (_, _) => _touchMoreInfo?.Invoke(Offer);
    }

    /// <summary>
    /// Null until the first SetData.
    /// </summary>
    public CardPackShop Offer { get; private set; } = null!;

    protected override Button CostVisual => Cost;

    public void SetData(CardPackShop offer, int index, Action<int> touchCallback, Action<CardPackShop>? touchMoreInfo, bool doIntro)
    {
        var (packs, key) = (RewardUtils.PacksEditionConfig, offer.PackContent.MachineName);
        (Offer, _touchMoreInfo, IsVisible) = (offer, touchMoreInfo, true);
        // The tile was made visible just before, because Disappear leaves it hidden when its
        // animation is over.
        Init(index, touchCallback, doIntro);
        SetPrice(Cost, offer.Currency, offer.Price);
        Title.Text = PackTexts.Title(key, offer.PackContent.Label);
        Holds.Text = PackTexts.Holds(offer);
        // A pack without a texture gets no picture, rather than keeping the one of the offer
        // before it.
        Pack.Source = packs.TryGetPackTexture(key, out var texture) ? texture.Image : null;
        OfferBackground.Source = packs.TryGetPackBackground(key, out var background) ? background.Image : null;
        (DiscountTag.IsVisible, Discount.Text) = (packs.TryGetLocalizedDiscountText(key, out var discount), discount);
        BestOfSeries.IsVisible = packs.IsBestOfSeries(key);
        // Without a callback the key would do nothing, so it is hidden.
        MoreInfo.IsVisible = touchMoreInfo != null;
    }

    public void StartTimer(Action onExpired)
    {
        Timer.Init(Offer.EndTime, onExpired);
        Timer.IsVisible = Offer.EndTime != null;
    }
}
