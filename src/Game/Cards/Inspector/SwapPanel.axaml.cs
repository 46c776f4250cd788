/*
 * Presents the swap that a CardSwap proposes, beside the button that leads to all other cards.
 * Show fills the texts and ranks the two buttons, and Recommend can change that rank later. The
 * rank is kept only in the buttons' style classes, which Recommended reads back.
 */
using Avalonia.Controls;
using Velmora.Game.App;

namespace Velmora.Game.Cards;

/// <summary>The swap that is proposed, and the way to all other cards.</summary>
public partial class SwapPanel : UserControl
{
    public SwapPanel() => InitializeComponent();

    /// <summary>The proposal, if it is one to recommend, else the way to all other cards.</summary>
    public Button Recommended => QuickSwap.Classes.Contains("primary") ? QuickSwap : SwapWith;

    public void Show(CardSwap swap, InspectedCards cards)
    {
        var proposition = swap.Proposition;
        Proposed.IsVisible = QuickSwap.IsVisible = proposition != null;
        SwapWith.IsEnabled = swap.IsAllowed;
        // Must follow the line that sets QuickSwap's visibility, because Recommend reads it.
        Recommend(true);
        SwapWithText.SetTerm(proposition != null ? "Popups/Card_Inspector/ChooseOther" : swap.IsFromCollection ? "Popups/Card_Inspector/SelectLeaving" : "Popups/Card_Inspector/SelectSwap");
        // A card sent off is never allowed a swap, so it has no proposition and its advice is
        // shown.
        Advice.IsVisible = swap.IsAtHalfTime || proposition == null;
        if (swap.IsSentOff) Advice.SetTerm("Popups/Card_Inspector/SentOff");
        else if (swap.IsAtHalfTime) Advice.SetTerm("SquadsMenu/SubsLeft", ("0", swap.SubstitutionsLeft));
        else Advice.SetTerm(swap.IsFromCollection ? "Popups/Card_Inspector/SwapIn_Desc" : "Popups/Card_Inspector/SwapOut_Desc");
        if (proposition == null)
        {
            Title.Text = swap.Inspected.FullName;
            return;
        }
        // Sorts the pair by direction: for a card from a list the proposition leaves, for one on
        // the pitch it comes on.
        var (leaving, coming) = swap.With(proposition);
        cards.Show(Proposed, proposition);
        Title.SetTerm("Popups/Card_Inspector/SwapWith", ("CARDNAME", leaving.FullName), ("PARAM_VALUE", coming.FullName));
        QuickSwapText.SetTerm("Popups/Card_Inspector/QuickSwap", ("PARAM_VALUE", coming.CardData.Player.ShownName));
    }

    /// <summary>Tells whether the eye and Enter shall go to the proposal.</summary>
    public void Recommend(bool isGood)
    {
        // A hidden proposal can't be the main button, so without one SwapWith leads even when
        // isGood is true.
        var isFirst = isGood && QuickSwap.IsVisible;
        foreach (var (button, isMain) in new[] { (QuickSwap, isFirst), (SwapWith, !isFirst) })
        {
            button.Classes.Set("primary", isMain);
            button.Classes.Set("secondary", !isMain);
        }
    }
}
