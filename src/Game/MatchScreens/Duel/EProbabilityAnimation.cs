namespace Velmora.Game.MatchScreens;

/// <summary>Which way the shown chance has moved.</summary>
public enum EProbabilityAnimation
{
    Neutral = 0,
    Positive = 1,
    Negative = 2,
}
