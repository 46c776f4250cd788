namespace Velmora.Game.App;

/// <summary>Which build of the game this is.</summary>
public sealed record VersionInfo(string Version, uint BuildNumber)
{
    public static VersionInfo OfThisProgram { get; } = Read(typeof(VersionInfo).Assembly.GetName().Version!);

    public string VersionToDisplay => $"{Version}.{BuildNumber}";

    /// <summary>How the game names itself to the server.</summary>
    public string ClientVersion => "desktop-" + Version;

    static VersionInfo Read(Version version) => new(version.ToString(3), (uint)version.Revision);
}
