namespace Velmora.Server.Streaks;

/// <summary>How many days in a row a player has come.</summary>
/// <param name="Day">Counts from 1; 0 before the first.</param>
/// <param name="ReachedOn">The number of the day on which he came for it.</param>
/// <param name="IsFirst">He hasn't finished a streak yet.</param>
public sealed record LoginStreak(int Day = 0, int ReachedOn = 0, bool IsFirst = true)
{
    public LoginStreak Next(int today, int length) => new(today == ReachedOn + 1 ? Day % length + 1 : 1, today, IsFirst && Day < length);
}
