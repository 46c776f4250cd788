namespace Velmora.Game.Backend;

/// <summary>Where on the pitch a card plays.</summary>
public enum EPitchAreaType
{
    GK = 0,
    LB = 1,
    CB = 2,
    RB = 3,
    LM = 4,
    AM = 5,
    CM = 6,
    DM = 7,
    RM = 8,
    LW = 9,
    ST = 10,
    RW = 11,

    /// <summary>A substitute, not on the pitch.</summary>
    SUB = 12,
    UNSET = 13,
}
