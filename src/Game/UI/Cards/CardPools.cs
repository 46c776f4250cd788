using Velmora.Game.Framework;

namespace Velmora.Game.UI;

public static class CardPools
{
    /// <summary>A card to fill and to place. It belongs to the caller until <see cref="ICardComponent.ReleaseToPool"/>.</summary>
    /// <param name="cardType">One of <see cref="App.GameConstants.Cards"/>.</param>
    public static ICardComponent GetCardInstance(this VelmoraPoolingService pools, string cardType) => (ICardComponent)pools.GetPool(cardType).Get();
}
