using Avalonia.Controls;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

public static class Shelving
{
    /// <summary>Gives the shelf one button for each ware, and fills them. Buttons that stand are used again.</summary>
    public static void SyncButtons<TWare, TButton>(this ISceneObjectInstantiator instantiator, Panel shelf, IReadOnlyList<TWare> wares, Action<TButton, TWare, int> fill)
        where TButton : Control, new()
    {
        while (shelf.Children.Count > wares.Count) shelf.Children[^1].Destroy();
        while (shelf.Children.Count < wares.Count) shelf.Children.Add(instantiator.Instantiate<TButton>());
        shelf.IsVisible = wares.Count > 0;
        foreach (var (index, ware) in wares.Index()) fill((TButton)shelf.Children[index], ware, index);
    }
}
