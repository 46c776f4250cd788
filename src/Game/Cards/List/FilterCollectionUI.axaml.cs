using Avalonia.Controls;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Cards;

/// <summary>The player has opened the order of a card list.</summary>
public readonly record struct SortButtonClickedAnalyticEvent;

/// <summary>The player has opened the filter of a card list.</summary>
public readonly record struct FilterButtonClickedAnalyticEvent;

/// <summary>The sheet over a card list on which the player chooses its order or its filter. Each choice shows in the list at once.</summary>
public partial class FilterCollectionUI : UserControl
{
    [Inject] readonly Bus _bus = null!;

    CollectionUI _collectionUI = null!;

    public FilterCollectionUI()
    {
        InitializeComponent();
        Ground.Tapped += (_, _) => Close();
        ShowCards.Click += (_, _) => Close();
        Reset.Click += (_, _) => Choose(filter => filter.Reset());
        FilterPanel.FilterSelected += (option, value) => Choose(filter => filter.Toggle(option, value));
        FilterPanel.FilterReset += option => Choose(filter => filter.Reset(option));
        SortPanel.SortCollection += sorting => _collectionUI.Sorting = sorting;
    }

    /// <summary>The sheet has opened (true) or closed.</summary>
    public event Action<bool>? Toggled;

    public void Init(CollectionUI collectionUI)
    {
        _collectionUI = collectionUI;
        collectionUI.SortClicked += OpenSort;
        collectionUI.FilterClicked += OpenFilter;
    }

    /// <summary>Narrows the list beyond the player's choice, from its next filtering on.</summary>
    public void SetFilterAdditive(Predicate<UserFootballer> filter) => _collectionUI.CardFilter.Additive = filter;

    public void FilterCollection() => _collectionUI.Change(_ => { });

    public void Close()
    {
        if (!IsVisible) return;
        IsVisible = false;
        Toggled?.Invoke(false);
        _collectionUI.FocusCards();
    }

    protected override void OnKeyDown(KeyEventArgs e)
    {
        base.OnKeyDown(e);
        if (e.Handled || e.Key != Key.Escape) return;
        e.Handled = true;
        Close();
    }

    void OpenSort()
    {
        SortPanel.Init(_collectionUI.Sorting);
        Open("CardList/Sort", isFilter: false);
        _bus.Publish(new SortButtonClickedAnalyticEvent());
    }

    void OpenFilter()
    {
        FilterPanel.Init(_collectionUI.FilterTexts, _collectionUI.AllCards);
        ShowChoice();
        Open("CardList/Filter", isFilter: true);
        _bus.Publish(new FilterButtonClickedAnalyticEvent());
    }

    void Open(string title, bool isFilter)
    {
        Title.SetTerm(title);
        SortPanel.IsVisible = !isFilter;
        FilterArea.IsVisible = Count.IsVisible = Reset.IsVisible = isFilter;
        IsVisible = true;
        ShowCards.Focus();
        Toggled?.Invoke(true);
    }

    void Choose(Action<CardFilter> change)
    {
        _collectionUI.Change(change);
        ShowChoice();
    }

    void ShowChoice()
    {
        FilterPanel.Show(_collectionUI.CardFilter);
        Count.SetTerm("CardList/Cards", ("PARAM_VALUE", _collectionUI.CollectionList.Count));
        Reset.IsEnabled = _collectionUI.CardFilter.Active.Any();
    }
}
