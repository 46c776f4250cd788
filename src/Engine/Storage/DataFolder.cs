namespace Velmora.Engine;

/// <summary>Where the game keeps what it writes on this machine, and where the content lies that came with it.</summary>
public sealed record DataFolder(string Path)
{
    public static DataFolder OfThisUser { get; } =
        new(System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Velmora"));

    /// <summary>The content that was installed with the program.</summary>
    public static string Content { get; } = System.IO.Path.Combine(AppContext.BaseDirectory, "content");

    public string File(params string[] parts) => System.IO.Path.Combine([Path, .. parts]);

    /// <summary>Keeps other games out of the folder until the result is disposed. Gives none when another one is in it.</summary>
    public IDisposable? TryOccupy()
    {
        Directory.CreateDirectory(Path);
        var mark = File("in-use");
        try
        {
            return new FileStream(mark, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException) when (System.IO.File.Exists(mark))
        {
            return null;
        }
    }
}
