using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Events;

/// <summary>A slot for each card that a swap takes. A long row follows the card that was placed last.</summary>
public partial class SwapsMainPanelSlots : UserControl
{
    const int SLOT_INDEX_TO_START_SNAPPING = 3;

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    SwapDataConfig _swap = null!;

    public SwapsMainPanelSlots() => InitializeComponent();

    public event Action<SwapsSlotCardSelected>? CardClicked;

    public int FilledCount => Slots.Count(slot => slot.SlotIsFilled);

    public bool AllSlotsFulfilled => Slots.TrueForAll(slot => slot.SlotIsFilled);

    List<SwapsCardSlot> Slots => [.. Row.Children.Cast<SwapsCardSlot>()];

    public void Init(SwapDataConfig swap)
    {
        _swap = swap;
        ClearSlots();
        foreach (var id in Enumerable.Range(0, swap.Swap.NumberOfCards))
        {
            var slot = _instantiator.Instantiate<SwapsCardSlot>();
            slot.CardButton.Click += (_, _) =>
            {
                if (slot.CurrentCard is { } card && !Area.IsGliding) CardClicked?.Invoke(new(card, id));
            };
            Row.Children.Add(slot);
        }
        Area.ScrollToHome();
    }

    /// <summary>Makes the slots hold just these cards. Those that are there already stay where they are.</summary>
    public void Show(List<CardData> placed)
    {
        foreach (var slot in Slots.Where(slot => slot.SlotIsFilled && !placed.Exists(card => card.UserCardId == slot.UserCardId)))
        {
            slot.RemoveCard();
            SnapTo(0);
        }
        foreach (var card in placed.Where(card => !Slots.Exists(slot => slot.UserCardId == card.UserCardId)))
            Slots.Find(slot => !slot.SlotIsFilled)?.AddCard(card, _swap);
    }

    /// <summary>Into the first empty slot, before the server has said yes.</summary>
    public void AddToSlot(CardData card)
    {
        var id = Slots.FindIndex(slot => !slot.SlotIsFilled);
        Slots[id].AddCard(card, _swap);
        Slots[id].PlayAdded();
        if (id >= SLOT_INDEX_TO_START_SNAPPING) SnapTo(id);
    }

    public void ClearSlots()
    {
        foreach (var slot in Slots) slot.Destroy();
    }

    void SnapTo(int id) => Detached.Run(() => Area.SetFocus(id, Durations.Move));
}
