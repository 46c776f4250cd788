/*
 * Loads the division tiers, each with the points it requires and its rewards, in one quiet request
 * without input.
 */
namespace Velmora.Game.Backend;

/// <summary>The tiers of the divisions, by rising points.</summary>
public sealed class GetDivisionsQuery() : BackendQuery<List<DivisionTier>>("init.tiers", $$"""query Init { init { tiers { {{Selection.DivisionTier}} } } }""")
{
    public override bool IsQuiet => true;
}

public sealed class DivisionTier
{
    public int Id { get; set; }
    public string Name { get; set; } = "";
    public string Division { get; set; } = "";
    public string Rank { get; set; } = "";
    public int PointsRequired { get; set; }
    public List<DivisionReward> Rewards { get; set; } = [];
}

/// <summary>
/// Value is text whatever the Kind, so whoever needs an amount has to parse it.
/// </summary>
public sealed record DivisionReward(string Kind, string Value);
