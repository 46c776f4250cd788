/*
 * Fills one panel from either a special offer or a team's bundle. Each Init works out its own
 * title, pack key and texts, then hands them to the shared Show, which sets the showcase,
 * currencies and sample cards. The caller reads Title after Init, and calls Clear once the panel
 * is out of sight.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>What is in a special offer, or in one team's bundle: cards, currencies, and some of the cards that can be drawn.</summary>
public partial class DailyDealPanel : UserControl
{
    [Inject] readonly SpecialOfferConfig _config = null!;

    public DailyDealPanel() => InitializeComponent();

    public string Title { get; private set; } = "";

    public void Init(SpecialOffer offer)
    {
        var texts = _config.LocalizationData.GetValueOrDefault(offer.NameID);
        // An offer with no localization entry, or with an empty title in it, gets the general
        // offer title.
        Title = DataUtil.BreaklineToOneLinerText(Terms.Get(texts?.Title is { Length: > 0 } title ? title : "MarketMenu/Offer_Title"));
        Show(offer, $"CARD_PACK_{offer.Rarity}", Translate(texts?.Details), Translate(texts?.ExtraDetails), light: null);
    }

    public void Init(PickOneBundleTeamData team, SpecialOffer offer, PickOneBundleVisualConfig? look)
    {
        Title = Terms.Get(look?.TeamOfferTitleLoc is { Length: > 0 } title ? title : "MarketMenu/MatchOffer/Team_Title", ("PARAM_VALUE", PickOneBundleUtils.GetTeamName(team, look)));
        // Without a visual config the offer's NameID serves as pack key, there is no discount
        // badge, and the light falls back to the common glow.
        var packKey = look?.CardPackKey ?? offer.NameID;
        var discount = look == null ? null : Terms.Get("MarketMenu/MatchOffer/Discount", ("PARAM_VALUE", look.DiscountPercentage));
        Show(offer, packKey, Terms.Get("MarketMenu/MatchOffer/OnlyOne"), discount, look?.MainColor);
    }

    public void Clear()
    {
        IsVisible = false;
        Showcase.Clear();
        Samples.Show([]);
    }

    static string? Translate(string? term) => string.IsNullOrEmpty(term) ? null : Terms.Get(term);

    void Show(SpecialOffer offer, string packKey, string? details, string? extra, Color? light)
    {
        var samples = SampleCards.Of(offer.Preview);
        IsVisible = true;
        Showcase.Show(packKey, samples);
        // Set on every show, because the panel is reused and a team's colour would otherwise stay
        // for the next offer.
        Showcase.Light.Fill = light is { } color ? CardLook.Shine(color) : CardLook.Find<IBrush>("Glow");
        Cards.Text = OfferCurrencies.DescribeCards(offer);
        (Details.Text, Details.IsVisible) = (details, details != null);
        (Extra.Text, Badge.IsVisible) = (extra, extra != null);
        Currencies.Show(offer, iconSize: 132, RewardUtils.GetCurrencyStackOfferSprite);
        Samples.Show(samples);
        SamplesTitle.IsVisible = samples.Count > 0;
    }
}
