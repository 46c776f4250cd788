using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>The place of all views on the game's stage, at most one for each layer. A view is drawn in the order of its <c>ZIndex</c>, the number of its layer.</summary>
public sealed class VelmoraViewRoot : Panel
{
    public IEnumerable<VelmoraBaseView> Views => Children.OfType<VelmoraBaseView>().Where(view => view.IsAlive());

    /// <summary>The tutorial asks this and for views dozens of times a frame, so neither makes garbage.</summary>
    public bool IsQuiet
    {
        get
        {
            foreach (var child in Children)
                if (child is VelmoraBaseView { IsOpen: true, IsQuiet: false } view && view.IsAlive())
                    return false;
            return true;
        }
    }

    public VelmoraBaseView? Find(EViewKey key)
    {
        foreach (var child in Children)
            if (child is VelmoraBaseView view && view.Key == key && view.IsAlive())
                return view;
        return null;
    }

    public VelmoraBaseView? Find(EViewLayer layer) => Views.FirstOrDefault(view => view.Layer == layer);
}
