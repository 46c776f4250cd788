using Avalonia.Controls;

namespace Velmora.Game;

/// <summary>The place of all views on the game's stage. A view's <c>ZIndex</c> is the number of its layer.</summary>
public sealed class VelmoraViewRoot : Panel
{
    public IEnumerable<VelmoraBaseView> Views => Children.OfType<VelmoraBaseView>();
}
