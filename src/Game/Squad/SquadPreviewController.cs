using Velmora.Game.Backend;
using Velmora.Game.Framework;
using Velmora.Game.PlayerStore;

namespace Velmora.Game.Squad;

/// <summary>Asks the server what a roster would be worth, once for each roster, and collects the traits that the player brings out for the first time.</summary>
public sealed class SquadPreviewController(QueryManager queries, IGameStateService states)
{
    Dictionary<string, PreviewSquadResult> _resultCache = [];

    /// <summary>Each trait is announced once.</summary>
    public List<int> NewDiscoveredTraits { get; } = [];

    /// <summary>The traits that wait for their reveal; who shows them empties it.</summary>
    public List<Trait> NewDiscoveredTraitsForShow { get; } = [];

    /// <summary>In the leagues the boosts of the tier count.</summary>
    bool IsLeague => states.CurrentStateRp.CurrentValue == EGameState.QuickMatch;

    /// <summary>The result is without stats when the server didn't answer; the next call then asks again.</summary>
    public async Task<PreviewSquadResult> FetchSquadPreview(UserSquad userSquad, IReadOnlyList<DiscoveredTrait> discoveredTraits)
    {
        var before = userSquad.Traits.ActiveTraits;
        var result = FindCachedResult(userSquad) ?? Request(userSquad);
        await result.FetchSquadPreviewTask;
        if (result.SquadPreview is not { } preview) return result;
        result.TraitChanges = DetectTraitChanges(before, preview.Traits.Traits.ActiveTraits);
        foreach (var trait in result.TraitChanges.AddedTraits)
        {
            if (discoveredTraits.Any(known => known.Id == trait.Id) || NewDiscoveredTraits.Contains(trait.Id)) continue;
            NewDiscoveredTraits.Add(trait.Id);
            NewDiscoveredTraitsForShow.Add(trait);
        }
        return result;
    }

    public PreviewSquadResult? FindCachedResult(UserSquad squad) => _resultCache.GetValueOrDefault(GetKey(squad));

    public void ClearCache() => _resultCache = [];

    /// <summary>The next player has his own traits to discover.</summary>
    public void Forget()
    {
        ClearCache();
        NewDiscoveredTraits.Clear();
        NewDiscoveredTraitsForShow.Clear();
    }

    public static UpdateSquadTraitsEvent DetectTraitChanges(List<Trait> previous, List<Trait> current) => new(
        [.. previous.ExceptBy(current.Select(trait => trait.Id), trait => trait.Id)],
        [.. current.ExceptBy(previous.Select(trait => trait.Id), trait => trait.Id)],
        current);

    PreviewSquadResult Request(UserSquad squad)
    {
        var (cache, key) = (_resultCache, GetKey(squad));
        var result = cache[key] = new();
        result.FetchSquadPreviewTask = Ask();
        return result;

        async Task Ask()
        {
            result.SquadPreview = (await queries.Send(new SquadPreviewQuery(squad.Id, PlayerManager.GetSquadRosterEntries(squad), IsLeague))).Data;
            if (result.SquadPreview == null) cache.Remove(key);
        }
    }

    /// <summary>All that the answer depends on. With the cards in it, an upgrade, a new skill or fresh legs never meet an old answer.</summary>
    string GetKey(UserSquad squad) => BackendJson.Write(new
    {
        league = IsLeague ? squad.Id : "",
        roster = squad.Roster.OrderBy(entry => entry.FootballerId, StringComparer.Ordinal).Select(entry => new { entry.FootballerId, entry.PitchArea, entry.FootballerData }),
    });
}
