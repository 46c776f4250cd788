/*
 * Carries the team's numbers and traits for a roster under trial; SquadPreview inherits the
 * numbers and adds the traits, wrapped in an object that puts two counts beside them.
 */
namespace Velmora.Game.Backend;

public class SquadTeamStats
{
    public int TeamOvr { get; set; }
    public int TeamAtk { get; set; }
    public int TeamPre { get; set; }
    public int TeamPos { get; set; }
    public int TeamDef { get; set; }
    public int TeamStamina { get; set; }
}

/// <summary>What the server makes of a roster that is not saved yet.</summary>
public sealed class SquadPreview : SquadTeamStats
{
    public SquadPreviewDiscoveredTraits Traits { get; set; } = new();
}

public sealed class SquadPreviewDiscoveredTraits
{
    public int DiscoveredTraitsQty { get; set; }
    public int TotalTraitsQty { get; set; }
    /// <summary>
    /// The list itself lies one level deeper: preview.Traits.Traits.ActiveTraits.
    /// </summary>
    public Traits Traits { get; set; } = new();
}
