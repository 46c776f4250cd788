using Avalonia.Controls;
using Avalonia.Input;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;

namespace Velmora.Game.Cards;

/// <summary>The list in which the player finds the other card of a swap. The one that he tries stands beside the inspected one.</summary>
public partial class SwapSelection : UserControl, IDisposable
{
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    /// <summary>None while the card's place in a set is at stake, not one in the team.</summary>
    CardSwap? _swap;
    InspectedCards _cards = null!;

    public SwapSelection()
    {
        InitializeComponent();
        Filters.Init(Collection);
        Filters.Toggled += _ => Changed?.Invoke();
        Collection.CardClicked += InstantiateCardFromCollection;
        Cancel.Click += (_, _) => OnCancelClicked();
        CloseSwap.Click += (_, _) => OnCloseSwapClicked();
    }

    /// <summary>It has come or gone, or wants another top bar.</summary>
    public event Action? Changed;

    public UserFootballer? Chosen { get; private set; }

    public bool WantsTeamStats => IsVisible && _swap != null && Chosen != null && !Filters.IsVisible;

    public async Task Open(CardSwap swap, InspectedCards cards, bool canClose)
    {
        (_swap, _cards) = (swap, cards);
        Question.SetTerm(swap.IsFromCollection ? "Popups/Card_Inspector/SelectLeaving" : "Popups/Card_Inspector/SelectSwap");
        Collection.Title = Terms.Get(swap.IsFromCollection ? "SquadsMenu/Title" : "SquadsMenu/Reserve");
        ConfirmSwap.Content = Terms.Get("Popups/Card_Inspector/ConfirmSwap");
        CloseSwap.IsVisible = canClose;
        cards.Show(InspectedCard, swap.Inspected);
        await Collection.InitFromPositionAndFootballer(swap.IsFromCollection, await swap.GetPositions(), swap.Inspected, swap.Excluded, swap.CountryCode);
        Appear();
    }

    /// <summary>For a card that lies in a set of the album.</summary>
    public async Task OpenForSet(UserFootballer inspected, IReadOnlyList<UserFootballer> replacements, InspectedCards cards)
    {
        (_swap, _cards) = (null, cards);
        Question.SetTerm("CollectionBoard/SelectReplacement");
        Collection.Title = Terms.Get("CollectionBoard/Replacements");
        ConfirmSwap.Content = Terms.Get("CollectionBoard/BTN/Replace");
        CloseSwap.IsVisible = true;
        cards.Show(InspectedCard, inspected);
        Collection.Display = new(ShowBoostedStat: true);
        Collection.CardFilter.Reset();
        await Collection.Init(replacements);
        Appear();
    }

    /// <summary>A second press on the chosen card goes on to the button, which the keys would have to walk a long way to.</summary>
    public void InstantiateCardFromCollection(UserFootballer footballer)
    {
        if (footballer.FootballerId == Chosen?.FootballerId)
        {
            ConfirmSwap.Focus(NavigationMethod.Tab);
            return;
        }
        _sounds.Post("AUE_UI_CARD_SELECTSUBPLAYER");
        _cards.Show(ChosenCard, footballer);
        Filters.Close();
        Choose(footballer);
        Detached.Run(() => new Animator(ChosenPlace, _frames).PlayAsync("arriving", Durations.Move));
        if (_swap is { } swap) Detached.Run(() => swap.UpdateStateBar(footballer));
    }

    /// <summary>Takes the choice back; without one it leaves the list.</summary>
    public void OnCancelClicked()
    {
        if (Chosen != null) Choose(null);
        else OnCloseSwapClicked();
    }

    public void OnCloseSwapClicked()
    {
        IsVisible = false;
        Choose(null);
    }

    public void Dispose() => Collection.Clear();

    void Appear()
    {
        IsVisible = true;
        Choose(null);
        // a list that has never been laid out can't take the keys
        UpdateLayout();
        Collection.FocusCards();
    }

    void Choose(UserFootballer? footballer)
    {
        if (Chosen != null && footballer == null && _swap != null) Detached.Run(_swap.ResetBarStatPreview);
        Chosen = footballer;
        ChosenPlace.IsVisible = ConfirmSwap.IsEnabled = footballer != null;
        Collection.Mark(footballer);
        Changed?.Invoke();
    }
}
