namespace Velmora.Server.Streaks;

/// <summary>How many days in a row a player has come.</summary>
/// <param name="Day">Counts from 1; 0 before the first.</param>
/// <param name="ReachedOn">The number of the day on which he came for it.</param>
/// <param name="IsFirst">He hasn't finished a streak yet.</param>
/// <param name="IsDoubled">A video has given this day once more, however long he stays on it.</param>
public sealed record LoginStreak(int Day = 0, int ReachedOn = 0, bool IsFirst = true, bool IsDoubled = false)
{
    public LoginStreak Next(int today, int length) => new(today == ReachedOn + 1 ? Day % length + 1 : 1, today, IsFirst && Day < length);
}
