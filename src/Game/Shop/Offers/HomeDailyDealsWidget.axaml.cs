/*
 * Shows a special offer on the home screen and asks for its popup when pressed. Init has to run
 * before a press, since the handler reads the offer and the callback from the fields.
 */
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
    Action? _onBought;

    public HomeDailyDealsWidget()
    {
        InitializeComponent();
        DailyDeal.Click += (_, _) =>
        {
            // Stores the offer as seen together with its end, and puts out the dot before the
            // popup opens.
            DailyDeal.MarkSeen(_offer.ID, _offer.EndTime);
            _bus.Publish(new ShopOpenSpecialOfferPopupEvent(_offer, OnSuccessCallback: _onBought));
        };
    }

    public void Init(SpecialOffer offer, Action onBought, Action onEnded)
    {
        Init();
        (_offer, _onBought) = (offer, onBought);
        DailyDeal.Face.SetTitle("HomeMenu/Offer");
        DailyDeal.Timer.Init(offer.EndTime, onEnded);
        DailyDeal.ShowNews(offer.ID);
        // An offer without an entry in the config gets the default picture.
        Icon.Source = (_config.LocalizationData.GetValueOrDefault(offer.NameID)?.HomeIcon ?? RewardUtils.RewardConfig.DefaultSprite).Image;
    }
}
