using Avalonia.Controls;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Shop;

/// <summary>The face of an offer at home: its picture, its name, its time, and a dot until it was looked at.</summary>
public partial class OfferTile : Button
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly PlayerManager _player = null!;

    public OfferTile() => InitializeComponent();

    public Control? Picture { get => Frame.Child; set => Frame.Child = value; }

    protected override Type StyleKeyOverride => typeof(Button);

    public void ShowNews(string offerId) => News.IsVisible = !_shop.AlreadySawOffer(offerId) && !_player.BaseFtueCompletedThisSession;

    public void MarkSeen(string offerId, DateTime? end)
    {
        if (!_shop.AlreadySawOffer(offerId)) _shop.AddOrUpdateSpecialOfferSeen(new(offerId, end));
        ShowNews(offerId);
    }
}
