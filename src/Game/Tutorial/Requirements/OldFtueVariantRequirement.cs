/*
 * Compares Variant with the one FtueService holds; the dynamic tutorial's variant has no say here.
 */
namespace Velmora.Game.Tutorial;

/// <summary>The variant of the classic tutorial.</summary>
public sealed class OldFtueVariantRequirement : FtueRequirement
{
    [Inject] readonly FtueService _classic = null!;

    public required EFtueVariant Variant { get; init; }

    public override bool IsMet() => _classic.CurrentVariant == Variant;
}
