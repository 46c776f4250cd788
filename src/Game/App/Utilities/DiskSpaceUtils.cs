/*
 * Tells whether a download fits on the data folder's drive.
 */
namespace Velmora.Game;

public static class DiskSpaceUtils
{
    /// <summary>Stays free after every download.</summary>
    const long Margin = 100 * 1024 * 1024;

    /// <summary>
    /// Creates the folder if missing; exactly 100 MiB left over is too little.
    /// </summary>
    public static bool HasEnoughDiskSpace(DataFolder folder, long downloadSize) =>
        new DriveInfo(Directory.CreateDirectory(folder.Path).FullName).AvailableFreeSpace - downloadSize > Margin;
}
