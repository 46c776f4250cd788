using Avalonia.Controls;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Shop;

/// <summary>All cards that can be sold, page by page as the player scrolls. It lies hidden in its screen, and covers it while it is shown.</summary>
public partial class SellAllCardPopup : UserControl
{
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly Bus _bus = null!;

    List<CardShop> _sellingCards = [];
    Action<CardShop>? _touchCardCallback;
    Action? _onCloseCallback;

    /// <summary>The list has ended, or a page didn't come.</summary>
    bool _noMoreCardToLoad;

    public SellAllCardPopup()
    {
        InitializeComponent();
        Close.Click += (_, _) => OnClose();
        Area.ScrollChanged += (_, _) => LoadMoreNearEnd();
    }

    public void Show(Action<CardShop> touchCardCallback, Action? onCloseCallback)
    {
        (_touchCardCallback, _onCloseCallback, _noMoreCardToLoad) = (touchCardCallback, onCloseCallback, false);
        _bus.Publish(new SellAllCardsPopupEvent(true));
        _shop.IsInAllCardsPopup = IsVisible = true;
        Area.Offset = default;
        ShowCards([.. _shop.SellingCards]);
    }

    public void Remove(string soldCardId)
    {
        if (IsVisible) ShowCards(_sellingCards.FindAll(card => card.ID != soldCardId));
    }

    /// <summary>After a sale the service holds the first page alone: the list is read again as far as it was, and stays where the player is.</summary>
    public Task Refresh() => IsVisible ? Load(_sellingCards.Count) : Task.CompletedTask;

    public void OnClose()
    {
        _bus.Publish(new SellAllCardsPopupEvent(false));
        _shop.IsInAllCardsPopup = false;
        _onCloseCallback?.Invoke();
        Hide();
    }

    public void Hide()
    {
        IsVisible = false;
        Cards.Clear();
    }

    void LoadMoreNearEnd()
    {
        var isNearEnd = Area.ScrollBarMaximum.Y - Area.Offset.Y < Area.Viewport.Height;
        if (IsVisible && isNearEnd && !_noMoreCardToLoad && !Loading.IsVisible) Detached.Run(() => Load(_sellingCards.Count + 1));
    }

    async Task Load(int atLeast)
    {
        Loading.IsVisible = true;
        try
        {
            var hasCome = (await _shop.GetSellingCard(atLeast)).Count == atLeast;
            _noMoreCardToLoad = !hasCome || _shop.IsSellCardListEndReached;
            if (IsVisible && (hasCome || _shop.IsSellCardListEndReached)) ShowCards([.. _shop.SellingCards]);
        }
        finally
        {
            Loading.IsVisible = false;
        }
    }

    void ShowCards(List<CardShop> cards)
    {
        _sellingCards = cards;
        Empty.IsVisible = cards.Count == 0;
        Cards.Show([.. cards.Index()], _instantiator.Instantiate<CardShopButton>, (CardShopButton button, (int Index, CardShop Card) cell) =>
            button.SetData(CardShopType.Sell, cell.Card, cell.Index, _ => _touchCardCallback?.Invoke(cell.Card), waitLoadDelay: false, doIntro: button.Data == null && Area.Offset.Y == 0));
    }
}
