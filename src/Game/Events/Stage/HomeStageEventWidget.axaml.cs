/*
 * Shows on Home how many cards of the stage event's sets the player has placed, with buttons to
 * the event's info, album and shop. Init with the event starts the timer, waits for the collection
 * if necessary, and then fills in the progress. Album and shop share one guard, so only the first
 * press counts until the next Init.
 */
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Collection;
using Velmora.Game.Framework;
using Velmora.Game.Home;
using Velmora.Game.Shop;

namespace Velmora.Game.Events;

/// <summary>Home's banner for the stage event: how full its sets of the album are, and the ways to them and to its shop.</summary>
public partial class HomeStageEventWidget : HomeWidget
{
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionBoardService _board = null!;
    [Inject] readonly ShopService _shop = null!;
    [Inject] readonly IViewService _views = null!;
    [Inject] readonly IGameStateService _states = null!;
    [Inject] readonly Frames _frames = null!;

    bool _canClick = true;

    public HomeStageEventWidget()
    {
        InitializeComponent();
        StageInfo.Click += (_, _) => Detached.Run(() => _views.ShowViewAsync(EViewKey.WorldStageInfoPopup));
        // The aim is set before the state changes, so the album finds its set on entry; -1 stands
        // for no set.
        StageAlbum.Click += (_, _) => Go(EGameState.Collection, () => (_board.OverrideFocusedSetId, _board.IsInSquadCollection) = (GetSets().FirstOrDefault()?.Id ?? -1, false));
        StageShop.Click += (_, _) => Go(EGameState.Shop, () => _shop.NextShopEntryGoToSection = ShopSections.WorldStageEvent);
    }

    /// <summary>It keeps its place while the album is on its way, and comes in when that is there.</summary>
    public async Task Init(StageEvent activeStageEvent)
    {
        Init();
        _canClick = true;
        Animator.Set("finished", false);
        Timer.Init(activeStageEvent.EndDate, () => Animator.Set("finished", true));
        // A banner already shown stays so on a repeated Init, and one whose collection is ready
        // appears at once. Only a banner that had to wait gets past the return below and plays its
        // entrance.
        Whole.IsVisible |= _collection.Ready;
        if (!Whole.IsVisible) await _frames.Until(() => _collection.Ready, this.LifetimeToken());
        SetProgress();
        if (Whole.IsVisible) return;
        Whole.IsVisible = true;
        Classes.Remove("in");
        await PlayIn();
    }

    void SetProgress()
    {
        var sets = GetSets();
        // A set without recorded progress counts as 0 placed cards but still adds to the total.
        var (total, placed) = (sets.Sum(set => set.AmountOfCards), sets.Sum(set => _collection.TryGetUserProgressionSet(set.Id, out var progress) ? progress.CompletedCards : 0));
        SetCards.SetTerm("HomeMenu/StageEvent_Cards", ("PARAM_VALUE", placed), ("AMOUNT_VALUE", total));
        // Without sets the total is 0 and the bar stays empty instead of dividing by zero; 9 of 36
        // cards give 0.25.
        Slider.Value = total == 0 ? 0 : placed / (double)total;
    }

    /// <summary>
    /// Empty when no event runs, its kind has no asset, or the collection knows no sets for its
    /// tile.
    /// </summary>
    List<Set> GetSets() => _stage.TryGetCurrentStageEventData(out var stage) && _collection.TryGetRequiredSetsFromRewardTileId(stage.SpecificRewardTiletId, out var sets) ? sets : [];

    void Go(EGameState state, Action aim)
    {
        if (!_canClick) return;
        // Released only by Init, so a second press can't start another change of state while the
        // first is under way.
        _canClick = false;
        aim();
        Detached.Run(() => _states.SetStateAsync(state));
    }
}
