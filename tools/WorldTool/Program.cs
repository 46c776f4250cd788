/*
 * Runs one of the world tool's commands on a content folder: the first argument picks the command,
 * the second may name the folder. After `fill`, control jumps on to `check`, so the world is built
 * only once Fill has run. `check` and `measure` hand their faults to Tell, which prints them and
 * turns their count into the exit code: 0 for none, 1 for some, while an unknown or missing
 * command gives 2.
 */
using Velmora.Server.Content;
using Velmora.WorldTool;

// dotnet run --project tools/WorldTool -- fill | check | measure | play | lose
var folder = Path.GetFullPath(args.ElementAtOrDefault(1) ?? Path.Combine(Here(), "../../content/world"));
switch (args.FirstOrDefault())
{
    case "fill":
        Fill.Run(folder);
        goto case "check";
    case "check":
        return Tell([.. Check.Run(new World(folder))], "The world holds together.");
    case "measure":
        var report = await Report.Measure(new World(folder));
        report.WriteInto(Path.Combine(folder, "economy.md"));
        return Tell([.. report.Breaches()], "The promises hold, and economy.md shows the figures.");
    case "play" or "lose":
        var days = await Career.Play(new World(folder), seed: 1, loses: args[0] == "lose", 2 * Career.Month);
        Console.WriteLine(string.Join('\n', Report.Diary(days)));
        return 0;
    default:
        Console.WriteLine("""
            fill: work out computed columns and opponents, then check
            check: prove the ties between the files
            measure: let many play a month, test the promises, and write the figures into economy.md
            play, lose: one player's first two months, day by day
            """);
        return 2;
}

static int Tell(List<string> faults, string allIsWell)
{
    faults.ForEach(Console.WriteLine);
    Console.WriteLine(faults.Count == 0 ? allIsWell : $"{faults.Count} faults.");
    return faults.Count == 0 ? 0 : 1;
}

// The compiler puts the path of the calling source file into the default argument, so the default
// folder hangs on where the source lay at build time, not on the working directory.
static string Here([System.Runtime.CompilerServices.CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
