namespace Velmora.Tests;

static class Folders
{
    static readonly string Artifacts = Path.Combine(FindRoot(AppContext.BaseDirectory), "artifacts");

    public static string Shots => Directory.CreateDirectory(Path.Combine(Artifacts, "shots")).FullName;

    /// <summary>Faces, crests and grounds take long to draw: all journeys share them, for as long as the art is the same.</summary>
    public static string Drawn => Directory.CreateDirectory(Path.Combine(Artifacts, "drawn", $"{typeof(Art.Portraits).Module.ModuleVersionId:N}")).FullName;

    static string FindRoot(string folder) => File.Exists(Path.Combine(folder, "Velmora.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);
}
