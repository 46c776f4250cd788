/*
 * Runs the screen of one set, from opening it to placing cards in it. Open resets the counts,
 * hands the set to SlotPanel and calls Refresh, which reads placed and possible cards anew and
 * passes them to the slots, the counters and the candidate list. Clicks go through WhenIdle, so
 * they do nothing while no set is open or a placement is running. PlaceCard sends a card to
 * CollectionService, obtains the rewards and refreshes; Close empties the slots and OpenedSet.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;
using Velmora.Game.Rewards;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>One set over the whole stage: its places, what it pays, and the cards that could go into it.</summary>
public partial class CollectionSetPanel : UserControl
{
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _boards = null!;
    [Inject] readonly CollectionRewards _rewards = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly HapticManager _haptics = null!;
    [Inject] readonly Bus _bus = null!;

    readonly List<int> _discoveredSetIds = [];

    List<UserFootballer> _candidates = [];
    string? _waitingId;
    /// <summary>
    /// True from the start of PlaceCard until the service has answered or failed; clicks, Refresh
    /// and FindPlaceButton all give way to it.
    /// </summary>
    bool _isPlacing;

    public CollectionSetPanel()
    {
        InitializeComponent();
        CloseSet.Click += (_, _) => WhenIdle(CloseClicked);
        Done.Click += (_, _) => WhenIdle(CloseClicked);
        GetCards.Click += (_, _) => WhenIdle(GetCardsClicked);
        PlaceCards.Click += (_, _) => WhenIdle(PlaceCardPanelClicked);
        SlotPanel.CardPressed += card => WhenIdle(() => Inspect(card));
        // Place is visible only on a slot that holds a candidate, and SlotPanel shows no candidate
        // without its card, so Footballer is not null here.
        SlotPanel.PlacePressed += slot => WhenIdle(() => Detached.Run(() => slot.Place.WhileBusy(() => PlaceCard(slot.Footballer!))));
        Candidates.Cards.CardClicked += card => WhenIdle(() => Detached.Run(() => PlaceCard(card)));
    }

    public event Action? CloseClicked;
    public event Action? GetCardsClicked;

    /// <summary>None while the panel is closed.</summary>
    public Set? OpenedSet { get; private set; }

    /// <summary>How many cards were placed since it opened.</summary>
    public int PlacedCard { get; private set; }

    /// <summary>What those have uncovered.</summary>
    public IReadOnlyList<int> DiscoveredSetIds => _discoveredSetIds;

    /// <summary>The shop's packs that help to fill the set.</summary>
    public IReadOnlyList<string> SpecificPackId { get; private set; } = [];

    public void Open(Set set)
    {
        _discoveredSetIds.Clear();
        (OpenedSet, PlacedCard, IsVisible) = (set, 0, true);
        _waitingId = _boards.SpecificFootballerToPlace?.FootballerId;
        SlotPanel.Init(set, _boards.SpecificFootballerToPlace);
        // Cleared once _waitingId and SlotPanel have it, or the next set to open would take the
        // same card as the one to place.
        _boards.SpecificFootballerToPlace = null;
        _sounds.Post("AUE_UI_COLLECTIONBOARD_OPENSET");
        _haptics.PlayHaptic(AudrelHapticExtentions.HAPTICEVENTS.HAPTICS_COLLECTIONBOARD_SET_OPEN);
        SetName.SetTerm(set.LocaKeyName);
        Description.SetTerm(set.LocaKeyDescription);
        Flag.Source = DataUtil.CountryCodeToFlag(set.CountryCode);
        _collection.TryGetSetDataForSet(set, out var data);
        Ground.Club = data?.SpecificBackground ?? _player.GetUserClub()?.CrestId ?? "";
        SpecificPackId = data?.SpecificPackForGetMoreCards ?? [];
        ShowRewards(set);
        Refresh();
    }

    /// <summary>Shows the set as the player's cards now have it.</summary>
    public void Refresh()
    {
        // A refresh during a placement is dropped; PlaceCard calls Refresh itself afterwards if
        // its set is still open.
        if (OpenedSet is not { } set || _isPlacing) return;
        var placed = _collection.GetPlacedFootballersInSet(set);
        _candidates = _collection.GetPossibleFootballerForSetId(set.Id);
        // of doubles it must be the one that the player has come with
        if (_waitingId != null && _player.GetFootballerById(_waitingId) is { CardData.CollectionSetId: null } waiting)
            _candidates = _candidates.ConvertAll(card => DataUtil.AreFootballersDuplicates(card, waiting) ? waiting : card);
        foreach (var card in placed) DataUtil.RemoveSpecificDuplicates(_candidates, card);
        SlotPanel.Fill(placed, _candidates);
        SetCardCount(set);
        Candidates.Refresh(_candidates);
    }

    public void Close()
    {
        // If the list of candidates was open, this also runs ShowPageAgain, so the next set does
        // not open with its page hidden.
        Candidates.Close();
        SlotPanel.Clear();
        (OpenedSet, IsVisible) = (null, false);
    }

    /// <summary>For the tutorial: the button under the first card that could be placed now.</summary>
    public Button? FindPlaceButton() => _isPlacing ? null : SlotPanel.Slots.FirstOrDefault(slot => slot.Holds == ESlotContent.Candidate)?.Place;

    void WhenIdle(Action? act)
    {
        if (!_isPlacing && OpenedSet != null) act?.Invoke();
    }

    void ShowRewards(Set set)
    {
        var rewards = _collection.GetCompletionRewardForSet(set.Id);
        if (rewards.Count == 0) TinyLog.Error($"No reward found for set {set.Id}");
        Rewards.Children.Clear();
        Rewards.Children.AddRange(rewards.Select(reward => new Amount
        {
            Classes = { reward.Kind },
            Icon = RewardUtils.GetCurrencySprite(DataUtil.CurrencyFilterToCurrencyType(reward.Kind)),
            Text = int.TryParse(reward.Value, out var amount) ? DataUtil.ToAmountText(amount) : reward.Value,
        }));
    }

    void SetCardCount(Set set)
    {
        _collection.TryGetUserProgressionSet(set.Id, out var progress);
        var (count, isCompleted) = (progress?.CompletedCards ?? 0, progress?.IsCompleted == true);
        if (isCompleted) Filled.SetTerm("CollectionBoard/SetComplete_Title");
        else Filled.SetTerm("CollectionBoard/Filled", ("0", count), ("1", set.AmountOfCards));
        (Gauge.Maximum, Gauge.Value) = (set.AmountOfCards, count);
        CardCount.SetTerm("CollectionBoard/CardsInSet", ("PARAM_VALUE", _candidates.Count));
        // Offered when there are more candidates than gaps: with 2 missing, 3 candidates show it
        // and 2 don't. If progress is null the comparison is false, and the button stays hidden.
        PlaceCards.IsVisible = !isCompleted && _candidates.Count > progress?.MissingCards;
        GetCards.IsVisible = !isCompleted;
        Done.IsVisible = isCompleted && PlacedCard > 0;
        // Complete with nothing placed since opening means that no card placed on this visit
        // finished it; with PlacedCard above 0, Done shows instead.
        Rewards.Classes.Set("locked", isCompleted && PlacedCard == 0);
    }

    /// <summary>
    /// Relies on the order of ESlotContent: Candidate and Placed rank highest, so empty and wanted
    /// slots drop out and each slot left has a card.
    /// </summary>
    void Inspect(UserFootballer card) => Detached.Run(() =>
        _boards.ForceOpenCardInspector(card, [.. SlotPanel.Slots.Where(slot => slot.Holds >= ESlotContent.Candidate).Select(slot => slot.Footballer!)]));

    void PlaceCardPanelClicked()
    {
        _sounds.Post("AUE_UI_COLLECTIONBOARD_CARDSTOPLACE");
        Page.IsVisible = false;
        Detached.Run(() => Candidates.Open(_candidates, OpenedSet!.LocaKeyName, ShowPageAgain));
    }

    void ShowPageAgain() => Page.IsVisible = true;

    async Task PlaceCard(UserFootballer card)
    {
        var set = OpenedSet!;
        (_isPlacing, GetCards.IsEnabled) = (true, false);
        Candidates.Cards.Mark(card);
        PlaceCardToCollectionSet? placement;
        try
        {
            // If this throws, the finally block still unlocks the panel, and no reward, count or
            // refresh follows. The unlocking must also precede the Refresh at the end, which would
            // otherwise return at once.
            placement = await _collection.PlaceCardToCollectionSet(set, card);
        }
        finally
        {
            (_isPlacing, GetCards.IsEnabled) = (false, true);
            Candidates.Cards.Mark(null);
        }
        if (placement != null)
        {
            _rewards.Obtain(placement.GeneratedRewardBundles);
            _bus.Publish(new PlacedCard());
        }
        // The panel may have closed or moved to another set during the wait. The rewards and the
        // event above belong to the placement and go out regardless; what follows would alter the
        // wrong set.
        if (OpenedSet != set) return;
        Candidates.Close();
        if (placement != null)
        {
            PlacedCard++;
            _discoveredSetIds.AddRange(placement.DiscoveredSetIds);
            // Comes before Refresh, so that Fill finds the card already placed in this slot and
            // leaves it there.
            SlotPanel.PlaceCard(card);
        }
        Refresh();
    }
}
