using Avalonia.Controls;

namespace Velmora.Game.Shop;

/// <summary>The foot of a <see cref="ShopBasePopup"/>: its price and the way back, and after the purchase the way on.</summary>
public partial class ShopPopupButtons : UserControl
{
    public ShopPopupButtons() => InitializeComponent();
}
