using Velmora.Server.Content;
using Velmora.WorldTool;

// dotnet run --project tools/WorldTool -- fill | check | play
var folder = Path.GetFullPath(args.ElementAtOrDefault(1) ?? Path.Combine(Here(), "../../content/world"));
switch (args.FirstOrDefault())
{
    case "fill":
        Fill.Run(folder);
        goto case "check";
    case "check":
        var faults = Check.Run(new World(folder)).ToList();
        faults.ForEach(Console.WriteLine);
        Console.WriteLine(faults.Count == 0 ? "The world holds together." : $"{faults.Count} faults.");
        return faults.Count == 0 ? 0 : 1;
    case "play":
        Play.Run(new World(folder));
        return 0;
    default:
        Console.WriteLine("fill: work out computed columns and opponents, then check\ncheck: prove the ties between the files\nplay: how a player's first month goes");
        return 2;
}

static string Here([System.Runtime.CompilerServices.CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
