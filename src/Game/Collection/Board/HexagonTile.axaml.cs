/*
 * Draws one set of the album and keeps its face in step with the player's progress, which it looks
 * up anew at each use instead of storing it. Initialize picks the first face; later Refresh either
 * starts Discover or redraws through ShowProgress. Discover and UpdateTile run their animations
 * inside Change, which holds back redraws until the last running animation has ended and then
 * calls Refresh to catch up. A tile without a set stays undiscovered, and Refresh does nothing for
 * it.
 */
using Avalonia;
using Avalonia.Media;
using Material.Icons;
using Velmora.Game.App;
using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.UI;

namespace Velmora.Game.Collection;

/// <summary>A petal: one set, undiscovered, still to come, being filled or full.</summary>
public partial class HexagonTile : Hexagon
{
    /// <summary>From further away the name can't be read, and the emblem takes its place.</summary>
    const double ShowTxtZoomValue = 0.4;

    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly SoundPlayer _sounds = null!;
    [Inject] readonly Frames _frames = null!;

    readonly MatrixTransform _emblemSize = new();
    readonly ScaleTransform _badgeSize = new();

    double _zoomRatio;
    /// <summary>
    /// Animations now running. It is a count and not a flag because a discovery and new cards can
    /// overlap.
    /// </summary>
    int _changes;

    public HexagonTile()
    {
        InitializeComponent();
        (Emblem.RenderTransform, Badge.RenderTransform) = (_emblemSize, _badgeSize);
    }

    /// <summary>None when the album doesn't know it.</summary>
    public Set? TileSet { get; private set; }

    public bool IsDiscovered { get; private set; }

    public bool IsDiscoverable => TileSet != null && !IsDiscovered && !IsComingSoon;

    /// <summary>As it is shown, which may be a moment behind the progress.</summary>
    public bool IsCompleted => Completed.IsVisible;

    public IEnumerable<HexagonTileCardSlot> TileSlots => Slots.Children.OfType<HexagonTileCardSlot>();

    UserProgressionSet? Progress => TileSet != null && _collection.TryGetUserProgressionSet(TileSet.Id, out var progress) ? progress : null;

    int CompletedCards => Progress?.CompletedCards ?? 0;

    /// <summary>
    /// With the cheat a set counts as found without any progress, and CompletedCards is then 0.
    /// </summary>
    bool IsFound => Progress != null || _collection.IsDiscoveredCheat;

    public void Initialize(Tile tile)
    {
        Tile = tile;
        if (!_collection.TryGetSetFromTile(tile, out var set)) TinyLog.Error($"Cannot find set for tile {tile.TileId}");
        TileSet = set;
        if (set == null) return;
        // Coming soon is tested first, so such a set stays closed even if there is progress for
        // it; IsDiscoverable keeps to the same rule later.
        if (IsComingSoon) SetComingSoon();
        else if (IsFound) SetDiscovered(set);
    }

    /// <summary>Catches up with the progress and the owned cards, unless it is just showing a change.</summary>
    public void Refresh()
    {
        if (IsDiscoverable && IsFound) Discover();
        else if (IsDiscovered && _changes == 0) ShowProgress();
    }

    public void Discover()
    {
        if (!IsDiscoverable || TileSet is not { } set) return;
        // Set before the turn begins, so that another Refresh or Discover during the animation
        // doesn't start it again. The face itself follows in the middle of the turn.
        IsDiscovered = true;
        Detached.Run(() => Change(() => TurnOver(() =>
        {
            SetDiscovered(set);
            Play(Bursts.Light);
            _sounds.Post("AUE_UI_COLLECTIONBOARD_NEWSETDISCOVERED");
        })));
    }

    /// <summary>The slots of new cards light up one after the other; with the last slot the tile turns to gold.</summary>
    public Task UpdateTile(int cardsAdded) => Change(async () =>
    {
        // Only slots covered by the progress and not yet filled are chosen: with 5 completed
        // cards, 3 filled slots and 2 cards added, the fourth and fifth light up. The list is
        // fixed before the first wait.
        foreach (var slot in TileSlots.Take(CompletedCards).Where(slot => !slot.IsFilled).Take(cardsAdded).ToList())
        {
            await Wait(Durations.Move);
            slot.PlayCardAdded(Effects);
            _sounds.Post("AUE_UI_COLLECTIONBOARD_CARDSLOT_FILLED");
        }
        await Wait(Durations.Move);
        // An unfinished set needs no turn; the Refresh at the end of Change redraws its counts.
        if (Progress is not { IsCompleted: true }) return;
        await TurnOver(() =>
        {
            ShowProgress();
            Play(Bursts.Sparks);
            _sounds.Post("AUE_UI_COLLECTIONBOARD_HEXAGON_UNLOCKED");
        });
    });

