/*
 * Names one gained and one lost trait after a squad change, and hides the half that has nothing to
 * name.
 */
using Avalonia.Controls;
using Velmora.Game.App;
using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>The first trait that a change has brought, and the first that it has cost.</summary>
public partial class SquadBuildingTraitsHintPanel : StackPanel
{
    [Inject] readonly SquadService _squad = null!;

    public SquadBuildingTraitsHintPanel() => InitializeComponent();

    public void Setup(UpdateSquadTraitsEvent changes)
    {
        Added.IsVisible = TryName(AddedTrait, changes.AddedTraits);
        Removed.IsVisible = TryName(RemovedTrait, changes.RemovedTraits);
    }

    bool TryName(TextBlock text, List<Trait> traits)
    {
        // An empty list or a first trait without a config gives false; later traits in the list
        // aren't tried instead.
        if (traits is not [var first, ..] || !_squad.TryGetTraitConfig(first.Id, out var config)) return false;
        text.SetTerm(config.NameLocTerm);
        return true;
    }
}
