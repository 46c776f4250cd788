/*
 * Checks the experience thresholds in BaseXPConfig, taken from the game's content, against the
 * world's level table, and the share of the gauge computed from them.
 */
using Newtonsoft.Json.Linq;

namespace Velmora.Tests;

public class BaseXpTests
{
    static readonly BaseXPConfig Config = Read("configs", BaseXPConfig.Key).ToObject<BaseXPConfig>()!;

    /// <summary>
    /// Level 4 begins at 3600, so 5550 of 7500 is 1950 / 3900 = 0.5. Experience beyond the
    /// requirement stays at 1.
    /// </summary>
    [Theory]
    [InlineData(1, 100, 400, 0.25)]
    [InlineData(4, 3600, 7500, 0)]
    [InlineData(4, 5550, 7500, 0.5)]
    [InlineData(2, 7500, 1500, 1)]
    public void The_gauge_runs_from_the_level_to_the_next(int level, int xp, int required, double share) =>
        Assert.Equal(share, Config.GetShare(new() { SkillStats = new() { Tier = level, XP = xp, UpgradeRequirements = new() { XP = required } } }));

    /// <summary>
    /// Fails when only one of the two content files is changed.
    /// </summary>
    [Fact]
    public void Each_level_begins_where_the_server_lets_it() =>
        Assert.All(Read("world", "upgrades")["levels"]!, level => Assert.Equal((int)level["xp"]!, Config.GetBaseXPAtLevel((int)level["level"]!)));

    static JObject Read(string folder, string name) => JObject.Parse(File.ReadAllText(Path.Combine(DataFolder.Content, folder, name + ".json")));
}
