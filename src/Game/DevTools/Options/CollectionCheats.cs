/*
 * Offers two actions for the collection: the debug mode goes to the board's service, the toggle of
 * the discovered board to the collection's.
 */
using System.ComponentModel;
using Velmora.Game.Collection;

namespace Velmora.Game.DevTools;

public sealed class CollectionCheats(CollectionBoardService board, CollectionService collection)
{
    [Category("Collection")]
    public void ActivateDebugMode() => board.ActivateDebugMode();

    [Category("Collection")]
    public void ToggleBoardDiscovered() => collection.ToggleBoardDiscovered();
}
