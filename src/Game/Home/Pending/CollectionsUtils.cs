using Velmora.Game.Backend;

namespace Velmora.Game.Home;

/// <summary>There is no album yet.</summary>
public sealed class CollectionsUtils
{
    /// <summary>The owned cards that could be placed in a set now.</summary>
    public IReadOnlyList<UserFootballer> GetAllCardsNotInASet() => [];

    /// <summary>Marks the sets that these new cards discover.</summary>
    public void CheckForDiscoveredSet(IReadOnlyList<CardData> cards, bool fromShop)
    {
    }
}
