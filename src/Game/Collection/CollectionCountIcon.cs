using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>The badge that tells how many open sets a card fits, or that it lies in one.</summary>
public static class CollectionCountIcon
{
    /// <param name="onCard">On the card itself only what can still be done is worth a badge.</param>
    public static CardMark? For(CardData card, CollectionService collection, bool onCard)
    {
        if (!collection.IsCollectionEnabled) return null;
        var (isPlaced, count) = (card.CollectionSetId != null, collection.GetOpenSetIds(card).Count);
        if (isPlaced || count == 0) return onCard ? null : Find(isPlaced ? "PlacedInSetIcon" : "NoSetIcon");
        return Find(count == 1 ? "OneSetIcon" : "MultipleSetIcon") with { Count = count };
    }

    static CardMark Find(string key) => CardLook.Find<CardMark>(key)!;
}
