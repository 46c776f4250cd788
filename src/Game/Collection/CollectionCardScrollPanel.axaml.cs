/*
 * Drives the strip under the board from the list last handed to Init, which sets the count, shows
 * or hides the arrows and fills the candidates. The arrows step whichever board is active at the
 * moment of the click, and a clicked candidate goes to the board service together with the list it
 * stands in.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>Under the board: how many cards could be placed somewhere, their list, and the arrows to the flowers that want them.</summary>
public partial class CollectionCardScrollPanel : UserControl
{
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly BarsService _bars = null!;

    IReadOnlyList<UserFootballer> _cards = [];

    public CollectionCardScrollPanel()
    {
        InitializeComponent();
        CardsToPlace.Click += (_, _) => Detached.Run(OpenPossibleCardPanel);
        PreviousCard.Click += (_, _) => _boards.ActiveBoard?.GoToSet(-1);
        NextCard.Click += (_, _) => _boards.ActiveBoard?.GoToSet(1);
        Candidates.Cards.CardClicked += card => Detached.Run(() => _boards.ForceOpenCardInspector(card, Candidates.Cards.CollectionList));
    }

    /// <summary>The list is open.</summary>
    public bool IsActive => Candidates.IsVisible;

    public void Init(IReadOnlyList<UserFootballer> cards)
    {
        _cards = cards;
        // Without cards both arrows disappear and the button is disabled, so a click can't open an
        // empty list.
        PreviousCard.IsVisible = NextCard.IsVisible = CardsToPlace.IsEnabled = cards.Count > 0;
        Count.SetTerm("CollectionBoard/CardsToPlace", ("PARAM_VALUE", cards.Count));
        Candidates.Refresh(cards);
    }

    Task OpenPossibleCardPanel()
    {
        // Turned off before the list opens; the callback handed to Open is what turns board and
        // tab bar on again.
        ShowBoardControls(false);
        return Candidates.Open(_cards, setNameTerm: null, () => ShowBoardControls(true));
    }

    void ShowBoardControls(bool isShown)
    {
        _boards.SetBoardInteractable(isShown);
        _bars.TabBarVisibility.Value = isShown;
    }
}
