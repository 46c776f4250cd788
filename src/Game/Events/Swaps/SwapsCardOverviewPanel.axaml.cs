/*
 * Shows one placed card with the requirements it counts towards, and reports over the bus whether
 * it should leave its slot. Both buttons end in Leave, which publishes the answer; the swap itself
 * is not changed here.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Events;

/// <summary>A placed card up close, with what it counts towards and the way to take it back.</summary>
public partial class SwapsCardOverviewPanel : UserControl
{
    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly Bus _bus = null!;

    public SwapsCardOverviewPanel()
    {
        InitializeComponent();
        // The id is read before Leave runs, so releasing the card there can't lose it.
        Remove.Click += (_, _) => Leave(Holder.Card?.CardData?.UserCardId);
        Close.Click += (_, _) => Leave(null);
    }

    public void Init(CardData card, int slotId)
    {
        Frame.Header = Terms.Get("Swaps/Slot_Title", ("PARAM_VALUE", slotId + 1));
        Holder.CreateCard(card).SetData(card, showCollectionIcon: true, showXpIcon: false);
        Breakdown.SetupRequirements(_swaps.GetUserFootballerFromPlacedCards(card));
        Breakdown.IsVisible = Breakdown.Children.Count > 0;
    }

    void Leave(string? removedId)
    {
        Holder.ReleaseCard();
        _bus.Publish(new SwapsSlotCardRemoved(removedId ?? ""));
    }
}
