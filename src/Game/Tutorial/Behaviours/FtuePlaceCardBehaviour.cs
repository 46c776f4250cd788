using Avalonia.Controls;
using Avalonia.VisualTree;
using Velmora.Game.Collection;

namespace Velmora.Game.Tutorial;

/// <summary>Stands in the panel of an open set, and points at the next card to place.</summary>
public sealed class FtuePlaceCardBehaviour : FtueButtonBehaviour
{
    protected override Control? FindTarget() => this.FindAncestorOfType<CollectionSetPanel>()?.FindPlaceButton();
}
