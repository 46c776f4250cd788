/*
 * Fills the two trait lists for a squad and lets one trait be chosen at a time. Init only stores
 * its data; Open builds the lists through RefreshTraitsPanel and Refresh, and a click on an
 * element goes to OnTraitSelected, which moves the selection, lights cards and publishes
 * UpdateTopBarStats. These steps share _selected, _highlightedCards and _actualSquadStats.
 * UnselectTraits ends a selection and publishes the squad's actual stats, so the bar keeps no
 * preview.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.PlayerStore;
using Velmora.Game.UI;

namespace Velmora.Game.Squad;

/// <summary>The player looks at his traits.</summary>
public readonly record struct TraitsViewOpenedAnalyticEvent;

/// <summary>The drawer of the active and the discovered traits. A chosen one tells its condition, lights its cards, and shows in the top bar what it is worth.</summary>
public partial class SquadViewTraitsPanel : SquadViewExpendablePanel
{
    [Inject] readonly SquadService _squadService = null!;
    [Inject] readonly PlayerManager _player = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Bus _bus = null!;

    readonly List<ICardComponent> _highlightedCards = [];

    UserSquad? _userSquad;
    IReadOnlyList<DiscoveredTrait> _discoveredTraits = [];
    /// <summary>
    /// Keyed by trait id. A trait without an entry counts as worth an empty SquadTeamStats.
    /// </summary>
    IReadOnlyDictionary<int, SquadTeamStats> _tacticalTraitsModifiedStats = new Dictionary<int, SquadTeamStats>();
    IReadOnlyList<Trait> _activeTraits = [];
    SquadTeamStats _actualSquadStats = new();
    SquadViewTraitElement? _selected;
    /// <summary>
    /// Outlives UnselectTraits on purpose of the sound alone: HighlightCards compares the next
    /// active trait with it.
    /// </summary>
    Trait? _previousSelectedTrait;

    public SquadViewTraitsPanel() => InitializeComponent();

    /// <summary>Finds a footballer's card on the pitch.</summary>
    public Func<string, ICardComponent?> GetCard { get; set; } = _ => null;

    /// <summary>
    /// Shows nothing by itself: lists that are already on the screen stay as they are until the
    /// next refresh.
    /// </summary>
    public void Init(UserSquad userSquad, IReadOnlyList<DiscoveredTrait>? discoveredTraits, IReadOnlyList<BoostedTrait>? boostedTraits = null)
    {
        _userSquad = userSquad;
        _discoveredTraits = discoveredTraits ?? [];
        _tacticalTraitsModifiedStats = _squadService.GetTacticalTraitModifiedStats(boostedTraits);
    }

    public override void Open()
    {
        _squadService.IsTraitDrawerOpen = true;
        RefreshTraitsPanel();
        _bus.Publish(new TraitsViewOpenedAnalyticEvent());
        base.Open();
    }

    /// <summary>What a chosen trait has put into the top bar goes with the drawer.</summary>
    public override void Close()
    {
        // Without a selection the bar already has the actual stats, so nothing is published.
        if (_selected != null) UnselectTraits();
        _squadService.IsTraitDrawerOpen = false;
        base.Close();
    }

    public override void Release()
    {
        // Only the preview of an inactive trait is withdrawn. For an active one the last stats
        // published were the actual ones, so it can stay chosen.
        if (_selected is { IsTraitActive: false }) UnselectTraits();
        base.Release();
    }

    /// <summary>The screen has closed.</summary>
    public void OnClosed()
    {
        // Close has to do the unselecting, as Clear empties the lists and darkens the cards but
        // leaves _selected and the bar alone.
        if (IsOpened) Close();
        Clear();
    }

    /// <summary>
    /// Without a squad the active traits arrive as null, and Refresh then keeps those it has.
    /// </summary>
    public void RefreshTraitsPanel() =>
        Refresh(_userSquad?.Traits.ActiveTraits, _discoveredTraits.Select(trait => trait.Id), _player.GetSquadTeamStats(_userSquad));

    /// <param name="activeTraits">None keeps the present ones.</param>
    public void Refresh(IReadOnlyList<Trait>? activeTraits, IEnumerable<int> discoveredTraitIds, SquadTeamStats squadStats)
    {
        _activeTraits = activeTraits ?? _activeTraits;
        _actualSquadStats = squadStats;
        // The old elements go, and with them the selection, which would otherwise point at an
        // element no longer in a list. UnselectTraits runs even when nothing is chosen, because it
        // also brings the new stats and trait count to the bar; both must therefore be set before
        // it.
        Clear();
        UnselectTraits();
        Fill(ActiveTraits, _activeTraits.Select(trait => trait.Id), isActive: true);
        Fill(DiscoveredTraits, discoveredTraitIds, isActive: false);
        // Counts the elements rather than the ids, since Fill passes over ids that have no config.
        NoTraits.IsVisible = ActiveTraits.Children.Count == 0;
        DiscoveredTitle.IsVisible = DiscoveredTraits.Children.Count > 0;
        Area.ScrollToHome();
    }

    void Clear()
    {
        ActiveTraits.Children.Clear();
        DiscoveredTraits.Children.Clear();
        UnhighlightCards();
    }

    void Fill(Panel list, IEnumerable<int> traitIds, bool isActive)
    {
        foreach (var id in traitIds)
        {
            if (!_squadService.TryGetTraitConfig(id, out var config)) continue;
            var element = new SquadViewTraitElement();
            // one that stands in both lists is active in both: the squad can't gain it a second time
            element.Init(config, isActive || _activeTraits.Any(trait => trait.Id == id));
            element.Click += (_, _) => OnTraitSelected(element);
            list.Children.Add(element);
        }
    }

    void OnTraitSelected(SquadViewTraitElement element)
    {
        if (element == _selected)
        {
            UnselectTraits();
            return;
        }
        // Must be read before _selected is replaced below.
        var followsActiveTrait = _selected is { IsTraitActive: true };
        _selected?.IsChecked = false;
        _selected = element;
        ShowTraitInfo(element);
        UnhighlightCards();
        var worth = _tacticalTraitsModifiedStats.GetValueOrDefault(element.TraitConfig.Id) ?? new();
        // The flag tells which way the worth is combined: for an active trait the result is the
        // squad without it, for an inactive one the squad as it would be with it.
        var other = FootballerCompare.CombineSquadTraitStats(_actualSquadStats, worth, element.IsTraitActive);
        if (element.IsTraitActive)
        {
            // First finds a match, as Fill marks an element active only when its id is in
            // _activeTraits, and Refresh rebuilds the elements whenever it replaces that list.
            HighlightCards(_activeTraits.First(trait => trait.Id == element.TraitConfig.Id));
            // from the squad without it to the squad as it is
            _bus.Publish(new UpdateTopBarStats(other, _activeTraits.Count));
            _bus.Publish(new UpdateTopBarStats(_actualSquadStats, _activeTraits.Count, IsChange: true));
        }
        else
        {
            // the trait chosen before may have left the squad without it in the bar
            if (followsActiveTrait) _bus.Publish(new UpdateTopBarStats(_actualSquadStats, _activeTraits.Count));
            _bus.Publish(new UpdateTopBarStats(other, _activeTraits.Count, IsChange: true, IsAffectingStat: false));
        }
    }

    void ShowTraitInfo(SquadViewTraitElement element)
    {
        Condition.Text = $"{Terms.Get(element.IsTraitActive ? "SquadsMenu/TraitMet" : "SquadsMenu/TraitNotMet")}{Terms.Spoken.Colon} {Terms.Get(element.TraitConfig.ConditionLocTerm)}";
        Gain.SetTerm(element.TraitConfig.DescriptionLocTerm);
        SelectedTraitInfoPanel.IsVisible = true;
    }

    void UnselectTraits()
    {
        _selected?.IsChecked = false;
        _selected = null;
        SelectedTraitInfoPanel.IsVisible = false;
        UnhighlightCards();
        _bus.Publish(new UpdateTopBarStats(_actualSquadStats, _activeTraits.Count));
    }

    /// <summary>
    /// Adds to the list, so the caller darkens the former cards first. Footballers for whom GetCard
    /// returns null are left out.
    /// </summary>
    void HighlightCards(Trait trait)
    {
        var ids = trait.ActivationFactors.FootballerIds;
        _highlightedCards.AddRange(ids.Select(GetCard).OfType<ICardComponent>());
        _highlightedCards.ForEach(card => card.SetReveal(true));
        // The sound is skipped when the same footballers light up again, in whatever order: after
        // a trait of footballers 1 and 2, one of 2 and 1 is silent, one of 1 and 3 is heard. With
        // no previous trait the comparison gives null, so the first is heard.
        if (_previousSelectedTrait?.ActivationFactors.FootballerIds.ToHashSet().SetEquals(ids) != true) _sounds.Post("AUE_UI_SUBS_TRAITS_CHEMISTRY_ACTIVATED");
        _previousSelectedTrait = trait;
    }

    void UnhighlightCards()
    {
        _highlightedCards.ForEach(card => card.SetReveal(false));
        _highlightedCards.Clear();
    }
}
