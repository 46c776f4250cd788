using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.UI;

/// <summary>A place in a list, a pack or a set that holds one card of the pool, or none.</summary>
public sealed class CardHolderComponent : Decorator, IPoolable
{
    [Inject] readonly VelmoraPoolingService _cards = null!;

    ISceneObjectPool? _pool;

    public ICardComponent? Card { get; private set; }

    /// <summary>Shows the footballer's card in the place of the one before.</summary>
    public ICardComponent CreateCard(UserFootballer footballer, string cardType = GameConstants.Cards.LITE_CARD, bool showCollectionIcon = false)
    {
        var card = TakeCard(cardType);
        card.SetData(footballer, showCollectionIcon);
        return card;
    }

    /// <summary>Shows a card that nobody owns in the place of the one before.</summary>
    public ICardComponent CreateCard(CardData cardData, string cardType = GameConstants.Cards.LITE_CARD, bool usePlayerRealPosition = false)
    {
        var card = TakeCard(cardType);
        card.SetData(cardData, usePlayerRealPosition, showCollectionIcon: true);
        return card;
    }

    public void ReleaseCard()
    {
        Card?.ReleaseToPool();
        Card = null;
    }

    public void ReleaseToPool()
    {
        ReleaseCard();
        _pool?.Release(this);
    }

    void IPoolable.SetPool(ISceneObjectPool pool) => _pool = pool;

    void IPoolable.OnReleaseToPool() => ReleaseCard();

    ICardComponent TakeCard(string cardType)
    {
        ReleaseCard();
        Card = _cards!.GetCardInstance(cardType);
        Child = Card.SceneObject;
        return Card;
    }
}
