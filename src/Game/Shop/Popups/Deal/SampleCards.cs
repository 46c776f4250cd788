/*
 * Turns a pack preview into footballers and lays them out as display-only cards of a fixed size.
 * Panels call Of once and pass the list to Show, which replaces whatever was there; an empty list
 * just clears it.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Shop;

/// <summary>Some of the cards that a pack can hold, side by side.</summary>
public sealed class SampleCards : WrapPanel
{
    const double CardWidth = 200, CardHeight = 284;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    public SampleCards() => (ItemSpacing, LineSpacing, ItemsAlignment) = (16, 24, WrapPanelItemsAlignment.Center);

    /// <summary>
    /// A missing preview gives an empty list, so callers needn't check for null.
    /// </summary>
    public static List<UserFootballer> Of(GetPackPreview? preview) => [.. preview?.Cards.Select(card => CardsUtils.ParseSingleCardDataIntoFootballerData(card)) ?? []];

    public void Show(IEnumerable<UserFootballer> samples)
    {
        // Loops over a copy, so that Destroy may take a child out of Children meanwhile.
        foreach (var shown in Children.ToList()) shown.Destroy();
        foreach (var sample in samples)
        {
            var holder = _instantiator.Instantiate<CardHolderComponent>();
            (holder.Width, holder.Height) = (CardWidth, CardHeight);
            Children.Add(holder);
            var card = holder.CreateCard(sample.CardData);
            card.HideCollectionIcon();
            card.EnableCardBehaviors(false);
        }
    }
}
