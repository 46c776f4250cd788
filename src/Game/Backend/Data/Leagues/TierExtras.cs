/*
 * Holds what a season adds to a tier: a free kick, a stat boost and a choice of tactics. The
 * tactics on offer carry a price, while a chosen one keeps just the names and the stat modifier.
 */
namespace Velmora.Game.Backend;

/// <summary>
/// IsOpen follows from RewardBundleId alone: null or an empty text gives true, any id gives false,
/// whatever TargetPoints is.
/// </summary>
public sealed record ShootingDrill(int TargetPoints, string? RewardBundleId)
{
    /// <summary>The season's free kick hasn't been taken yet.</summary>
    public bool IsOpen => string.IsNullOrEmpty(RewardBundleId);
}

public sealed record SeasonStatBoost(int Attack, int Defense, int Possession, int Pressing);

/// <summary>The choice of tactics in a season.</summary>
public sealed class OpponentTactics
{
    public int MatchNumber { get; set; }
    public int ImpactDuration { get; set; }
    public int RequiredClubLevelForPaidTactics { get; set; }
    public ChosenTactic? ChosenOpponentTactic { get; set; }
    public ChosenTactic? ChosenPlayerTactic { get; set; }
    public List<AvailableTacticsForPlayer> AvailableTacticsForPlayer { get; set; } = [];
}

/// <summary>
/// Price and modifier can each be null, so check them before use.
/// </summary>
public sealed record AvailableTacticsForPlayer(string Name, string NameLocaKey, TacticPrice? Price, TacticStatModifier? TeamStatModifier);

public sealed record TacticPrice(int Price, CurrencyType Currency);

public sealed record ChosenTactic(string Name, string NameLocaKey, TacticStatModifier? TeamStatModifier);

public sealed record TacticStatModifier(int Attack, int Defense, int Possession, int Pressing);
