using Avalonia.Controls;
using R3;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Above the board and above the list of all cards: the way from one to the other.</summary>
public partial class CollectionTabs : UserControl, IInjected, IDisposable
{
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Bus _bus = null!;

    IDisposable? _subscription;
    bool _isInCollection;

    public CollectionTabs()
    {
        InitializeComponent();
        GoToBoard.Click += (_, _) => Choose(list: false);
        AllCards.Click += (_, _) => Choose(list: true);
    }

    /// <summary>When the player leaves, the top bar is back in their place before the next screen has come.</summary>
    public void OnInjected() => _subscription = _bars.TopBarVisibility.Subscribe(isTaken => Opacity = isTaken ? 0 : 1);

    public void Dispose() => _subscription?.Dispose();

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
