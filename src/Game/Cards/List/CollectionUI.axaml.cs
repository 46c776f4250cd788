using Avalonia;
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.Leagues;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Cards;

/// <summary>
/// A list of the player's cards with its order and its filter, which <see cref="FilterCollectionUI"/> lets the player change.
/// The screen around it gives the cards and hears which one was pressed.
/// </summary>
public partial class CollectionUI : UserControl
{
    public static readonly StyledProperty<string?> TitleProperty = AvaloniaProperty.Register<CollectionUI, string?>(nameof(Title));

    [Inject] readonly VelmoraPoolingService _pools = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly LeagueService _leagues = null!;
    [Inject] readonly ContentCatalogue _catalogue = null!;
    [Inject] readonly Frames _frames = null!;

    readonly List<CardCell> _cells = [];

    string? _markedId;

    public CollectionUI()
    {
        InitializeComponent();
        Sort.Click += (_, _) => SortClicked?.Invoke();
        Filter.Click += (_, _) => FilterClicked?.Invoke();
        ShowAll.Click += (_, _) => Change(filter => filter.Reset());
    }

    public event Action<UserFootballer>? CardClicked;
    public event Action? SortClicked;
    public event Action? FilterClicked;

    public string? Title { get => GetValue(TitleProperty); set => SetValue(TitleProperty, value); }

    /// <summary>The cards before the filter, in no order.</summary>
    public IReadOnlyList<UserFootballer> AllCards { get; private set; } = [];

    /// <summary>The cards shown, in their order.</summary>
    public IReadOnlyList<UserFootballer> CollectionList { get; private set; } = [];

    public CardDisplay Display { get; set; } = new();

    /// <summary>What a list says that was given no cards.</summary>
    public string NoCardsTerm { get; set; } = "CardList/NoCards";

    /// <summary>Few cards are shown large, where there is room for it.</summary>
    public int MinColumns { get; set; } = 2;

    /// <summary>Without it the list has no title, order or filter.</summary>
    public bool HasHeader { get => Header.IsVisible; set => Header.IsVisible = value; }

    /// <summary>The cards that are made: those in sight, and a few more.</summary>
    public IReadOnlyList<ICardComponent> CardWidgets => [.. _cells.Where(cell => cell.IsVisible).Select(cell => cell.Card)];

    /// <inheritdoc cref="ScrollArea.MouseCarriesItems"/>
    public bool MouseCarriesCards { get => Area.MouseCarriesItems; set => Area.MouseCarriesItems = value; }

    public bool ScrollVelocityIsZero => !Area.IsGliding;

    public CardFilter CardFilter { get; } = new();
    public CardFilterTexts FilterTexts { get; private set; } = null!;

    public CardSorting Sorting
    {
        get;
        set
        {
            field = value;
            ShowFromTop();
        }
    } = new();

    /// <summary>Shows these cards in the player's order, as far as they pass his filter.</summary>
    public async Task Init(IReadOnlyList<UserFootballer> footballers)
    {
        FilterTexts ??= new(await _catalogue.LoadAsync<SortFilterConfig>(nameof(SortFilterConfig)), _leagues);
        CardFilter.DemandsOf = FilterTexts.DemandsOf;
        AllCards = footballers;
        ShowFromTop();
    }

    /// <summary>The cards that could be exchanged with one: those of the pitch, or the fit ones of the reserve. At first only those of some positions.</summary>
    public Task InitFromPositionAndFootballer(
        bool squadOnly, IEnumerable<EPitchAreaType> positions, UserFootballer footballer, IEnumerable<UserFootballer> excluded, string? countryCode)
    {
        var cards = squadOnly ? _player.GetFootballerSquad() : _player.GetFootballerReserve(excludeInjured: true, excludeActiveSquad: true);
        Display = new(ShowBoostedStat: true, CountryCode: countryCode);
        CardFilter.Reset();
        CardFilter.SetPositionFilter(positions);
        return Init([.. cards.ExceptBy(excluded.Append(footballer).Select(card => card.FootballerId), card => card.FootballerId)]);
    }

    /// <summary>Another card takes the place of one in the list, unless it has a place of its own.</summary>
    public void RefreshTemplate(UserFootballer footballerInCollection, UserFootballer newFootballer)
    {
        if (AllCards.Any(card => card.FootballerId == newFootballer.FootballerId)) return;
        (AllCards, CollectionList) = (Replace(AllCards), Replace(CollectionList));
        ShowCards();

        List<UserFootballer> Replace(IEnumerable<UserFootballer> cards) =>
            [.. cards.Select(card => card.FootballerId == footballerInCollection.FootballerId ? newFootballer : card)];
    }

    /// <summary>Marks the card that is chosen for a swap, or none.</summary>
    public void Mark(UserFootballer? footballer)
    {
        _markedId = footballer?.FootballerId;
        foreach (var cell in _cells) ShowMark(cell.Card);
    }

