namespace Velmora.Game.Backend;

/// <summary>A line of the pitch; the number is its place in the pitch's list of lanes.</summary>
public enum EPitchLaneType
{
    FWD = 0,
    MID = 1,
    DEF = 2,
    GKP = 3,
}
