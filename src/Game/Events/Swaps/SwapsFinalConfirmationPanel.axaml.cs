/*
 * Lays out the cards that a swap will take and, on confirmation, asks the service to complete it.
 * Init must come first, as it sets the swap that the confirm button uses. Two events tell the
 * owner how the player answered; neither carries a result.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Events;

/// <summary>The last look at the cards that will leave, and at what comes for them.</summary>
public partial class SwapsFinalConfirmationPanel : UserControl
{
    const int MostColumns = 5;
    const double RowWidth = 1150, WidestCard = 340, CardRatio = 680 / 480.0;

    [Inject] readonly SwapsService _swaps = null!;
    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;

    ScheduledSwap _currentSwap = null!;

    public SwapsFinalConfirmationPanel()
    {
        InitializeComponent();
        ConfirmSwap.Click += (_, _) => Detached.Run(OnConfirmBtnClicked);
        Cancel.Click += (_, _) => OnCancelSwapBtnClicked?.Invoke();
    }

    /// <summary>The server has answered, whether it said yes or no.</summary>
    public event Action? OnConfirmSwapBtnClicked;

    public event Action? OnCancelSwapBtnClicked;

    /// <summary>
    /// The disabled Cancel button is itself the flag, so disabling it for another reason would also
    /// block confirming.
    /// </summary>
    public bool IsConfirming => !Cancel.IsEnabled;

    public void Init(ScheduledSwap swap)
    {
        _currentSwap = swap;
        Title.SetTerm(swap.TitleTerm);
        Reward.Init(swap, _swaps.CurrentSpecificPlayerCardData);
        SetupCards(_swaps.GetCardsFromSpecificSwaps(swap.Id));
    }

    public void ReleaseCards()
    {
        foreach (var holder in Cards.Children.ToList()) holder.Destroy();
    }

    void SetupCards(List<CardData> cards)
    {
        ReleaseCards();
        var rows = Math.Ceiling(cards.Count / (double)MostColumns);
        // Cards are spread evenly over the rows: 6 cards need 2 rows, so 3 columns rather than 5
        // and 1. No cards would mean dividing by 0 rows, hence the fixed 1.
        Cards.Columns = cards.Count == 0 ? 1 : (int)Math.Ceiling(cards.Count / rows);
        // With 4 columns a card is 287.5 wide; with 3 the limit of 340 applies.
        var width = Math.Min(WidestCard, RowWidth / Cards.Columns);
        foreach (var card in cards)
        {
            var holder = _instantiator.Instantiate<CardHolderComponent>();
            (holder.Width, holder.Height) = (width, width * CardRatio);
            Cards.Children.Add(holder);
            holder.CreateCard(card);
        }
    }

    async Task OnConfirmBtnClicked()
    {
        if (IsConfirming) return;
        Cancel.IsEnabled = false;
        try
        {
            await ConfirmSwap.WhileBusy(() => _swaps.CompleteCurrentSwap(_currentSwap));
        }
        finally
        {
            Cancel.IsEnabled = true;
        }
        OnConfirmSwapBtnClicked?.Invoke();
    }
}
