namespace Velmora.Engine;

/// <summary>Writes a file beside its place and renames it, so that a reader never meets half of it.</summary>
public static class SafeFile
{
    public static void Write(string path, string text, bool ownerOnly = false) => Write(path, System.Text.Encoding.UTF8.GetBytes(text), ownerOnly);

    public static void Write(string path, byte[] content, bool ownerOnly = false)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var beside = $"{path}.{Guid.NewGuid():N}.new";
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (ownerOnly && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using (var stream = new FileStream(beside, options)) stream.Write(content);
        File.Move(beside, path, overwrite: true);
    }
}
