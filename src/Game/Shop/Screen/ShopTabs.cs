using Avalonia;
using Avalonia.Controls;

namespace Velmora.Game.Shop;

/// <summary>A row of tabs in which each is as wide as its word needs, and all share what is left: so the longest word stays as large as the others.</summary>
public sealed class ShopTabs : StackPanel
{
    protected override Size ArrangeOverride(Size size)
    {
        var shown = Children.Where(tab => tab.IsVisible).ToList();
        var (left, spare) = (0.0, (size.Width - shown.Sum(tab => tab.DesiredSize.Width)) / shown.Count);
        foreach (var tab in shown)
        {
            tab.Arrange(new(left, 0, tab.DesiredSize.Width + spare, size.Height));
            left += tab.DesiredSize.Width + spare;
        }
        return size;
    }
}
