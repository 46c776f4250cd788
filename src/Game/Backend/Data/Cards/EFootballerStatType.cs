/*
 * Numbers a card's stats; 0 to 3 agree with SkillMechanic's first four.
 */
namespace Velmora.Game.Backend;

public enum EFootballerStatType
{
    ATT = 0,
    DEF = 1,
    POS = 2,
    PRE = 3,
    OVR = 4,
    OTHER = 5,
}
