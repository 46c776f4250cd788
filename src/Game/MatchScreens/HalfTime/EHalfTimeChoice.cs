namespace Velmora.Game.MatchScreens;

/// <summary>How the player wants to go on. The value is the side of the screen, and the sign of the change to the attack.</summary>
public enum EHalfTimeChoice
{
    Defend = -1,
    Neutral = 0,
    Attack = 1,
}
