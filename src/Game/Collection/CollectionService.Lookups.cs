using System.Diagnostics.CodeAnalysis;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Collection;

/// <summary>What lies where, and which cards could go there. Every list is the caller's own.</summary>
public sealed partial class CollectionService
{
    /// <summary>Only the first board is ever built.</summary>
    IEnumerable<Tile> Tiles => _boards.FirstOrDefault()?.Tiles ?? [];

    public IReadOnlyList<Map> GetBoards() => _boards;

    public bool TryGetSetFromSetId(int setId, [NotNullWhen(true)] out Set? set) => _sets.TryGetValue(setId, out set);

    public bool TryGetSetFromTile(Tile tile, [NotNullWhen(true)] out Set? set) => TryGetSetFromSetId(tile.SetId ?? -1, out set);

    /// <summary>False for a set that the player hasn't discovered.</summary>
    public bool TryGetUserProgressionSet(int setId, [NotNullWhen(true)] out UserProgressionSet? progress) => _discoveredSets.TryGetValue(setId, out progress);

    public bool TryGetSetDataForSet(Set set, [NotNullWhen(true)] out CollectionSetAsset? data) => Config.CollectionSetData.TryGetValue(set.SetType, out data);

    /// <summary>The heart of the set's flower; -1 for a set in none.</summary>
    public int GetRewardTileIdOfSpecificSet(int setId) =>
        Tiles.FirstOrDefault(tile => tile.TileType == ETileType.REWARD && tile.RequiredSetIds.Contains(setId))?.TileId ?? -1;

    public bool TryGetRequiredSetsFromRewardTileId(int tileId, out List<Set> sets)
    {
        var ids = Tiles.FirstOrDefault(tile => tile.TileId == tileId)?.RequiredSetIds ?? [];
        sets = [.. ids.Select(id => _sets.GetValueOrDefault(id)).OfType<Set>()];
        return ids.Count > 0;
    }

    public List<DivisionReward> GetCompletionRewardForSet(int setId) => [.. Tiles.FirstOrDefault(tile => tile.SetId == setId)?.CompletionRewards ?? []];

    public int GetCompletedSetCount() => _discoveredSets.Values.Count(progress => progress.IsCompleted && _sets.ContainsKey(progress.Id));

    /// <summary>It is discovered and active, and has room.</summary>
    public bool IsOpen(int setId) => _discoveredSets.GetValueOrDefault(setId) is { IsCompleted: false } && _sets.GetValueOrDefault(setId) is { IsActive: true };

    /// <summary>The open sets that a card fits.</summary>
    public List<int> GetOpenSetIds(CardData card) => card.ApplicableCollectionSetIds.FindAll(IsOpen);

    /// <summary>The free cards that fit the set, one of each footballer and edition.</summary>
    public List<UserFootballer> GetPossibleFootballerForSetId(int setId) => FreeCards(id => id == setId);

    /// <summary>The free cards that some set would take now, one of each footballer and edition.</summary>
    public List<UserFootballer> GetAllCardsNotInASet() => FreeCards(IsOpen);

    public List<UserFootballer> GetPlacedFootballersInSet(Set set) =>
        _discoveredSets.ContainsKey(set.Id) ? [.. _player.UserFootballers.Where(footballer => footballer.CardData.CollectionSetId == set.Id)] : [];

    int CompletedCardsOf(int setId) => _discoveredSets.GetValueOrDefault(setId)?.CompletedCards ?? 0;

    /// <summary>A double counts when its twin lies in a set: that is what spare cards are for.</summary>
    List<UserFootballer> FreeCards(Predicate<int> isWanted) => DataUtil.RemoveDuplicates(
        _player.UserFootballers.Where(footballer => footballer.CardData is { CollectionSetId: null } card && card.ApplicableCollectionSetIds.Exists(isWanted)));
}
