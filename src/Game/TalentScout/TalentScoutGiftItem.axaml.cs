using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.TalentScout;

/// <summary>A row of the list of gifts: the card, and the button that shares it or the one who took it.</summary>
public partial class TalentScoutGiftItem : UserControl
{
    public TalentScoutGiftItem() => InitializeComponent();

    public SentGift? Gift { get; private set; }

    public void Init(SentGift gift)
    {
        Gift = gift;
        Holder.CreateCard(gift.Data.Card.ConvertToCardData());
        Footballer.Text = gift.Data.Card.Name;
        Receiver.Initialize(new(gift.Texture, gift.Data.ReceiverUsernameId ?? ""));
        Receiver.IsVisible = Arrived.IsVisible = gift.Data.Claimed;
        ShareAgain.IsVisible = !gift.Data.Claimed;
        ShowSharing();
    }

    public void ShowSharing()
    {
        ShareAgain.IsEnabled = Gift?.CanShareAgain == true;
        ShareAgain.Content = Terms.Get(ShareAgain.IsEnabled ? "TalentScout/TalentScout_GiftList/ShareAgain" : "TalentScout/TalentScout_GiftList/Shared");
    }
}