    /// <summary>Changes the filter, and with it the cards shown.</summary>
    public void Change(Action<CardFilter> change)
    {
        change(CardFilter);
        ShowFromTop();
    }

    /// <summary>Takes over newer copies of the cards. Each stays where the player has seen it, unless new ones are among them.</summary>
    public void UpdateCardData(IReadOnlyList<UserFootballer> footballers)
    {
        var hasNew = footballers.ExceptBy(AllCards.Select(known => known.FootballerId), footballer => footballer.FootballerId).Any();
        AllCards = footballers;
        if (hasNew)
        {
            ShowFromTop();
            Cards.IgnorePresses(_frames);
            return;
        }
        var byId = footballers.ToDictionary(footballer => footballer.FootballerId);
        CollectionList = [.. CollectionList.Select(shown => byId.GetValueOrDefault(shown.FootballerId)).OfType<UserFootballer>()];
        ShowCards();
    }

    /// <summary>The arrows now walk from card to card.</summary>
    public void FocusCards() => Cards.Focus();

    /// <summary>A card out of sight has no cell: then the list scrolls to it, and has one in the next frame.</summary>
    public CardCell? ShowCell(UserFootballer footballer)
    {
        var shown = _cells.FirstOrDefault(cell => cell.IsVisible && cell.Card.FootballerData?.FootballerId == footballer.FootballerId);
        if (shown == null) Area.SetImmediateFocus(CollectionList.ToList().IndexOf(footballer));
        return shown;
    }

    /// <summary>Gives the cards back to their pool, and forgets the filter. The list is empty until <see cref="Init"/>.</summary>
    public void Clear()
    {
        CardFilter.Reset();
        foreach (var cell in _cells) cell.Card.ReleaseToPool();
        _cells.Clear();
        Cards.Clear();
    }

    void ShowFromTop()
    {
        var shown = AllCards.Where(CardFilter.Passes).ToList();
        shown.Sort(Sorting.Compare);
        CollectionList = shown;
        ShowChoice();
        ShowCards();
        Area.ScrollToHome();
    }

    void ShowCards()
    {
        Count.SetTerm("CardList/Cards", ("PARAM_VALUE", CollectionList.Count));
        Empty.IsVisible = CollectionList.Count == 0;
        ShowAll.IsVisible = AllCards.Count > 0 && CardFilter.Active.Any();
        Empty.Header = Terms.Get(AllCards.Count == 0 ? NoCardsTerm : CardFilter.Active.Any() ? "CardList/Empty" : "CardList/NoCards");
        Cards.Columns = Math.Max(MinColumns, CollectionList.Count switch { <= 4 => 2, <= 9 => 3, _ => 4 });
        Cards.Show(CollectionList, CreateCell, Fill);
    }

    void ShowChoice()
    {
        SortKey.SetTerm($"CardList/Sort_{Sorting.Primary}");
        SortDirection.Classes.Set("reverse", Sorting.IsPrimaryReverse);
        var active = CardFilter.Active.ToList();
        FilterBadge.IsVisible = active.Count > 0;
        FilterCount.Text = active.Count.ToString();
        Chips.Children.Clear();
        foreach (var option in active)
        {
            var chip = new Button { Classes = { "chip" }, Content = FilterTexts.Summarize(option, CardFilter.Picked(option)) };
            chip.Click += (_, _) => Change(filter => filter.Reset(option));
            Chips.Children.Add(chip);
        }
    }

    CardCell CreateCell()
    {
        var cell = new CardCell(_pools.GetCardInstance(GameConstants.Cards.LITE_CARD));
        cell.Click += (_, _) => CardClicked?.Invoke(cell.Card.FootballerData!);
        _cells.Add(cell);
        return cell;
    }

    void Fill(CardCell cell, UserFootballer footballer)
    {
        var card = cell.Card;
        card.HideStaminaInjuryGauges();
        if (Display.ShowStaminaIcon && _player.Experiments.StaminaEnabled) card.ShowOrHideStaminaGauge();
        if (Display.ShowStaminaIcon && _player.Experiments.InjuryEnabled) card.ShowOrHideInjuryIcon();
        card.SetData(footballer, Display.ShowCollectionIcon && _player.GetFtueCompletionStatus(), showBoostedStat: Display.ShowBoostedStat);
        if (Display.CountryCode is { } league && _leagues.GetAllValidLeagueFlagCodes(footballer).Contains(league)) card.ShowLeagueTierIcon(league);
        else card.HideLeagueTierIcon();
        ShowMark(card);
    }

    void ShowMark(ICardComponent card)
    {
        var isMarked = _markedId != null && card.FootballerData?.FootballerId == _markedId;
        card.ActionState = isMarked ? ECardActionState.Subbing : ECardActionState.Idle;
        card.SetHighlight(isMarked);
    }
}
