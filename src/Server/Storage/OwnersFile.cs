namespace Velmora.Server.Storage;

/// <summary>Files that no other user of the machine may read. On Windows the user's own folder sees to that.</summary>
static class OwnersFile
{
    const UnixFileMode Owner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    public static FileStream Create(string file)
    {
        var access = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            access.UnixCreateMode = Owner;
        return new(file, access);
    }

    /// <summary>Makes the file if it is missing; its companions only where they exist.</summary>
    public static void Protect(string file, params string[] companions)
    {
        if (!File.Exists(file))
            Create(file).Dispose();
        if (OperatingSystem.IsWindows())
            return;
        foreach (var present in companions.Append(file).Where(File.Exists))
            File.SetUnixFileMode(present, Owner);
    }
}
