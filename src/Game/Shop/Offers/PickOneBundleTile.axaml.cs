/*
 * Draws one team's bundle: name, discount or purchase mark, pack, contents and sample cards. Init
 * can be called again after each refresh and sets the frame and the enabled state anew.
 */
using Avalonia.Controls;
using Avalonia.Media;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>One team's bundle. The one that was bought has a frame in its colour.</summary>
public partial class PickOneBundleTile : Button
{
    public PickOneBundleTile() => InitializeComponent();

    protected override Type StyleKeyOverride => typeof(Button);

    public void Init(PickOneBundleTeamData team, PickOneBundleVisualConfig? look, bool canBuy)
    {
        var isPurchased = team.SpecialOffer?.Purchased == true;
        Classes.Set("FrameOn", isPurchased);
        IsEnabled = canBuy;
        Title.Text = PickOneBundleUtils.GetTeamName(team, look);
        // The name and the enabled state are already set, so a team without a look or an offer
        // still shows those.
        if (look == null || team.SpecialOffer is not { } offer) return;
        // Opacity keeps the badge's place in the layout, which IsVisible would give up.
        Badge.Opacity = canBuy || isPurchased ? 1 : 0;
        Offer.SetTerm(isPurchased ? "MarketMenu/Purchased" : "MarketMenu/MatchOffer/Discount", ("PARAM_VALUE", look.DiscountPercentage));
        (Background, BorderBrush, Light.Fill) = (new SolidColorBrush(look.BackgroundColor), new SolidColorBrush(look.MainColor), CardLook.Shine(look.MainColor));
        Pack.Source = RewardUtils.PacksEditionConfig.GetPackData(look.CardPackKey).PackOpeningMaterials?.RewardSprite.Image;
        Description.Text = OfferCurrencies.DescribeCards(offer);
        Currencies.Show(offer, iconSize: 72, RewardUtils.GetCurrencySprite);
        // With fewer than three samples the carousel isn't filled.
        if (SampleCards.Of(offer.Preview) is { Count: >= 3 } samples) Carousel.Init(samples);
    }
}
