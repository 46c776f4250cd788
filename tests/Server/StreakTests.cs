namespace Velmora.Tests;

public class StreakTests
{
    /// <param name="days">On each the player comes and takes all (t), comes and leaves it (l), or stays away (-).</param>
    /// <param name="paid">How many rewards the last day brings.</param>
    [Theory]
    [InlineData("ttt", 3, 1)]
    [InlineData("t-t", 1, 1)]
    [InlineData("tllt", 3, 2)]
    [InlineData("tl-t", 1, 2)]
    [InlineData("tl-lt", 1, 2)]
    [InlineData("l--t", 2, 2)]
    public async Task Each_visit_counts_and_a_missed_day_begins_anew(string days, int reached, int paid)
    {
        await using var server = await TestServer.StartAsync();
        await server.PlayAsGuest();
        var (day, taken) = (0, 0);
        foreach (var visit in days)
        {
            taken = 0;
            for (var bundle = visit == '-' ? "" : await Come(); bundle != "" && visit == 't'; bundle = await Come(), taken++)
                await server.Ask($$"""mutation { user { redeemRewardBundle(input: { bundleId: "{{bundle}}" }) { id } } }""");
            server.Clock.Turn(TimeSpan.FromDays(1));
        }
        Assert.Equal((reached, paid), (day, taken));

        async Task<string> Come()
        {
            var streak = (await server.Ask("{ user { loginStreakProgress { currentDay rewardBundleId } } }"))["data"]!["user"]!["loginStreakProgress"]!;
            day = (int)streak["currentDay"]!;
            return (string)streak["rewardBundleId"]!;
        }
    }
}
