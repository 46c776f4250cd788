/*
 * Checks that SafeFile.Keep answers a failing write with false instead of an exception and keeps
 * the former content.
 */
namespace Velmora.Tests;

public sealed class SafeFileTests : IDisposable
{
    readonly DataFolder _folder = new(Directory.CreateTempSubdirectory("velmora-").FullName);

    public void Dispose() => Directory.Delete(_folder.Path, recursive: true);

    [Fact]
    public void A_write_that_fails_leaves_the_old_file_and_nothing_else()
    {
        var file = _folder.File("preferences.json");
        Assert.True(SafeFile.Keep(file, "old"));

        Assert.False(SafeFile.Keep(file, stream =>
        {
            // Part of the new text is written before the failure, so writing straight into the old
            // file would show.
            stream.Write("ne"u8);
            throw new IOException("The disk is full.");
        }));

        Assert.Equal("old", File.ReadAllText(file));
        Assert.Single(Directory.GetFiles(_folder.Path));
    }
}
