using Avalonia.Controls;

namespace Velmora.Game.Framework;

/// <summary>The place of all views on the game's stage, at most one for each layer. A view is drawn in the order of its <c>ZIndex</c>, the number of its layer.</summary>
public sealed class VelmoraViewRoot : Panel
{
    public IEnumerable<VelmoraBaseView> Views => Children.OfType<VelmoraBaseView>();

    public VelmoraBaseView? Find(EViewKey key) => Views.FirstOrDefault(view => view.Key == key);

    public VelmoraBaseView? Find(EViewLayer layer) => Views.FirstOrDefault(view => view.Layer == layer);
}
