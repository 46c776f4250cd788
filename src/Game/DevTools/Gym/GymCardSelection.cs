/*
 * Holds one card's data together with the component that draws it, and reports presses on it.
 * SetCard and ReleaseCard change both together, so CardData is null exactly when the place has
 * been emptied or not yet filled.
 */
using Avalonia.Controls;
using Avalonia.Input;
using Avalonia.Media;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.DevTools;

/// <summary>The place of one generated card, which a press selects.</summary>
public sealed class GymCardSelection : Border
{
    readonly CardHolderComponent _holder = new();

    /// <summary>
    /// A Border without a background takes no pointer hits on its empty area; a transparent one
    /// does.
    /// </summary>
    public GymCardSelection() => (Child, Background) = (_holder, Brushes.Transparent);

    public event Action<GymCardSelection>? Clicked;

    public ICardComponent? Card => _holder.Card;

    public CardData? CardData { get; private set; }

    public void SetCard(CardData card, string cardType)
    {
        CardData = card;
        _holder.CreateCard(new UserFootballer { CardData = card, Stamina = 100 }, cardType, showCollectionIcon: true).HideStaminaInjuryGauges();
    }

    public void ReleaseCard()
    {
        CardData = null;
        _holder.ReleaseCard();
    }

    protected override void OnPointerPressed(PointerPressedEventArgs e)
    {
        base.OnPointerPressed(e);
        // An empty place stays silent, so listeners can count on CardData being set.
        if (CardData != null) Clicked?.Invoke(this);
    }
}
