namespace Velmora.Game.Matches;

/// <summary>How a match ended for the player.</summary>
public enum EMatchResult
{
    Win = 0,
    Lost = 1,
    Draw = 2,
}
