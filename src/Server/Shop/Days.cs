namespace Velmora.Server.Shop;

/// <summary>Days by their numbers, from which every rotation of the shop follows.</summary>
static class Days
{
    public static int Of(DateTimeOffset time) => (time - DateTimeOffset.UnixEpoch).Days;

    public static DateTimeOffset Start(int day) => DateTimeOffset.UnixEpoch.AddDays(day);

    public static DateTimeOffset Tomorrow(DateTimeOffset now) => Start(Of(now) + 1);
}
