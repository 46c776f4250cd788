using Velmora.Game.Backend;

namespace Velmora.Game.Squad;

/// <summary>One substitution at half time: the card that first left a slot, and the one that is in it now.</summary>
public readonly record struct SubPair(string FootballerIdA, string FootballerIdB, int SlotIndex);

/// <summary>The substitutions of this half time have changed.</summary>
public readonly record struct SquadSubbingCompletedEvent(IReadOnlyList<SubPair> Subs);

/// <summary>The time for substitutions is over.</summary>
/// <param name="BackToMatchButtonClicked">The player ended it on the squad screen.</param>
public readonly record struct HalfTimeBackToMatchEvent(bool BackToMatchButtonClicked);

/// <summary>What a change of the roster does to the traits.</summary>
public readonly record struct UpdateSquadTraitsEvent(List<Trait> RemovedTraits, List<Trait> AddedTraits, List<Trait> ActiveTraits);

/// <summary>The stamina of the whole squad was asked for on the squad screen.</summary>
public readonly record struct StaminaRefilledEvent(bool Success);

/// <summary>A card was dropped on another area.</summary>
public readonly record struct FootballerPositionChangedAnalyticEvent(string OldPosition, string NewPosition, string CardId);

/// <summary>The squad screen came or went.</summary>
public readonly record struct SquadViewOpenedOrClosedAnalyticEvent(bool IsOpen, float TeamOvr, float StartersOvr, float BenchOvr, int ActiveTraitsCount);

/// <summary>The player wanted to play and was held back.</summary>
public readonly record struct AnalyticMatchStopperEvent(bool InjuryStopper, bool StaminaStopper = false);
