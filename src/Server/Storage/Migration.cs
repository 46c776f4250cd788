/*
 * Brings the tables of each feature up to date by comparing the step counts stored in "versions"
 * with the steps in the code. It must run inside Database.Together, which also undoes every step
 * if one fails.
 */
namespace Velmora.Server.Storage;

/// <summary>Takes older data over, step by step, and leaves newer data alone.</summary>
static class Migration
{
    public const string TooNew = "This data was saved by a newer version of Velmora. Update the game to go on with it.";

    public static void Run(Database data, IEnumerable<ITables> features)
    {
        data.Run("create table if not exists versions (feature text primary key, steps integer not null) without rowid");
        var taken = data.All("select feature, steps from versions", row => (row.GetString(0), row.GetInt32(1))).ToDictionary();
        var known = features.ToDictionary(feature => feature.Name, feature => feature.Steps);
        // A feature that the code doesn't know counts as 0 steps, so its stored steps are newer
        // too.
        if (taken.Any(version => version.Value > (known.GetValueOrDefault(version.Key)?.Length ?? 0)))
            throw new NewerDataException();

        foreach (var (feature, steps) in known.Where(feature => feature.Value.Length > taken.GetValueOrDefault(feature.Key)))
        {
            // With 1 step taken out of 3, the second and third run, then 3 is stored.
            foreach (var step in steps.Skip(taken.GetValueOrDefault(feature)))
                data.Run(step);
            data.Run("replace into versions values ($feature, $steps)", ("$feature", feature), ("$steps", steps.Length));
        }
    }
}
