namespace Velmora.Game.Seasons;

/// <summary>How the season's screen shows the end of a match.</summary>
public enum ResultStateValue
{
    Reset = 0,
    Win = 1,
    Draw = 2,
    Loss = 3,
    Injury = 4,
    BigVictory = 8,
    Turnaround = 9,
}
