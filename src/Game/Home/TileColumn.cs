using Avalonia;
using Avalonia.Controls;

namespace Velmora.Game.Home;

/// <summary>A column of home's tiles that leaves the cards free: three hang from the top, the next two stand beside the play button, and only more than five reach between.</summary>
public sealed class TileColumn : Panel
{
    const int AboveCards = 3, BelowCards = 2;

    protected override Size ArrangeOverride(Size finalSize)
    {
        List<Control> tiles = [.. Children.Where(tile => tile.IsVisible)];
        var hanging = Math.Max(AboveCards, tiles.Count - BelowCards);
        Stack(tiles.Take(hanging), 0, finalSize.Width);
        Stack(tiles.Skip(hanging), finalSize.Height - tiles.Skip(hanging).Sum(tile => tile.DesiredSize.Height), finalSize.Width);
        return finalSize;
    }

    static void Stack(IEnumerable<Control> tiles, double top, double width)
    {
        foreach (var tile in tiles)
        {
            tile.Arrange(new Rect(0, top, width, tile.DesiredSize.Height));
            top += tile.DesiredSize.Height;
        }
    }
}
