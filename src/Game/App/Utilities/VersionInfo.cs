namespace Velmora.Game.App;

/// <summary>Which build of the game this is.</summary>
public sealed record VersionInfo(string Version, uint BuildNumber)
{
    public static VersionInfo OfThisProgram { get; } = Read(typeof(VersionInfo).Assembly.GetName().Version!);

    public string VersionToDisplay => $"{Version}.{BuildNumber}";

    static VersionInfo Read(Version version) => new(version.ToString(3), (uint)version.Revision);
}
