using Avalonia.Controls;

namespace Velmora.Game.Collection;

/// <summary>Above the board and above the list of all cards: the way from one to the other.</summary>
public partial class CollectionTabs : UserControl
{
    [Inject] readonly Bus _bus = null!;

    bool _isInCollection;

    public CollectionTabs()
    {
        InitializeComponent();
        GoToBoard.Click += (_, _) => Choose(list: false);
        AllCards.Click += (_, _) => Choose(list: true);
    }

    /// <param name="isInCollection">The list of all cards is shown.</param>
    public void Init(bool isInCollection, CrossBoardCollectionPanel boards)
    {
        _isInCollection = isInCollection;
        (isInCollection ? AllCards : GoToBoard).IsChecked = true;
        Boards.Click += (_, _) => boards.Open(isInCollection);
    }

    void Choose(bool list)
    {
        if (list == _isInCollection) return;
        _isInCollection = list;
        _bus.Publish(new ChangeCollectionStateEvent(list));
    }
}
