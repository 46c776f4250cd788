using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>There is no album yet.</summary>
public sealed class CollectionsUtils
{
    /// <summary>Marks the sets that these new cards discover.</summary>
    public void CheckForDiscoveredSet(IReadOnlyList<CardData> cards, bool fromShop)
    {
    }
}
