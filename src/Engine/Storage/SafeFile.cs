namespace Velmora.Engine;

/// <summary>Files that the game keeps for later. One that can't be written, on a full disk for example, is told to the log, and the game goes on without it.</summary>
public static class SafeFile
{
    /// <summary>Windows names a full disk in two ways, all others in one.</summary>
    const int NoSpace = 28, DiskFull = unchecked((int)0x80070070), HandleDiskFull = unchecked((int)0x80070027);

    public static bool IsDiskFull(Exception failure) => failure is IOException { HResult: NoSpace or DiskFull or HandleDiskFull };

    public static bool Keep(string path, string text, bool ownerOnly = false) => Keep(path, System.Text.Encoding.UTF8.GetBytes(text), ownerOnly);

    public static bool Keep(string path, byte[] content, bool ownerOnly = false) => Keep(path, stream => stream.Write(content), ownerOnly);

    /// <summary>Writes the file beside its place and renames it, so that a reader never meets half of it. False when it can't be kept.</summary>
    public static bool Keep(string path, Action<Stream> write, bool ownerOnly = false)
    {
        var beside = $"{path}.{Guid.NewGuid():N}.new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var stream = Create(beside, ownerOnly))
            {
                write(stream);
                // a guest's key to his club must outlast a power cut
                if (ownerOnly) stream.Flush(flushToDisk: true);
            }
            File.Move(beside, path, overwrite: true);
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warning($"A file can't be kept: {failure.Message}");
            if (File.Exists(beside)) File.Delete(beside);
            return false;
        }
    }

    static FileStream Create(string path, bool ownerOnly)
    {
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (ownerOnly && !OperatingSystem.IsWindows()) options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        return new FileStream(path, options);
    }
}
