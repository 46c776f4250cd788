/*
 * Fills a toggle button with one trait's badge, name and description; TraitConfig is null until
 * Init has run.
 */
using Avalonia.Controls.Primitives;
using Velmora.Game.App;

namespace Velmora.Game.Squad;

/// <summary>One trait in the drawer.</summary>
public partial class SquadViewTraitElement : ToggleButton
{
    public SquadViewTraitElement() => InitializeComponent();

    public TraitConfig TraitConfig { get; private set; } = null!;

    public bool IsTraitActive { get; private set; }

    /// <summary>
    /// Styles are matched by this key, so the subclass takes the ToggleButton theme instead of
    /// looking for its own.
    /// </summary>
    protected override Type StyleKeyOverride => typeof(ToggleButton);

    public void Init(TraitConfig traitConfig, bool isTraitActive)
    {
        (TraitConfig, IsTraitActive) = (traitConfig, isTraitActive);
        Badge.Show(traitConfig, isTraitActive);
        TraitName.SetTerm(traitConfig.NameLocTerm);
        Description.SetTerm(traitConfig.DescriptionLocTerm);
    }
}
