/*
 * Tells for one card where it is placed or could be placed, and sends the player there. Show
 * stores the card with its open sets and derives the texts and buttons from them; the click and
 * the replacement methods later work on that stored card, so Show must come first. A card already
 * in a set is treated as placed, whatever other sets it fits. The panel doesn't open the board
 * itself but publishes an event, on which CollectionBoardService acts.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Collection;

/// <summary>In the inspector: the sets that the card fits or the one that holds it, and the way there.</summary>
public partial class CardInspectorCollectionPanelHandler : UserControl
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly Bus _bus = null!;

    UserFootballer _footballer = null!;
    List<int> _discoveredSetIds = [];

    public CardInspectorCollectionPanelHandler()
    {
        InitializeComponent();
        ToSet.Click += (_, _) => RightButtonClick();
    }

    /// <summary>Without it nothing can be said of any card.</summary>
    public bool HasAlbum => _collection.IsCollectionEnabled && _collection.GetBoards().Count > 0;

    int? PlacedIn => _footballer.CardData.CollectionSetId;

    public void Show(UserFootballer footballer)
    {
        _footballer = footballer;
        _discoveredSetIds = _collection.GetOpenSetIds(footballer.CardData);
        // Without a badge an empty list is shown, which replaces that of the card before.
        Badge.Show(CollectionCountIcon.For(footballer.CardData, _collection, onCard: false) is { } badge ? [badge] : []);
        ReplaceInSet.IsVisible = PlacedIn != null;
        ToSet.IsVisible = PlacedIn != null || _discoveredSetIds.Count > 0;
        ToSetText.SetTerm(PlacedIn != null ? "CollectionBoard/BTN/ViewSet" : "CollectionBoard/BTN/PlaceInSet");
        Advice.SetTerm(ToSet.IsVisible ? "CollectionBoard/StillPlays" : "CollectionBoard/FitsInNone_Description");
        Comment.Classes.Set("fits", ToSet.IsVisible);
        // The set is named when there is just one to name, the card's own coming first. Otherwise
        // the count decides: 3 open sets give "FitsMultiple" with 3, none gives "FitsInNone".
        if (PlacedIn is { } setId) ShowSet("CollectionBoard/InSet", setId);
        else if (_discoveredSetIds is [var only]) ShowSet("CollectionBoard/FitsIn", only);
        else Comment.SetTerm(ToSet.IsVisible ? "CollectionBoard/FitsMultiple" : "CollectionBoard/FitsInNone", ("PARAM_VALUE", _discoveredSetIds.Count));
    }

    /// <summary>Those that could take the card's place in its set.</summary>
    public List<UserFootballer> GetReplacements() => PlacedIn is { } setId ? _collection.GetPossibleFootballerForSetId(setId) : [];

    /// <summary>False when the card stays in its set.</summary>
    public async Task<bool> ReplaceCard(UserFootballer chosen) => PlacedIn is { } setId && await _collection.ReplaceCardToCollectionSet(setId, chosen, _footballer);

    /// <summary>
    /// A set that the album doesn't know leaves the name empty.
    /// </summary>
    void ShowSet(string term, int setId) => Comment.SetTerm(term, ("PARAM_VALUE", _collection.TryGetSetFromSetId(setId, out var set) ? Terms.Get(set.LocaKeyName) : ""));

    void RightButtonClick()
    {
        if (PlacedIn is { } setId) _bus.Publish(new OpenSpecificSetEvent(setId));
        else _bus.Publish(new StartSetScrollingEvent([.. _discoveredSetIds], _discoveredSetIds.Count, _footballer));
    }
}
