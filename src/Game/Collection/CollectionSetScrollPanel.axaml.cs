using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Collection;

/// <summary>While the board leads through the sets that a card fits: the card, and how many of them the player has found.</summary>
public partial class CollectionSetScrollPanel : UserControl
{
    public CollectionSetScrollPanel() => InitializeComponent();

    public void Init(int discovered, int all, UserFootballer? waiting)
    {
        IsVisible = true;
        FitsIn.SetTerm("CollectionBoard/FitsMultiple", ("PARAM_VALUE", all));
        Discovered.SetTerm("CollectionBoard/Discovered", ("PARAM_VALUE", discovered));
        NotDiscovered.SetTerm("CollectionBoard/NotDiscovered", ("PARAM_VALUE", all - discovered));
        Advice.IsVisible = discovered > 0;
        Discovered.IsVisible = discovered > 0 && discovered < all;
        NotDiscovered.IsVisible = discovered < all;
        Waiting.IsVisible = waiting != null;
        if (waiting != null) Waiting.CreateCard(waiting).HideStaminaInjuryGauges();
    }

    public void Close()
    {
        IsVisible = false;
        Waiting.ReleaseCard();
    }
}
