using Avalonia.Controls;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>A card of a list. It can be pressed.</summary>
public sealed class CardCell : Button
{
    public CardCell(ICardComponent card)
    {
        Card = card;
        Content = card.SceneObject;
    }

    public ICardComponent Card { get; }

    protected override Type StyleKeyOverride => typeof(Button);
}
