namespace Velmora.Server.Changes;

/// <summary>Days by their numbers, from which all that turns at midnight follows.</summary>
static class Days
{
    public static int Of(DateTimeOffset time) => (time - DateTimeOffset.UnixEpoch).Days;

    public static DateTimeOffset Start(int day) => DateTimeOffset.UnixEpoch.AddDays(day);

    public static DateTimeOffset Tomorrow(DateTimeOffset now) => Start(Of(now) + 1);
}
