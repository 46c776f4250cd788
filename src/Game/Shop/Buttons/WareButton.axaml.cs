using Avalonia.Controls;

namespace Velmora.Game.Shop;

/// <summary>The layout that packs of cards, currencies and boosters share: picture, name, what it holds, price.</summary>
public partial class WareButton : ShopBaseButton
{
    public WareButton() => InitializeComponent();

    protected override Button CostVisual => Cost;
}
