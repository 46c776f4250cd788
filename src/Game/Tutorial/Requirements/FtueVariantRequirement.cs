/*
 * Compares Variant with the variant of the dynamic tutorial, not of the classic one.
 */
namespace Velmora.Game.Tutorial;

public sealed class FtueVariantRequirement : FtueRequirement
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public required EFtueVariant Variant { get; init; }

    public override bool IsMet() => _tutorial.CurrentVariant == Variant;
}
