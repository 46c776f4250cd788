/*
 * Builds a flower from its plan, opens it and carries its progress through to the rewards.
 * Initialize places the heart and then the petals, all hidden until StartTile, which also spreads
 * the opening to the neighbours. New cards go through SetTileCompleted, which plays the petal's
 * change, claims its reward and, if the whole ring is complete, unlocks and claims the heart.
 * UpdateTiles brings the faces up to date without claiming anything. Both judge the ring by the
 * stored progress and not by what the petals show at the moment.
 */
using Avalonia;
using Avalonia.Controls;
using Avalonia.Controls.Shapes;
using Velmora.Game.Backend;
using Velmora.Game.Events;
using Velmora.Game.Framework;

namespace Velmora.Game.Collection;

/// <summary>A flower: a reward in a ring of sets. It has no size, and its pieces lie around the place where it stands.</summary>
public sealed class HexagonTileSet : Canvas
{
    /// <summary>The places of the ring, row by row from the top: a badge reaches over the row above.</summary>
    static readonly Coordinates[] Orientations = [new(0, 1, -1), new(1, 0, -1), new(-1, 1, 0), new(1, -1, 0), new(-1, 0, 1), new(0, -1, 1)];

    [Inject] readonly ISceneObjectInstantiator _instantiator = null!;
    [Inject] readonly CollectionService _collection = null!;
    [Inject] readonly CollectionRewards _rewards = null!;
    [Inject] readonly StageEventService _stage = null!;
    [Inject] readonly Frames _frames = null!;

    readonly List<HexagonTile> _hexagonTiles = [];

    public FlowerPlan Plan { get; private set; } = null!;

    public HexagonRewardTile Heart { get; private set; } = null!;

    public IReadOnlyList<HexagonTile> Petals => _hexagonTiles;

    public IEnumerable<Hexagon> Hexagons => Children.OfType<Hexagon>();

    /// <summary>
    /// Read by StartTile after its delay, so it has to be set before then; with the default empty
    /// list the opening doesn't spread.
    /// </summary>
    public IReadOnlyList<HexagonTileSet> Neighbours { private get; set; } = [];

    public bool IsStarted { get; private set; }

    public bool InAnimCompleted { get; private set; }

    bool AreAllSetsCompleted =>
        Plan.Petals.Count > 0 && Plan.Petals.All(petal => _collection.TryGetUserProgressionSet(petal.SetId ?? -1, out var progress) && progress.IsCompleted);

    public void Initialize(FlowerPlan plan, ParticleLayer effects)
    {
        (Plan, IsVisible) = (plan, false);
        SetLeft(this, plan.Position.X);
        SetTop(this, plan.Position.Y);
        Children.Add(new Ellipse { Classes = { "halo" } });
        // Placed before the reward is checked, so Heart exists even when the plan is refused; the
        // ring then stays empty. As the first Hexagon among the children it is also the first to
        // appear.
        Heart = Place<HexagonRewardTile>(default, effects);
        if (plan.RewardTile.CompletionRewards is not [var reward, ..])
        {
            TinyLog.Error("Invalid reward tile, should have at least one reward");
            return;
        }
        if (plan.Petals.Count == 0) TinyLog.Error($"Neighbours list is empty for tile {plan.RewardTile.TileId}");
        Heart.Initialize(plan.RewardTile, reward, AreAllSetsCompleted);
        Classes.Set("completed", Heart.IsCompleted);
        BindRing(effects);
    }

    /// <summary>Opens from the heart outwards, once, and wakes its neighbours on the way.</summary>
    public void StartTile()
    {
        // Neighbours can name each other, and this test ends the round trip.
        if (IsStarted) return;
        IsStarted = IsVisible = true;
        Detached.Run(async () =>
        {
            // The heart has place 0 and appears at once, the first petal after a third of
            // Durations.Quick and a sixth after twice Durations.Quick. The halo is no Hexagon and
            // takes no place.
            var opening = Task.WhenAll(Hexagons.Select((hexagon, place) => hexagon.Appear(Durations.Quick / 3 * place)).ToList());
            await _frames.Delay(Durations.Move.TotalSeconds, this.LifetimeToken());
            // The neighbours start while this flower may still be opening; InAnimCompleted waits
            // for all its own pieces.
            foreach (var neighbour in Neighbours) neighbour.StartTile();
            await opening;
            InAnimCompleted = true;
        });
    }

    /// <summary>The set lights up and pays; after the last one of the ring, so does the heart.</summary>
    public async Task SetTileCompleted(HexagonTile tile, int newCardCount)
    {
        // The claims wait for the animation, so the player sees the cards land before the petal's
        // reward is claimed. The heart likewise turns over and rests for Durations.Reveal before
        // its own claim.
        await tile.UpdateTile(newCardCount);
        await _rewards.TryClaimRewardForTile(tile.Tile.TileId, isRewardTile: false);
        if (!AreAllSetsCompleted) return;
        Classes.Set("completed", true);
        await Heart.Unlock();
        await _frames.Delay(Durations.Reveal.TotalSeconds, this.LifetimeToken());
        await _rewards.TryClaimRewardForTile(Plan.RewardTile.TileId, isRewardTile: true);
    }

    public void UpdateTiles()
    {
        foreach (var tile in _hexagonTiles) tile.Refresh();
        if (!AreAllSetsCompleted) return;
        // Sets the same fixed state each time, so repeated updates do no harm; there is no turn
        // and no sound.
        Heart.SetCompleted();
        Classes.Set("completed", true);
    }

    public void PlayAvailableCard() => Classes.Set("available", true);

    public void StopAvailableCard() => Classes.Set("available", false);

    /// <summary>Marks the flower as that of the running stage event, if it holds the set to which the player was sent.</summary>
    public void TryHighlightTileSet(int focusedSetId)
    {
        if (!Plan.RewardTile.RequiredSetIds.Contains(focusedSetId)) return;
        if (!_stage.TryGetCurrentStageEventData(out var stage)) return;
        var highlight = (HexagonTileSetHighlight)_instantiator.Instantiate(stage.StageEventCollectionHighlightTemplate);
        Children.Add(highlight);
        // Lifts the whole flower above its siblings, so that they don't cover the sign.
        ZIndex = 1;
        highlight.Init();
    }

    void BindRing(ParticleLayer effects)
    {
        var heart = Plan.RewardTile.Coordinates;
        foreach (var way in Orientations)
        {
            // Adds the direction to the heart's coordinates: from (2, -1, -1) the way (1, 0, -1)
            // leads to (3, -1, -2). A place without a petal in the plan is left empty.
            if (Plan.Petals.FirstOrDefault(tile => tile.Coordinates == new Coordinates(heart.X + way.X, heart.Y + way.Y, heart.Z + way.Z)) is not { } petal) continue;
            var hexagon = Place<HexagonTile>(way, effects);
            hexagon.Initialize(petal);
            _hexagonTiles.Add(hexagon);
        }
    }

    T Place<T>(Coordinates orientation, ParticleLayer effects) where T : Hexagon, new()
    {
        // The middle is relative to the flower and serves for the canvas, while Position is on the
        // board, where the particles need it. With a flower at (1000, 400) and a middle of (300,
        // 150), Position is (1300, 550) but Left is 300.
        var (hexagon, middle) = (_instantiator.Instantiate<T>(), BoardLayout.PositionOf(orientation, Hexagon.Radius));
        (hexagon.Position, hexagon.Effects) = (Plan.Position + (Vector)middle, effects);
        SetLeft(hexagon, middle.X);
        SetTop(hexagon, middle.Y);
        Children.Add(hexagon);
        return hexagon;
    }
}
