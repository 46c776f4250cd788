/*
 * Shows a limited card pack on the home screen and asks for its popup when pressed. Init has to
 * run before a press, which reads the stored offer.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Home;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Home's tile for a pack that is sold only for a while, with two of the cards that can be in it.</summary>
public partial class HomePackSpecialOfferWidget : HomeWidget
{
    /// <summary>
    /// Counted from each Init: a pack without an end that is shown at 10:00 server time runs to
    /// 22:00.
    /// </summary>
    static readonly TimeSpan TimeWithoutEnd = TimeSpan.FromHours(12);

    [Inject] readonly DateTimeUtil _time = null!;
    [Inject] readonly Bus _bus = null!;

    CardPackShop _offer = null!;

    public HomePackSpecialOfferWidget()
    {
        InitializeComponent();
        SpecialPack.Click += (_, _) =>
        {
            // Passes on the offer's own end, which may be null, and not the one made up for the
            // timer.
            SpecialPack.MarkSeen(_offer.PackContent.Id, _offer.EndTime);
            _bus.Publish(new ShopOpenSpecialOfferCardPopupEvent(_offer, FromHomeScreen: true));
        };
    }

    public void Init(CardPackShop offer, Action onEnded)
    {
        Init();
        _offer = offer;
        var key = offer.PackContent.MachineName;
        SpecialPack.Face.Title = PackTexts.Title(key, offer.PackContent.Label);
        SpecialPack.Timer.Init(offer.EndTime ?? _time.GetServerTime() + TimeWithoutEnd, onEnded);
        SpecialPack.ShowNews(offer.PackContent.Id);
        Pack.Source = RewardUtils.PacksEditionConfig.GetPackData(key).HomePackSprite?.Image;
        // Zip stops at the shorter side, so with one sample the second holder is left as it was.
        // Every child of Cards must be a CardHolderComponent, or the cast throws.
        foreach (var (holder, sample) in Cards.Children.Cast<CardHolderComponent>().Zip(SampleCards.Of(offer.Preview))) holder.CreateCard(sample.CardData).HideCollectionIcon();
    }
}
