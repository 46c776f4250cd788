namespace Velmora.Game.Squad;

/// <summary>Where stamina was refilled or an injury healed. Analytics send the names.</summary>
public enum ERefillLocationType
{
    Unknowed = 0,
    SquadLeague = 1,
    SquadDivision = 2,
    MidMatchLeague = 3,
    MidMatchDivision = 4,
    CardCollection = 5,
}
