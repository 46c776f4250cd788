using Avalonia.Media;
using Material.Icons;
using Velmora.Game.App;

namespace Velmora.Game.Squad;

/// <summary>How the player sees and reads a tactical trait.</summary>
/// <param name="Id">The server's.</param>
/// <param name="DescriptionLocTerm">What the trait does.</param>
/// <param name="ConditionLocTerm">What brings it out.</param>
/// <param name="SmallIconAssetRef">For an icon that can't be read in a list.</param>
public sealed record TraitConfig(
    int Id, MaterialIconKind IconAssetRef, string NameLocTerm, string DescriptionLocTerm, string ConditionLocTerm, MaterialIconKind? SmallIconAssetRef = null)
{
    public Geometry Icon => new IconExtension(IconAssetRef).ProvideValue();

    public Geometry SmallIcon => new IconExtension(SmallIconAssetRef ?? IconAssetRef).ProvideValue();
}
