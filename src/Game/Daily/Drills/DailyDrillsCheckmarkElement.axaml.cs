/*
 * Shows or hides a checkmark as its owner asks, keeping no state besides.
 */
using Avalonia.Controls;

namespace Velmora.Game.Daily;

public partial class DailyDrillsCheckmarkElement : UserControl
{
    public DailyDrillsCheckmarkElement() => InitializeComponent();

    public void ShowCheckmark(bool show) => Checkmark.IsVisible = show;
}
