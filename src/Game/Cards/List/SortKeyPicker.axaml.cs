/*
 * Keeps one sort key and its direction in step with the radio buttons and the arrow. A press goes
 * through Pick, which stores and shows the choice by way of Init and then raises Picked; Init
 * called from outside raises nothing.
 */
using Avalonia.Controls;

namespace Velmora.Game.Cards;

/// <summary>One key of an order, and a button that turns it round.</summary>
public partial class SortKeyPicker : UserControl
{
    public SortKeyPicker()
    {
        InitializeComponent();
        foreach (RadioButton key in Keys.Children)
            key.Click += (_, _) => Pick((ECardSortingOption)key.Tag!, IsReverse);
        Direction.Click += (_, _) => Pick(Option, !IsReverse);
    }

    public event Action? Picked;

    public ECardSortingOption Option { get; private set; }
    public bool IsReverse { get; private set; }

    public void Init(ECardSortingOption option, bool isReverse)
    {
        (Option, IsReverse) = (option, isReverse);
        foreach (RadioButton key in Keys.Children) key.IsChecked = (ECardSortingOption)key.Tag! == option;
        Arrow.Classes.Set("reverse", isReverse);
    }

    void Pick(ECardSortingOption option, bool isReverse)
    {
        // State comes before the event, since SortPanel reads Option and IsReverse while it
        // handles Picked.
        Init(option, isReverse);
        Picked?.Invoke();
    }
}
