namespace Velmora.Game.Tutorial;

/// <summary>In the squad of the league that was chosen last at home.</summary>
public sealed class CanUpgradeCardRequirement : FtueRequirement
{
    [Inject] readonly DynamicFtueService _tutorial = null!;

    public override bool IsMet() => _tutorial.CanAnyCardBeUpgraded;
}
