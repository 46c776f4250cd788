using System.Diagnostics.CodeAnalysis;
using Velmora.Game.Framework;

namespace Velmora.Game.Squad;

/// <summary>All traits that the game can show. It is empty until <see cref="Init"/>.</summary>
public sealed class TraitsDatabase(IReadOnlyList<TraitConfig?> traits)
{
    readonly Dictionary<int, TraitConfig> _traitsCache = [];

    /// <summary>Of two entries with one id the first counts.</summary>
    public void Init()
    {
        _traitsCache.Clear();
        foreach (var trait in traits)
        {
            if (trait == null) TinyLog.Warning("TraitsDatabase::Init - null TraitConfig detected in TraitsDatabase, please fix");
            else if (!_traitsCache.TryAdd(trait.Id, trait)) TinyLog.Warning($"TraitsDatabase::Init - Trait id duplicates detected for id {trait.Id}, please fix.");
        }
    }

    public bool TryGetTraitConfig(int id, [NotNullWhen(true)] out TraitConfig? config) => _traitsCache.TryGetValue(id, out config);
}
