/*
 * Splits a CardSorting over two pickers and puts it together again. Init fills both silently; a
 * press in either one makes Tell send a whole new CardSorting, with the other picker's key
 * unchanged.
 */
using Avalonia.Controls;

namespace Velmora.Game.Cards;

/// <summary>The two keys of a card list's order, each with its direction.</summary>
public partial class SortPanel : UserControl
{
    public SortPanel()
    {
        InitializeComponent();
        Primary.Picked += Tell;
        Secondary.Picked += Tell;
    }

    public event Action<CardSorting>? SortCollection;

    public void Init(CardSorting sorting)
    {
        Primary.Init(sorting.Primary, sorting.IsPrimaryReverse);
        Secondary.Init(sorting.Secondary, sorting.IsSecondaryReverse);
    }

    void Tell() => SortCollection?.Invoke(new(Primary.Option, Primary.IsReverse, Secondary.Option, Secondary.IsReverse));
}
