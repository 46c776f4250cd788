namespace Velmora.Game.Rewards;

public static class TrackWay
{
    /// <summary>How much of the way from one step to the next these points have done, from 0 to 1.</summary>
    public static double Share(int points, int from, int to) => points >= to ? 1 : points <= from ? 0 : (points - from) / (double)(to - from);
}
