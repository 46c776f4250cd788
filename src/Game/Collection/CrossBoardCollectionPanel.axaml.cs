/*
 * Offers each board from CollectionService as a button, next to a fixed button for the list of all
 * cards. Open notes whether that list lies beneath, rebuilds the buttons and shows the panel; a
 * click runs Choose, which closes it and publishes ChangeCollectionStateEvent unless the choice is
 * already on screen. Show keeps the tab bar and the board's interactivity opposite to the panel's
 * visibility, so open and close through it.
 */
using Avalonia.Controls;
using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Lists the boards of the album, and the list of all cards with them.</summary>
public partial class CrossBoardCollectionPanel : UserControl
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly BarsService _bars = null!;
    [Inject] readonly Bus _bus = null!;

    bool _isInCollection;

    public CrossBoardCollectionPanel()
    {
        InitializeComponent();
        CardList.Click += (_, _) => Choose(list: true, isShown: _isInCollection);
        CloseBoards.Click += (_, _) => Show(false);
    }

    /// <param name="isInCollection">It opens over the list of all cards.</param>
    public void Open(bool isInCollection)
    {
        _isInCollection = isInCollection;
        Elements.Children.Clear();
        Elements.Children.AddRange(_collection.GetBoards().Select(CreateElement));
        Show(true);
    }

    Button CreateElement(Map board)
    {
        var isActive = board.Name == _boards.LastSelectedBoardName;
        var row = new RowContent { Icon = Icon(MaterialIconKind.HexagonMultiple), Header = Terms.Get(board.LocaKeyName) };
        if (isActive) row.Content = new PathIcon { Data = Icon(MaterialIconKind.CheckBold) };
        var button = new Button { Classes = { "row" }, Content = row, HorizontalAlignment = Avalonia.Layout.HorizontalAlignment.Stretch };
        // Over the list of all cards the ticked board is not what the player sees, so its click
        // must publish the event as well; without the list it merely closes the panel.
        button.Click += (_, _) => Choose(list: false, isShown: isActive && !_isInCollection);
        return button;

        static Avalonia.Media.Geometry Icon(MaterialIconKind kind) => new IconExtension(kind).ProvideValue();
    }

    void Choose(bool list, bool isShown)
    {
        Show(false);
        if (!isShown) _bus.Publish(new ChangeCollectionStateEvent(list));
    }

    void Show(bool isOpen)
    {
        (IsVisible, _bars.TabBarVisibility.Value) = (isOpen, !isOpen);
        _boards.SetBoardInteractable(!isOpen);
    }
}
