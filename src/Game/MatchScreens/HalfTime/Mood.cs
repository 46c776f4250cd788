namespace Velmora.Game.MatchScreens;

/// <summary>How the match stands for the player.</summary>
public enum Mood
{
    Positive = 0,
    Negative = 1,
}
