using System.Security.Cryptography;

namespace Velmora.Tests;

static class Folders
{
    static readonly string Root = FindRoot(AppContext.BaseDirectory);
    static readonly string Artifacts = Path.Combine(Root, "artifacts");

    public static string Shots => Directory.CreateDirectory(Path.Combine(Artifacts, "shots")).FullName;

    public static string Docs => Path.Combine(Root, "docs");

    /// <summary>Faces, crests and grounds take long to draw: all journeys share them, for as long as the art is the same.</summary>
    public static string Drawn { get; } = Directory.CreateDirectory(Path.Combine(Artifacts, "drawn", Fingerprint(Path.Combine(Root, "src", "Art")))).FullName;

    static string Fingerprint(string sources) =>
        Convert.ToHexStringLower(SHA256.HashData([.. Directory.GetFiles(sources, "*.cs").Order().SelectMany(File.ReadAllBytes)]))[..12];

    static string FindRoot(string folder) => File.Exists(Path.Combine(folder, "Velmora.slnx")) ? folder : FindRoot(Path.GetDirectoryName(folder)!);
}
