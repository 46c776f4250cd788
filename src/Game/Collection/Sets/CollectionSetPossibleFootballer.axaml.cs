using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Cards;

namespace Velmora.Game.Collection;

/// <summary>The cards that could be placed: in one set, or anywhere.</summary>
public partial class CollectionSetPossibleFootballer : UserControl, IDisposable
{
    Action? _onClose;

    public CollectionSetPossibleFootballer()
    {
        InitializeComponent();
        Cards.Display = new CardDisplay(ShowBoostedStat: true);
        CloseList.Click += (_, _) => Close();
    }

    public async Task Open(IReadOnlyList<UserFootballer> cards, string? setNameTerm, Action onClose)
    {
        (_onClose, IsVisible, SetTitle.IsVisible) = (onClose, true, setNameTerm != null);
        Count.Classes.Replace(setNameTerm != null ? ["heading", "muted"] : ["title"]);
        if (setNameTerm != null) SetName.SetTerm(setNameTerm);
        ShowCount(cards.Count);
        await Cards.Init(cards);
        // a list that has never been laid out can't take the keys
        UpdateLayout();
        Cards.FocusCards();
    }

    /// <summary>The cards may have changed while it is open.</summary>
    public void Refresh(IReadOnlyList<UserFootballer> cards)
    {
        if (!IsVisible) return;
        ShowCount(cards.Count);
        Cards.UpdateCardData(cards);
    }

    public void Close()
    {
        var onClose = _onClose;
        (_onClose, IsVisible) = (null, false);
        onClose?.Invoke();
    }

    public void Dispose() => Cards.Clear();

    void ShowCount(int count) => Count.SetTerm(SetTitle.IsVisible ? "CollectionBoard/CardsInSet" : "CollectionBoard/CardsToPlace", ("PARAM_VALUE", count));
}
