/*
 * Serves the rules of the game world and the current switches as fields of the "init" and
 * "experiments" groups. The methods mostly reshape world data into anonymous objects, whose
 * property names are what a client's selection is matched against, so renaming one changes the
 * protocol. Only the feature unlocks depend on who asks. None takes a transaction, so a request
 * for these alone runs without one.
 */
using System.Text.Json.Nodes;
using Velmora.Server.Content;
using Velmora.Server.GraphQl;
using Velmora.Server.Players;

namespace Velmora.Server.Init;

/// <summary>What is the same for all players, and what is switched on.</summary>
sealed class InitOperations(World world, Progress progress, Switches switches, GameServerOptions options) : IOperations
{
    [Query("init.versionCheck", Anyone = true)]
    public object VersionCheck() => new { mustUpdate = switches.MustUpdate, recommendedVersion = typeof(InitOperations).Assembly.GetName().Version!.ToString(3) };

    [Query("init.serverTime")]
    public DateTimeOffset ServerTime() => options.Clock.GetUtcNow();

    [Query("init.matchInteractions")]
    public string[] MatchInteractions() => ["+5", "-5"];

    /// <summary>
    /// Ids count from zero where levels count from one: level 1 has id 0.
    /// </summary>
    [Query("init.clubLevels")]
    public object ClubLevels() => world.ClubLevels.Select(level => new { id = level.Level - 1, neededSupporters = level.Supporters, rewards = new[] { level.Reward } });

    [Query("init.tiers")]
    public object Tiers() => world.Economy.Divisions.Select(tier => new
    {
        id = tier.Id,
        name = $"{tier.Name} {tier.Rank}",
        division = tier.Name,
        rank = tier.Rank,
        pointsRequired = tier.Points,
        rewards = tier.Gives,
    });

    /// <summary>
    /// An effect's id is made from its trait's: trait 7 gives 70, 71 and so on. This keeps them
    /// apart for up to ten gains a trait, as an eleventh would get 80, the first id of trait 8. The
    /// order of the gains decides the ids.
    /// </summary>
    [Query("init.tacticalTraits")]
    public object TacticalTraits() => world.Traits.Select(trait => new
    {
        id = trait.Id,
        name = trait.Key,
        effects = trait.Gives.Select((gain, i) => new
        {
            id = trait.Id * 10 + i,
            mechanic = gain.Key == "overall" ? "OVR" : $"STATS_{gain.Key.ToUpperInvariant()}",
            target = "TEAM",
            @operator = "ADD",
            value = gain.Value,
            isPercentageValue = false,
        }),
    });

    /// <summary>
    /// A feature opens at exactly its level: one set to 3 is open at club level 3. The lookup
    /// splits all features in one pass and gives an empty sequence for a side without any, so
    /// neither list needs a check.
    /// </summary>
    [Query("init.featureUnlocks")]
    public object FeatureUnlocks(Player player)
    {
        var open = world.Economy.Features.ToLookup(feature => feature.Value <= progress.ClubLevel(player.Supporters));
        return new
        {
            unlockedFeatures = open[true].Select(feature => feature.Key),
            unlockRequirements = open[false].Select(feature => new { feature = feature.Key, values = new[] { new { kind = "CLUB_LEVEL", value = feature.Value } } }),
        };
    }

    /// <summary>One that isn't known here is left out, and the client keeps its default.</summary>
    [Query("experiments.ftueLoginScreen", Anyone = true), Query("experiments.ftueSquadBuilder", Anyone = true), Query("experiments.*")]
    public JsonNode? Experiment(Field field) =>
        field.Name == "loginStreakExperiment" && !switches.Streak ? new JsonObject { ["enabled"] = false } : world.Experiments[field.Name];
}
