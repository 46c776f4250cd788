using Velmora.Game.Backend;

namespace Velmora.Game.UI;

/// <summary>The top bar shall show these stats of the squad.</summary>
/// <param name="IsChange">They are only tried: the stored ones stay, with the difference beside them.</param>
/// <param name="IsMainValueSwap">The tried values take the place of the stored ones until then. Otherwise the difference is what tiredness does to them.</param>
/// <param name="IsAffectingStat">The change would count now; else it is told in grey.</param>
/// <param name="UpdateStamina">What the change does to the team's stamina is told as well.</param>
public readonly record struct UpdateTopBarStats(
    SquadTeamStats Stats, int NbrActiveTraits, bool IsChange = false, bool IsMainValueSwap = true, bool IsAffectingStat = true, bool UpdateStamina = true);
