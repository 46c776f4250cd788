/*
 * Loads the trait configurations once from the catalogue and looks them up by id, against an empty
 * database until Initialize has run.
 */
using System.Diagnostics.CodeAnalysis;

namespace Velmora.Game.Squad;

/// <summary>How the traits are shown.</summary>
public sealed partial class SquadService
{
    TraitsDatabase _traitsDatabase = new([]);

    public bool IsInitialized { get; private set; }

    public async Task Initialize()
    {
        if (IsInitialized) return;
        _traitsDatabase = await _catalogue.LoadAsync<TraitsDatabase>(nameof(TraitsDatabase));
        _traitsDatabase.Init();
        // Set last, so a load that throws leaves it false and the next call loads again.
        IsInitialized = true;
    }

    public bool TryGetTraitConfig(int id, [NotNullWhen(true)] out TraitConfig? config) => _traitsDatabase.TryGetTraitConfig(id, out config);
}
