/*
 * Finds a club level or division by taking the last entry whose threshold is reached, so both
 * lists must rise and their first threshold must not exceed the value asked for.
 */
using Velmora.Server.Content;

namespace Velmora.Server.Players;

/// <summary>Where supporters and division points have taken a player.</summary>
sealed class Progress(World world)
{
    public int ClubLevel(int supporters) => world.ClubLevels.Last(level => level.Supporters <= supporters).Level;

    public (Division Now, Division? Next) Division(int points)
    {
        var reached = Array.FindLastIndex(world.Economy.Divisions, division => division.Points <= points);
        return (world.Economy.Divisions[reached], world.Economy.Divisions.ElementAtOrDefault(reached + 1));
    }
}
