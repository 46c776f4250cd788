using Avalonia.Controls;

namespace Velmora.Game.Squad;

/// <summary>A trait's sign on its plate: gold while the trait is active.</summary>
public partial class TraitBadge : UserControl
{
    public TraitBadge() => InitializeComponent();

    public void Show(TraitConfig trait, bool isActive = true, bool isLarge = false)
    {
        Sign.Data = isLarge ? trait.Icon : trait.SmallIcon;
        Classes.Set("dormant", !isActive);
    }
}