    public void PlayAvailableCard() => Classes.Set("available", true);

    public void StopAvailableCard() => Classes.Set("available", false);

    /// <param name="ratio">0 is nearest, 1 farthest.</param>
    public void ShowZoom(double ratio)
    {
        // Kept even while the emblem is hidden, so that ShowProgress can apply the current zoom
        // once the set is discovered.
        _zoomRatio = ratio;
        if (!Emblem.IsVisible) return;
        // At ratio 0.5 the emblem grows to 1.3 and drops by 22, or by 4 when the set is full; the
        // caption is hidden, as 0.5 is not below 0.4.
        var (size, drop) = (1 + 0.6 * ratio, IsCompleted ? 8 * ratio : 44 * ratio);
        // Scaling comes first, so the drop is not enlarged with the emblem.
        _emblemSize.Matrix = Matrix.CreateScale(size, size) * Matrix.CreateTranslation(0, drop);
        _badgeSize.ScaleX = _badgeSize.ScaleY = size;
        Caption.IsVisible = ratio < ShowTxtZoomValue;
    }

    async Task Change(Func<Task> show)
    {
        _changes++;
        await show();
        _changes--;
        Refresh();
    }

    Task Wait(TimeSpan time) => _frames.Delay(time.TotalSeconds, this.LifetimeToken());

    void SetComingSoon()
    {
        Paint(_collection.Config.ComingSoonTileMaterial);
        (Unknown.IsVisible, Soon.IsVisible) = (false, true);
    }

    void SetDiscovered(Set set)
    {
        (IsDiscovered, Unknown.IsVisible, Emblem.IsVisible) = (true, false, true);
        Classes.Remove("blank");
        SetName.SetTerm(set.LocaKeyName);
        // Slots are added to those already there, so this method may run only once for a tile. The
        // test of IsDiscoverable in Discover sees to that.
        Slots.Children.AddRange(Enumerable.Range(0, set.AmountOfCards).Select(_ => new HexagonTileCardSlot()));
        // Must come before ShowProgress, which shows Country only when it has a fill.
        SetFlag(set.CountryCode);
        ShowProgress();
    }

    void SetFlag(string? countryCode)
    {
        Flag.Source = DataUtil.CountryCodeToFlag(countryCode);
        (FlagFrame.IsVisible, Symbol.IsVisible) = (Flag.Source != null, Flag.Source == null);
        if (Flag.Source is IImageBrushSource flag) Country.Fill = new ImageBrush(flag) { Stretch = Stretch.UniformToFill };
    }

    void ShowProgress()
    {
        // Never null here: the callers reach this only for a discovered set or one with progress.
        var set = TileSet!;
        var isFull = CompletedCards >= set.AmountOfCards;
        _collection.TryGetSetDataForSet(set, out var look);
        Paint(isFull ? _collection.Config.CompletedTileMaterial : look?.SetMaterial ?? _collection.Config.DefaultTileMaterial);
        // The icon's name must be a member of MaterialIconKind, or Enum.Parse throws.
        Symbol.Data = new IconExtension(look == null ? MaterialIconKind.Cards : Enum.Parse<MaterialIconKind>(look.Icon)).ProvideValue();
        Classes.Set("completed", isFull);
        (Completed.IsVisible, Slots.IsVisible, Country.IsVisible) = (isFull, !isFull, !isFull && Country.Fill != null);
        foreach (var (place, slot) in TileSlots.Index()) slot.Initialize(isActivated: place < CompletedCards);
        SetCanPlaceCardCount(isFull ? 0 : _collection.GetPossibleFootballerForSetId(set.Id).Count, set.AmountOfCards);
        // Comes last because the emblem's drop depends on IsCompleted, which has just been set.
        ShowZoom(_zoomRatio);
    }

    /// <summary>
    /// With 5 slots, 7 fitting cards show "5+", 5 show "5", and 0 hides the badge.
    /// </summary>
    void SetCanPlaceCardCount(int fitting, int slots) => (Badge.IsVisible, CanPlace.Text) = (fitting > 0, fitting > slots ? $"{slots}+" : $"{fitting}");
}
