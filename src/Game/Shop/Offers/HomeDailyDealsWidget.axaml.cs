using Velmora.Game.Backend;
using Velmora.Game.Home;
using Velmora.Game.Rewards;

namespace Velmora.Game.Shop;

/// <summary>Home's tile for one special offer.</summary>
public partial class HomeDailyDealsWidget : HomeWidget
{
    [Inject] readonly SpecialOfferConfig _config = null!;
    [Inject] readonly Bus _bus = null!;

    SpecialOffer _offer = null!;
    Action? _onGone;

    public HomeDailyDealsWidget()
    {
        InitializeComponent();
        DailyDeal.Click += (_, _) =>
        {
            DailyDeal.MarkSeen(_offer.ID, _offer.EndTime);
            _bus.Publish(new ShopOpenSpecialOfferPopupEvent(_offer, OnSuccessCallback: _onGone));
        };
    }

    /// <param name="onGone">Called when the offer has been bought, or has ended.</param>
    public void Init(SpecialOffer offer, Action onGone)
    {
        Init();
        (_offer, _onGone) = (offer, onGone);
        DailyDeal.Face.SetTitle("HomeMenu/Offer");
        DailyDeal.Timer.Init(offer.EndTime, onGone);
        DailyDeal.ShowNews(offer.ID);
        Icon.Source = (_config.LocalizationData.GetValueOrDefault(offer.NameID)?.HomeIcon ?? RewardUtils.RewardConfig.DefaultSprite).Image;
    }
}
