namespace Velmora.Engine;

/// <summary>Where the game keeps what it writes on this machine, and where the content lies that came with it.</summary>
public sealed record DataFolder(string Path)
{
    public static DataFolder OfThisUser { get; } =
        new(System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Velmora"));

    /// <summary>The content that was installed with the program.</summary>
    public static string Content { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    public string File(params string[] parts) => System.IO.Path.Combine([Path, .. parts]);
}
