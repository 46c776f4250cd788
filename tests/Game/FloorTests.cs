/*
 * Enforces the layering of the folders under src/Game by reading their files as text. Sources
 * lists the files with their top folder, and FoldersKnownBy finds which folders a text refers to.
 * One test compares the two against the allowed directions, the other compares a file's declared
 * namespace with its folder.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Velmora.Tests;

public class FloorTests
{
    static readonly string[] Ground = ["Framework", "App", "Backend"];

    /// <summary>
    /// Maps a type name to the third part of its namespace, so a type in Velmora.Game.App gives
    /// "App". When two folders export the same name, the first one found wins.
    /// </summary>
    static readonly Dictionary<string, string> FolderOfType = typeof(GameRun).Assembly.GetExportedTypes()
        .Where(type => !type.IsNested && type.Namespace!.StartsWith("Velmora.Game."))
        .GroupBy(type => type.Name).ToDictionary(same => same.Key, same => same.First().Namespace!.Split('.')[2]);

    [Fact]
    public void TheGroundKnowsNoFeatureAndNobodyKnowsTheRoof()
    {
        // A file in a Ground folder may refer to Ground folders only. Elsewhere just Composition
        // is forbidden, except to itself.
        var faults =
            from file in Sources()
            from known in FoldersKnownBy(File.ReadAllText(file.Path))
            where Ground.Contains(file.Folder) ? !Ground.Contains(known) : known == "Composition" && file.Folder != known
            select $"{file.Folder}/{Path.GetFileName(file.Path)} knows {known}";
        Assert.Empty(faults);
    }

    [Fact]
    public void EachFolderIsANamespace() =>
        Assert.DoesNotContain(Sources(), file => Regex.Match(File.ReadAllText(file.Path), @"(?m)^namespace (.*);") is { Success: true } declared
            && declared.Groups[1].Value != $"Velmora.Game.{file.Folder}");

    /// <summary>Code names the namespace; a layout names only the type.</summary>
    static IEnumerable<string> FoldersKnownBy(string source) =>
        Regex.Matches(source, @"Velmora\.Game\.(\w+)").Select(found => found.Groups[1].Value)
            .Concat(Regex.Matches(source, @"\bgame[:|](\w+)").Select(found => found.Groups[1].Value)
                .Select(name => FolderOfType.GetValueOrDefault(name) ?? FolderOfType.GetValueOrDefault(name + "Extension")).OfType<string>())
            .Distinct();

    /// <summary>
    /// The compiler fills in the path of this source file, so the search doesn't depend on the
    /// working directory. Callers must leave the argument out.
    /// </summary>
    static IEnumerable<(string Folder, string Path)> Sources([CallerFilePath] string thisFile = "") =>
        from folder in Directory.GetDirectories(Path.Combine(Path.GetDirectoryName(thisFile)!, "../../src/Game"))
        where Path.GetFileName(folder) is not ("bin" or "obj")
        from path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories)
        select (Path.GetFileName(folder), path);
}
