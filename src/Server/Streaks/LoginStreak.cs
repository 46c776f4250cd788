namespace Velmora.Server.Streaks;

/// <summary>How many days in a row a player has come.</summary>
/// <param name="Day">Counts from 1; 0 before the first.</param>
/// <param name="ReachedOn">The number of the day on which he came for it.</param>
/// <param name="IsFirst">He hasn't finished a streak yet.</param>
/// <param name="IsDoubled">A video has given this day once more, however long he stays on it.</param>
/// <param name="CameOn">The last day on which he came while this day's reward waited, none missed before it; 0 if there is none.</param>
public sealed record LoginStreak(int Day = 0, int ReachedOn = 0, bool IsFirst = true, bool IsDoubled = false, int CameOn = 0)
{
    int Last => Math.Max(ReachedOn, CameOn);

    public LoginStreak Next(int today, int length) => new(today <= Last + 1 ? Day % length + 1 : 1, today, IsFirst && Day < length);

    /// <summary>He has come, and the day's reward still waits. From the first day he can't fall back: it would come again as if his claim had failed.</summary>
    public LoginStreak Stay(int today) => today == Last + 1 || Day == 1 ? this with { CameOn = today } : this;
}
