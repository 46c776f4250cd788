using Avalonia.Controls;

namespace Velmora.Game.Cards;

/// <summary>Shows a <see cref="FilterDropdownValue"/>: among all values, and above a list that is narrowed to it.</summary>
public partial class FilterLabel : UserControl
{
    public FilterLabel() => InitializeComponent();
}
